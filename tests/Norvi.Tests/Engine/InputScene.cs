using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

/// <summary>A small scene at one pixel a unit, used by its places.</summary>
internal sealed class InputScene : TestScreen
{
    public InputScene(int width, int height) : base(width, height) => Canvas.ReferenceSize = new Vector2(width, height);

    /// <summary>An object that can be hit, placed from its parent's lower left corner.</summary>
    public static SceneObject Box(string name, float x, float y, float width, float height, params Component[] components)
    {
        var box = new SceneObject(name) { Components = { new HitArea() } };
        box.Rect.Place(Vector2.Zero, new Vector2(width, height), new Vector2(x, y));
        foreach (var component in components) box.Components.Add(component);
        return box;
    }

    public SceneObject Add(SceneObject item)
    {
        item.SetParent(Scene.Root);
        return item;
    }

    /// <summary>Has the events come in one frame.</summary>
    public void Send(params HostEvent[] events)
    {
        foreach (var hostEvent in events) Host.Send(hostEvent);
        NextFrame();
    }

    public void Click(float x, float y)
    {
        var position = new Vector2(x, y);
        Send(new PointerPressed(position, PointerButton.Primary, true));
        Send(new PointerPressed(position, PointerButton.Primary, false));
    }

    /// <summary>Presses, moves through the points and lets go, a frame each.</summary>
    public void DragThrough(params Vector2[] points)
    {
        Send(new PointerPressed(points[0], PointerButton.Primary, true));
        foreach (var point in points.Skip(1)) Send(new PointerMoved(point));
        Send(new PointerPressed(points[^1], PointerButton.Primary, false));
    }
}
