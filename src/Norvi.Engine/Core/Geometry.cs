using System.Numerics;

namespace Norvi.Engine;

/// <summary>An upright rectangle with its origin in the lower left corner.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public Rect(Vector2 position, Vector2 size) : this(position.X, position.Y, size.X, size.Y) { }

    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Position => new(X, Y);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    public bool Overlaps(Rect other) => other.X < Right && other.Right > X && other.Y < Top && other.Top > Y;

    /// <summary>What lies in both; without width or height where they do not meet.</summary>
    public Rect Intersect(Rect other)
    {
        var low = Vector2.Max(Position, other.Position);
        return new Rect(low, Vector2.Max(Vector2.Min(new Vector2(Right, Top), new Vector2(other.Right, other.Top)) - low, Vector2.Zero));
    }

    /// <summary>The smallest rectangle around both.</summary>
    public Rect Union(Rect other)
    {
        var low = Vector2.Min(Position, other.Position);
        return new Rect(low, Vector2.Max(new Vector2(Right, Top), new Vector2(other.Right, other.Top)) - low);
    }
}

/// <summary>Space kept free on the four sides.</summary>
public readonly record struct Padding(float Left, float Right, float Top, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }

    public float Horizontal => Left + Right;
    public float Vertical => Top + Bottom;
}

/// <summary>The nine places inside a rectangle.</summary>
public enum Alignment
{
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
}

public static class Alignments
{
    /// <summary>0 for left, 0.5 for centre, 1 for right.</summary>
    public static float Horizontal(this Alignment alignment) => (int)alignment % 3 * 0.5f;

    /// <summary>0 for top, 0.5 for middle, 1 for bottom.</summary>
    public static float FromTop(this Alignment alignment) => (int)alignment / 3 * 0.5f;
}
