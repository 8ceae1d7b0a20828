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

    public void Click(float x, float y)
    {
        var position = new Vector2(x, y);
        Send(new PointerPressed(position, PointerButton.Primary, true));
        Send(new PointerPressed(position, PointerButton.Primary, false));
    }
}
