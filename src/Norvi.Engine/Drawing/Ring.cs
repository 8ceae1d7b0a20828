using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>A ring or a part of one, inside the object's rectangle: progress rings, dials, spinners.</summary>
public sealed class Ring : Graphic
{
    private float thickness = 8;
    private float start;
    private float sweep = 360;
    private float amount = 1;
    private bool roundEnds = true;

    public float Thickness { get => thickness; set => Set(ref thickness, value); }

    /// <summary>Where it begins: degrees clockwise from the top.</summary>
    public float Start { get => start; set => Set(ref start, value); }

    /// <summary>Degrees that the whole of it takes, clockwise.</summary>
    public float Sweep { get => sweep; set => Set(ref sweep, value); }

    /// <summary>The share of <see cref="Sweep"/> that is drawn, from 0 to 1.</summary>
    public float Amount { get => amount; set => Set(ref amount, Math.Clamp(value, 0, 1)); }

    public bool RoundEnds { get => roundEnds; set => Set(ref roundEnds, value); }

    public override void Paint(SKCanvas canvas, Vector2 size, Color paintColor)
    {
        var diameter = Math.Min(size.X, size.Y) - thickness;
        if (diameter <= 0 || amount <= 0) return;
        var paint = Brushes.Stroke(paintColor, thickness, roundEnds);
        if (amount * sweep >= 360)
        {
            canvas.DrawCircle(size.X / 2, size.Y / 2, diameter / 2, paint);
            return;
        }
        var place = SKRect.Create((size.X - diameter) / 2, (size.Y - diameter) / 2, diameter, diameter);
        canvas.DrawArc(place, start - 90, sweep * amount, useCenter: false, paint);
    }

    private void Set(ref float field, float value)
    {
        if (field == value) return;
        field = value;
        Repaint();
    }

    private void Set(ref bool field, bool value)
    {
        if (field == value) return;
        field = value;
        Repaint();
    }
}
