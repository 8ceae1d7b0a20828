using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>The canvas together with the part of the window, in pixels and y upwards, that shows what is drawn now.</summary>
internal readonly struct PaintPass(SKCanvas canvas, float windowHeight, Rect visible, ChangedAreas changed)
{
    public PaintPass(SKCanvas canvas, Vector2 window, ChangedAreas changed) : this(canvas, window.Y, new Rect(Vector2.Zero, window), changed) { }

    public SKCanvas Canvas => canvas;

    public bool Shows(Rect area) => area.Overlaps(visible) && changed.Touch(area.Intersect(visible));

    public PaintPass Narrowed(Rect clip) => new(canvas, windowHeight, visible.Intersect(clip), changed);

    /// <summary>Puts the canvas's origin into the object's upper left corner; y turns downwards there.</summary>
    public void MoveTo(RectTransform rect)
    {
        var place = rect.ToWorld;
        var corner = Vector2.Transform(new Vector2(0, rect.Height), place);
        var matrix = new SKMatrix(place.M11, -place.M21, corner.X, -place.M12, place.M22, windowHeight - corner.Y, 0, 0, 1);
        canvas.SetMatrix(in matrix);
    }

    /// <summary>Has everything up to the next restore drawn aside and then faded in as one picture; false when none of it would show.</summary>
    public bool BeginLayer(Rect area, float alpha)
    {
        var shown = visible.Intersect(area);
        if (shown.Width <= 0 || shown.Height <= 0 || !changed.Touch(shown)) return false;
        canvas.SetMatrix(in SKMatrix.Identity);
        canvas.SaveLayer(SKRect.Create(shown.X, windowHeight - shown.Top, shown.Width, shown.Height), Brushes.Fill(Color.White.WithAlpha(alpha)));
        return true;
    }
}

/// <summary>How many graphics an object shows, with all below it, and where.</summary>
internal struct PaintExtent
{
    public int Graphics { get; private set; }

    public Rect Area { get; private set; }

    /// <summary>The window pixels, y upwards, that the graphic may draw on.</summary>
    public static Rect Of(Graphic graphic)
    {
        var place = graphic.Rect.WorldRect;
        var overhang = graphic.Overhang;
        if (overhang <= 0) return place;
        var world = graphic.Rect.ToWorld;
        var reach = overhang * MathF.Max(new Vector2(world.M11, world.M12).Length(), new Vector2(world.M21, world.M22).Length());
        return new Rect(place.X - reach, place.Y - reach, place.Width + 2 * reach, place.Height + 2 * reach);
    }

    public void Add(SceneObject item)
    {
        if (!item.ActiveInHierarchy) return;
        for (var index = 0; index < item.Components.Count; index++)
        {
            if (item.Components[index] is not Graphic { IsActive: true } graphic) continue;
            Area = Graphics++ == 0 ? Of(graphic) : Area.Union(Of(graphic));
        }
        for (var index = 0; index < item.Children.Count; index++) Add(item.Children[index]);
    }
}
