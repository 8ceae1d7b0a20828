using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>An oval in one colour that fades out towards its edge.</summary>
public sealed class Glow : Graphic
{
    private float solid = 0.5f;
    private SKShader? fading;
    private (SKColor Color, float Solid) fadingOf;

    /// <summary>The share, from the middle outwards, that does not fade yet.</summary>
    public float Solid
    {
        get => solid;
        set
        {
            if (solid == value) return;
            solid = value;
            Repaint();
        }
    }

    public override void Paint(SKCanvas canvas, Vector2 size, Color paintColor)
    {
        // The shader draws a circle of radius 1; the canvas makes an oval of the right size of it.
        canvas.Translate(size.X / 2, size.Y / 2);
        canvas.Scale(size.X / 2, size.Y / 2);
        var paint = Brushes.Fill(Color.White.WithAlpha(paintColor.A));
        paint.Shader = Fading(paintColor with { A = 1 });
        canvas.DrawRect(new SKRect(-1, -1, 1, 1), paint);
        paint.Shader = null;
    }

    protected override void OnDestroy() => fading?.Dispose();

    private SKShader Fading(SKColor color)
    {
        if (fading is not null && fadingOf == (color, solid)) return fading;
        fading?.Dispose();
        fadingOf = (color, solid);
        return fading = SKShader.CreateRadialGradient(default, 1, [color, color, color.WithAlpha(0)], [0, solid, 1], SKShaderTileMode.Clamp);
    }
}
