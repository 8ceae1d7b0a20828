using System.Numerics;

namespace Norvi.Engine;

/// <summary>The root canvas: turns window pixels into units, so that a screen keeps its proportions in every window.</summary>
public static class Canvas
{
    private static readonly PerRun<CanvasState> State = new();

    /// <summary>The window size, in pixels, at which one unit is one pixel.</summary>
    public static Vector2 ReferenceSize
    {
        get => State.Value.ReferenceSize;
        set
        {
            State.Value.ReferenceSize = value;
            Fit(State.Value.PixelSize);
        }
    }

    /// <summary>Units that the canvas has at least, each way. Where the window would give it fewer, everything in it shrinks.</summary>
    public static Vector2 LeastSize
    {
        get => State.Value.LeastSize;
        set
        {
            State.Value.LeastSize = value;
            Fit(State.Value.PixelSize);
        }
    }

    /// <summary>Pixels of one unit.</summary>
    public static float Scale => State.Value.Scale;

    internal static void Fit(Vector2 pixels)
    {
        var state = State.Value;
        state.PixelSize = pixels;
        var byArea = MathF.Sqrt(Math.Max(1, pixels.X * pixels.Y) / (state.ReferenceSize.X * state.ReferenceSize.Y));
        var byRoom = Vector2.Max(pixels, Vector2.One) / state.LeastSize;
        state.Scale = Math.Min(byArea, Math.Min(byRoom.X, byRoom.Y));
        Scene.Root.Rect.SetRoot(pixels / state.Scale, state.Scale);
        Scene.Repaint();
    }

    private sealed class CanvasState
    {
        public Vector2 ReferenceSize = new(1280, 800);
        public Vector2 LeastSize;
        public Vector2 PixelSize = new(1280, 800);
        public float Scale = 1;
    }
}
