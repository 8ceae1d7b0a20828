using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Radii of a rectangle's corners. Radii that do not fit shrink together, so a large one gives a circle or a pill.</summary>
public readonly record struct Corners(float UpperLeft, float UpperRight, float LowerRight, float LowerLeft)
{
    /// <summary>As round as the rectangle allows.</summary>
    public static readonly Corners Round = new(10_000);

    public Corners(float all) : this(all, all, all, all) { }

    public static implicit operator Corners(float all) => new(all);

    public bool AreSquare => this == default;

    /// <summary>The radii as they are in a rectangle of this size.</summary>
    public Corners In(Vector2 size)
    {
        var across = Math.Max(UpperLeft + UpperRight, LowerLeft + LowerRight);
        var upwards = Math.Max(UpperLeft + LowerLeft, UpperRight + LowerRight);
        var share = Math.Min(1, Math.Min(size.X / Math.Max(across, float.Epsilon), size.Y / Math.Max(upwards, float.Epsilon)));
        return new Corners(UpperLeft * share, UpperRight * share, LowerRight * share, LowerLeft * share);
    }

    /// <summary>The corners of a rectangle that lies this much further in, so that both outlines run side by side.</summary>
    public Corners Inset(float by) => new(Less(UpperLeft, by), Less(UpperRight, by), Less(LowerRight, by), Less(LowerLeft, by));

    /// <summary>Whether a point, seen from the lower left corner of a rectangle of this size, lies inside.</summary>
    public bool Contain(Vector2 size, Vector2 point)
    {
        if (!new Rect(Vector2.Zero, size).Contains(point)) return false;
        var (upperLeft, upperRight, lowerRight, lowerLeft) = In(size);
        var isLeft = point.X < size.X / 2;
        var radius = point.Y < size.Y / 2 ? (isLeft ? lowerLeft : lowerRight) : isLeft ? upperLeft : upperRight;
        var intoCorner = Vector2.Max(new Vector2(radius) - Vector2.Min(point, size - point), Vector2.Zero);
        return intoCorner.LengthSquared() <= radius * radius;
    }

    internal void Shape(SKRoundRect shape, SKRect area)
    {
        ReadOnlySpan<SKPoint> radii = [new(UpperLeft, UpperLeft), new(UpperRight, UpperRight), new(LowerRight, LowerRight), new(LowerLeft, LowerLeft)];
        shape.SetRectRadii(area, radii);
    }

    private static float Less(float radius, float by) => Math.Max(0, radius - by);
}
