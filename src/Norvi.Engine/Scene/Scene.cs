namespace Norvi.Engine;

/// <summary>The one scene of the run: its root objects, the components that want to be called each frame, and start scenes by name.</summary>
public static class Scene
{
    private static readonly PerRun<SceneState> State = new();

    /// <summary>The root canvas, as large as the window. Everything visible hangs below it.</summary>
    public static SceneObject Root => State.Value.Root;

    /// <summary>The component that exists once, or null.</summary>
    public static T? FindSingle<T>() where T : class => Root.Find<T>(inactiveToo: true);

    /// <summary>Asks for the whole window to be drawn again.</summary>
    public static void Repaint() => NeedsPaint = NeedsWholePaint = true;

    internal static bool NeedsPaint
    {
        get => State.Value.NeedsPaint;
        set => State.Value.NeedsPaint = value;
    }

    internal static bool NeedsWholePaint
    {
        get => State.Value.NeedsWholePaint;
        set => State.Value.NeedsWholePaint = value;
    }

    /// <summary>Something may look different now; the painter finds out where.</summary>
    internal static void NoteChange() => NeedsPaint = true;

    internal static void Join(Component component) => State.Value.Join(component);

    internal static void Leave(Component component) => State.Value.Leave(component);

    internal static void ReleaseLater(SceneObject destroyed) => State.Value.Destroyed.Add(destroyed);

    internal static void StartNew() => State.Value.StartNew();

    internal static void Call(FrameCallback callback) => State.Value.Call(callback);

    internal static void TellFocus(bool focused) => State.Value.TellFocus(focused);

    internal static void ReleaseDestroyed() => State.Value.ReleaseDestroyed();

    private sealed class SceneState : IDisposable
    {
        private readonly Dictionary<FrameCallback, CallList> lists = new()
        {
            [FrameCallback.FixedStep] = new(),
            [FrameCallback.Update] = new(),
            [FrameCallback.LateUpdate] = new(),
            [FrameCallback.Focus] = new(),
        };

        private List<Component> unstarted = [];
        private SceneObject? root;

        public SceneObject Root
        {
            get
            {
                if (root is null)
                {
                    root = new SceneObject("Root") { IsSceneRoot = true };
                    root.ActivateAsRoot();
                }
                return root;
            }
        }

        public bool NeedsPaint { get; set; } = true;
        public bool NeedsWholePaint { get; set; }
        public List<SceneObject> Destroyed { get; } = [];

        public void Join(Component component)
        {
            var wanted = FrameCallbacks.Of(component.GetType());
            if (!component.Started && wanted.HasFlag(FrameCallback.Start)) unstarted.Add(component);
            foreach (var (callback, list) in lists)
            {
                if (wanted.HasFlag(callback)) list.Add(component);
            }
        }

        public void Leave(Component component)
        {
            var wanted = FrameCallbacks.Of(component.GetType());
            foreach (var (callback, list) in lists)
            {
                if (wanted.HasFlag(callback)) list.Remove(component);
            }
        }

        public void StartNew()
        {
            // Components that start others in their OnStart see them started in the same frame, before any update.
            while (unstarted.Count > 0)
            {
                var batch = unstarted;
                unstarted = [];
                foreach (var component in batch) component.StartOnce();
            }
        }

        public void Call(FrameCallback callback) => lists[callback].ForEach(component => component.Call(callback));

        public void TellFocus(bool focused) => lists[FrameCallback.Focus].ForEach(component => component.TellFocus(focused));

        public void ReleaseDestroyed()
        {
            for (var index = 0; index < Destroyed.Count; index++) Destroyed[index].Release();
            Destroyed.Clear();
        }

        public void Dispose()
        {
            if (root is null) return;
            ReleaseDestroyed();
            root.Release();
        }
    }

    /// <summary>Components in the order in which they joined. May change while it is walked: newcomers wait for the next walk.</summary>
    private sealed class CallList
    {
        private readonly List<Component?> items = [];
        private int walks;
        private bool hasGaps;

        public void Add(Component component) => items.Add(component);

        public void Remove(Component component)
        {
            var index = items.IndexOf(component);
            if (index < 0) return;
            if (walks == 0)
            {
                items.RemoveAt(index);
                return;
            }
            items[index] = null;
            hasGaps = true;
        }

        public void ForEach(Action<Component> call)
        {
            walks++;
            for (int index = 0, present = items.Count; index < present; index++)
            {
                if (items[index] is { } component) call(component);
            }
            if (--walks > 0 || !hasGaps) return;
            items.RemoveAll(item => item is null);
            hasGaps = false;
        }
    }
}
