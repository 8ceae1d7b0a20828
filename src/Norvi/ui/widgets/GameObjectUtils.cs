namespace Norvi.app.ui;

/// <summary>Where widgets come from.</summary>
public static class GameObjectUtils
{
    private static readonly PerRun<Objects> State = new();

    /// <summary>Holds what is in the scene but in no screen: it works, and nobody sees it.</summary>
    public static SceneObject TopLevel => State.Value.TopLevel;

    public static IGameObjectContext CreateContext() => new GameObjectContext();

    /// <summary>A new widget under the name that it has in the scene.</summary>
    public static T CreatePrefab<T>(this IGameObjectContext widgets, string path, string name) where T : class
    {
        var widget = widgets.CreatePrefab<T>(path);
        ObjectOf(widget).Name = name;
        return widget;
    }

    /// <summary>The object that a template made for copying, or null without such a template.</summary>
    internal static SceneObject? LoadTemplate(string path)
    {
        if (State.Value.Templates.TryGetValue(path, out var known)) return known;
        return Templates.Exists(path) ? State.Value.Templates[path] = Templates.Create(path) : null;
    }

    /// <summary>What callers know a widget by: its object, its place, or its component of that type.</summary>
    internal static T As<T>(SceneObject item) where T : class
    {
        var found = item as T ?? item.Rect as T ?? item.Get<T>();
        if (found is null) Log.Error($"{item.Name} has no {typeof(T).Name}.");
        return found!;
    }

    internal static SceneObject ObjectOf<T>(T widget) where T : class => widget switch
    {
        Component component => component.Object,
        RectTransform rect => rect.Object,
        SceneObject item => item,
        _ => throw new ArgumentException($"A {typeof(T).Name} is no widget.", nameof(widget)),
    };

    /// <summary>Empties the object without destroying anything.</summary>
    internal static void DetachChildren(SceneObject parent)
    {
        foreach (var child in parent.Children.ToArray()) child.SetParent(TopLevel);
    }

    /// <summary>Moves a widget to a place where it outlives the screen it may be in.</summary>
    internal static void Park(SceneObject item, SceneObject place)
    {
        // Also when it lies elsewhere: the layout may know it by a parent that was not attached yet.
        if (LayoutManager.CoreLayout is { } layout) layout.ReparentOutsideCoreLayout(item, place);
        else item.SetParent(place);
    }

    private sealed class Objects
    {
        public Objects()
        {
            TopLevel = new SceneObject("attached nowhere") { Components = { new CanvasGroup { Alpha = 0, TakesInput = false, BlocksInput = false } } };
            TopLevel.SetParent(Scene.Root);
        }

        public SceneObject TopLevel { get; }
        public Dictionary<string, SceneObject> Templates { get; } = [];
    }
}
