using System.Numerics;
using Norvi.Engine;

namespace Norvi.Tests.Engine;

/// <summary>A scene in memory at one pixel a unit, whose time and input a test leads.</summary>
internal sealed class InputScene : IDisposable
{
    private readonly FrameLoop loop;

    public InputScene(int width, int height)
    {
        Clock.UseVirtual(new DateTime(2026, 1, 2));
        Canvas.ReferenceSize = new Vector2(width, height);
        Host = new OffscreenHost(width, height);
        loop = new FrameLoop(Host);
        Log.Written += entry =>
        {
            if (entry.Kind != LogKind.Message) Faults.Add(entry.Message);
        };
    }

    /// <summary>An object that can be hit, placed from its parent's lower left corner.</summary>
    public static SceneObject Box(string name, float x, float y, float width, float height, params Component[] components)
    {
        var box = new SceneObject(name) { Components = { new HitArea() } };
        box.Rect.Place(Vector2.Zero, new Vector2(width, height), new Vector2(x, y));
        foreach (var component in components) box.Components.Add(component);
        return box;
    }

    public OffscreenHost Host { get; }

    /// <summary>Warnings and worse from the log.</summary>
    public List<string> Faults { get; } = [];

    public void Dispose() => loop.Dispose();

    public SceneObject Add(SceneObject item)
    {
        item.SetParent(Scene.Root);
        return item;
    }

    public void Frame(double seconds = 1 / 60.0)
    {
        Clock.Advance(seconds);
        loop.RunFrame();
    }

    public void Frames(double seconds)
    {
        for (var until = Clock.Now + seconds; Clock.Now < until - 0.001;) Frame();
    }

    public void Send(params HostEvent[] events)
    {
        foreach (var hostEvent in events) Host.Send(hostEvent);
        Frame();
    }

    public void Press(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        Send(new KeyPressed(key, true, modifiers));
        Send(new KeyPressed(key, false, modifiers));
    }

    /// <summary>Presses, moves through the points and lets go, a frame each.</summary>
    public void Drag(params Vector2[] points)
    {
        Send(new PointerPressed(points[0], PointerButton.Primary, true));
        foreach (var point in points.Skip(1)) Send(new PointerMoved(point));
        Send(new PointerPressed(points[^1], PointerButton.Primary, false));
    }

    public void Click(float x, float y)
    {
        var position = new Vector2(x, y);
        Send(new PointerPressed(position, PointerButton.Primary, true));
        Send(new PointerPressed(position, PointerButton.Primary, false));
    }
}
