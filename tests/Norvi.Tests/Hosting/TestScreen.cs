using System.Numerics;
using Norvi.app.ui;
using Norvi.Engine;

namespace Norvi.Tests.Hosting;

/// <summary>A run that a test uses like a person: it finds widgets by name, clicks, types, looks, and waits for what shall come.</summary>
public class TestScreen(int width = 1280, int height = 800) : TestRun(width, height)
{
    /// <summary>The visible object of this name.</summary>
    /// <exception cref="InvalidOperationException">There is none, or only hidden ones.</exception>
    public SceneObject this[string name] =>
        FindVisible(name) ?? throw new InvalidOperationException($"No object \"{name}\" is visible. There are: {string.Join(", ", VisibleNames())}");

    public bool Shows(string name) => FindVisible(name) is not null;

    /// <summary>Whether a visible label holds this text.</summary>
    public bool Sees(string text) => Texts.Any(shown => shown.Contains(text, StringComparison.Ordinal));

    /// <summary>The texts of all visible labels, in drawing order.</summary>
    public IEnumerable<string> Texts => Scene.Root.FindAll<Label>().Where(label => IsVisible(label.Object)).Select(label => label.Text).Where(text => text.Length > 0);

    /// <summary>Waits until the object is in the window, and clicks it where a person would: in its middle, if nothing lies above it.</summary>
    public void Click(string name)
    {
        Until(() => FindVisible(name) is { } target && new Rect(Vector2.Zero, Host.PixelSize).Contains(target.Rect.WorldRect.Center), what: $"An object \"{name}\"");
        Click(this[name]);
    }

    public void Click(SceneObject target)
    {
        var point = PointAt(target);
        var hit = Pointer.Hit;
        if (hit is null || (hit != target && !hit.IsBelow(target) && !target.IsBelow(hit)))
            throw new InvalidOperationException($"\"{target.Name}\" can't be clicked: {(hit is null ? "it takes no clicks" : $"\"{hit.Name}\" lies above it")}.");
        Hold(point, true);
        Hold(point, false);
    }

    /// <summary>Moves the pointer to the middle of an object, and answers where that is.</summary>
    public Vector2 PointAt(SceneObject target)
    {
        var point = target.Rect.WorldRect.Center;
        Host.Send(new PointerMoved(point));
        NextFrame();
        // Nobody presses what they have not yet had the time to see.
        Until(() => Pointer.Hit?.Get<PressGuard>() is null, what: "The end of the guard against double clicks");
        return point;
    }

    /// <summary>Presses the primary button, or lets it go.</summary>
    public void Hold(Vector2 point, bool isDown)
    {
        Host.Send(new PointerPressed(point, PointerButton.Primary, isDown));
        NextFrame();
    }

    /// <summary>Drags with the primary button, in steps of a frame each.</summary>
    public void Drag(Vector2 from, Vector2 to, int steps = 10)
    {
        Host.Send(new PointerMoved(from));
        Host.Send(new PointerPressed(from, PointerButton.Primary, true));
        for (var step = 1; step <= steps; step++)
        {
            Host.Send(new PointerMoved(Vector2.Lerp(from, to, step / (float)steps)));
            NextFrame();
        }
        Host.Send(new PointerPressed(to, PointerButton.Primary, false));
        NextFrame();
    }

    public void Type(string text)
    {
        Host.Send(new TextTyped(text));
        NextFrame();
    }

    public InputField Field(string name) => this[name].Find<InputField>()!;

    /// <summary>Types over what is in the field.</summary>
    public void Fill(string name, string text)
    {
        Click(Field(name).Object);
        Press(Key.A, KeyModifiers.Control);
        if (text.Length == 0) Press(Key.Backspace);
        else Type(text);
    }

    public void Press(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        Host.Send(new KeyPressed(key, true, modifiers));
        NextFrame();
        Host.Send(new KeyPressed(key, false, modifiers));
        NextFrame();
    }

    /// <summary>Presses Tab until the control has the focus, and shows it.</summary>
    /// <exception cref="InvalidOperationException">Tab does not lead there, or nothing says that it has.</exception>
    public void TabTo(SceneObject control)
    {
        for (var left = Focus.Order.Count; Focus.Current != control || !Focus.IsVisible; left--)
        {
            if (left < 0) throw new InvalidOperationException($"Tab does not lead to \"{control.Name}\".");
            Press(Key.Tab);
        }
        if (!control.Descendants("FocusMark").Any(IsVisible)) throw new InvalidOperationException($"\"{control.Name}\" does not show the focus.");
    }

    public void Resize(int width, int height)
    {
        Host.Resize(width, height);
        NextFrame();
    }

    /// <summary>Active, and in no group that is faded away, as widgets are that no screen has attached yet.</summary>
    public static bool IsVisible(SceneObject item)
    {
        if (!item.ActiveInHierarchy) return false;
        for (var level = item; level is not null; level = level.Parent)
        {
            if (level.Get<CanvasGroup>() is { IsActive: true, Alpha: 0 }) return false;
        }
        return true;
    }

    private static SceneObject? FindVisible(string name) =>
        Scene.Root.Descendants(name).FirstOrDefault(IsVisible);

    private static IEnumerable<string> VisibleNames()
    {
        var names = new SortedSet<string>(StringComparer.Ordinal);
        Collect(Scene.Root);
        return names;

        void Collect(SceneObject item)
        {
            foreach (var child in item.Children.Where(IsVisible))
            {
                names.Add(child.Name);
                Collect(child);
            }
        }
    }
}
