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

    /// <summary>Pixels of one unit.</summary>
    public static float Scale => State.Value.Scale;

    internal static void Fit(Vector2 pixels)
    {
        var state = State.Value;
        state.PixelSize = pixels;
        state.Scale = MathF.Sqrt(Math.Max(1, pixels.X * pixels.Y) / (state.ReferenceSize.X * state.ReferenceSize.Y));
        Scene.Root.Rect.SetRoot(pixels / state.Scale, state.Scale);
        Scene.Repaint();
    }

    private sealed class CanvasState
    {
        public Vector2 ReferenceSize = new(1280, 800);
        public Vector2 PixelSize = new(1280, 800);
        public float Scale = 1;
    }
}
