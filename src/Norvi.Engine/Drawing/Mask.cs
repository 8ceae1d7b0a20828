using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Shows its object's children only where a sprite, stretched over the object, is opaque.</summary>
public sealed class Mask : Component, IClipsChildren
{
    private Sprite? sprite;

    /// <summary>The shape. Without one the object's whole rectangle shows.</summary>
    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value) return;
            sprite = value;
            if (IsActive) Scene.NoteChange();
        }
    }

    public bool Admits(Vector2 point) => new Rect(Vector2.Zero, Rect.Size).Contains(point);

    /// <summary>Begins a layer for the children; <see cref="End"/> cuts it to shape.</summary>
    internal static void Begin(SKCanvas canvas, Vector2 size)
    {
        var area = SKRect.Create(size.X, size.Y);
        canvas.ClipRect(area, SKClipOperation.Intersect, antialias: true);
        canvas.SaveLayer(area, null);
    }

    internal void End(SKCanvas canvas, Vector2 size)
    {
        if (sprite?.Picture is { } shape) canvas.DrawImage(shape, SKRect.Create(size.X, size.Y), Brushes.Quick, Brushes.Cutter);
        canvas.Restore();
    }
}
