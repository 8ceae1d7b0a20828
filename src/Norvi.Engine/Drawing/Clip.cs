using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Something that hides the parts of its object's children that lie outside it.</summary>
public interface IClipsChildren
{
    /// <summary>Whether a point, seen from the object's lower left corner, is inside: the pointer hits nothing elsewhere.</summary>
    bool Admits(Vector2 point);
}

/// <summary>Shows its object's children only inside the object's rectangle, with round corners where wanted.</summary>
public sealed class Clip : Component, IClipsChildren
{
    private float radius;

    /// <summary>Radius of the corners.</summary>
    public float Radius
    {
        get => radius;
        set
        {
            if (radius == value) return;
            radius = value;
            if (IsActive) Scene.Repaint();
        }
    }

    public bool Admits(Vector2 point)
    {
        var size = Rect.Size;
        if (!new Rect(Vector2.Zero, size).Contains(point)) return false;
        var round = Math.Min(radius, Math.Min(size.X, size.Y) / 2);
        var fromCorner = Vector2.Max(new Vector2(round) - Vector2.Min(point, size - point), Vector2.Zero);
        return fromCorner.LengthSquared() <= round * round;
    }

    /// <summary>Narrows the canvas, whose origin is the object's upper left corner.</summary>
    internal void Apply(SKCanvas canvas, Vector2 size)
    {
        var area = SKRect.Create(size.X, size.Y);
        if (radius <= 0)
        {
            canvas.ClipRect(area, SKClipOperation.Intersect, antialias: true);
            return;
        }
        using var shape = new SKRoundRect(area, radius);
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, antialias: true);
    }
}
