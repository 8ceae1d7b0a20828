using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>
/// A plain surface: rectangle, card, pill or disc, with a gradient from top to bottom, an outline and soft shadows.
/// <see cref="Graphic.Color"/> colours all of it; what has colours of its own is multiplied with it.
/// </summary>
public sealed class Panel : Graphic
{
    private Corners corners;
    private Color upper = Color.White;
    private Color lower = Color.White;
    private Color borderColor = Color.White;
    private float borderWidth;
    private IReadOnlyList<Shadow> shadows = [];
    private SKShader? gradient;
    private (SKColor Upper, SKColor Lower, int Height, float Scale) gradientOf;

    public Corners Corners { get => corners; set => Set(ref corners, value); }

    /// <summary>The fill at the top.</summary>
    public Color Upper { get => upper; set => Set(ref upper, value); }

    /// <summary>The fill at the bottom.</summary>
    public Color Lower { get => lower; set => Set(ref lower, value); }

    /// <summary>The same fill everywhere.</summary>
    public Color Fill
    {
        set
        {
            Upper = value;
            Lower = value;
        }
    }

    /// <summary>Width of the outline, which lies inside the edge. 0 draws none.</summary>
    public float BorderWidth { get => borderWidth; set => Set(ref borderWidth, value); }

    public Color BorderColor { get => borderColor; set => Set(ref borderColor, value); }

    /// <summary>The first lies lowest.</summary>
    public IReadOnlyList<Shadow> Shadows { get => shadows; set => Set(ref shadows, value); }

    public override float Overhang
    {
        get
        {
            var reach = 0f;
            for (var index = 0; index < shadows.Count; index++)
                reach = Math.Max(reach, MathF.Abs(shadows[index].Down) + shadows[index].Blur * 1.5f + 1);
            return reach;
        }
    }

    public override bool Hits(Vector2 point) => corners.Contain(Rect.Size, point);

    public override void Paint(SKCanvas canvas, Vector2 size, Color paintColor)
    {
        if (size.X <= 0 || size.Y <= 0) return;
        for (var index = 0; index < shadows.Count; index++) PaintShadow(canvas, size, shadows[index], paintColor);
        PaintFill(canvas, size, paintColor);
        if (borderWidth > 0) PaintBorder(canvas, size, Brushes.Fill(paintColor * borderColor));
    }

    protected override void OnDestroy() => gradient?.Dispose();

    private void PaintShadow(SKCanvas canvas, Vector2 size, Shadow shadow, Color paintColor)
    {
        // The shadow fades sooner than the panel, or it would shine through and muddy its colour.
        var paint = Brushes.Shadow(paintColor.WithAlpha(paintColor.A * paintColor.A) * shadow.Color, shadow.Blur);
        canvas.DrawRoundRect(Brushes.Shape(SKRect.Create(0, shadow.Down, size.X, size.Y), corners.In(size)), paint);
    }

    private void PaintFill(SKCanvas canvas, Vector2 size, Color paintColor)
    {
        if (upper.A <= 0 && lower.A <= 0) return;
        // Beneath an opaque outline the fill ends halfway, or its colour would show along the edge.
        var inset = borderWidth > 0 && borderColor.A >= 1 ? Math.Min(borderWidth, Math.Min(size.X, size.Y)) / 2 : 0;
        var area = new SKRect(inset, inset, size.X - inset, size.Y - inset);
        SKPaint paint;
        if (upper == lower)
        {
            paint = Brushes.Fill(paintColor * upper);
        }
        else
        {
            paint = Brushes.Fill(Color.White.WithAlpha(paintColor.A));
            paint.Shader = Gradient(canvas, paintColor with { A = 1 }, size.Y);
        }
        if (corners.AreSquare) canvas.DrawRect(area, paint);
        else canvas.DrawRoundRect(Brushes.Shape(area, corners.In(size).Inset(inset)), paint);
        paint.Shader = null;
    }

    private void PaintBorder(SKCanvas canvas, Vector2 size, SKPaint paint)
    {
        var round = corners.In(size);
        var width = Math.Min(borderWidth, Math.Min(size.X, size.Y) / 2);
        var inner = new SKRect(width, width, size.X - width, size.Y - width);
        canvas.DrawRoundRectDifference(Brushes.Shape(SKRect.Create(size.X, size.Y), round), Brushes.InnerShape(inner, round.Inset(width)), paint);
    }

    private SKShader Gradient(SKCanvas canvas, Color tone, float height)
    {
        var scale = PixelGrid.Of(canvas)?.ScaleY ?? Canvas.Scale;
        var wanted = ((SKColor)(tone * upper), (SKColor)(tone * lower), (int)MathF.Ceiling(height * scale), scale);
        if (gradient is not null && gradientOf == wanted) return gradient;
        gradient?.Dispose();
        gradientOf = wanted;
        return gradient = PixelPictures.Gradient(wanted.Item3, wanted.Item1, wanted.Item2, scale);
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }
}
