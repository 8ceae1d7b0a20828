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
    private Corners corners;

    public Corners Corners
    {
        get => corners;
        set
        {
            if (corners == value) return;
            corners = value;
            if (IsActive) Scene.NoteChange();
        }
    }

    public bool Admits(Vector2 point) => corners.Contain(Rect.Size, point);

    /// <summary>Narrows the canvas, whose origin is the object's upper left corner.</summary>
    internal void Apply(SKCanvas canvas, Vector2 size)
    {
        var area = SKRect.Create(size.X, size.Y);
        if (corners.AreSquare) canvas.ClipRect(area, SKClipOperation.Intersect, antialias: true);
        else canvas.ClipRoundRect(Brushes.Shape(area, corners.In(size)), SKClipOperation.Intersect, antialias: true);
    }
}
