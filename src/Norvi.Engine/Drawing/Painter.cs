using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Draws the scene: one walk through the tree, in tree order.</summary>
internal static class Painter
{
    public static void Paint(SKCanvas canvas)
    {
        canvas.Clear(SKColors.White);
        canvas.Save();
        canvas.Scale(Canvas.Scale);
        PaintObject(canvas, Scene.Root);
        canvas.Restore();
    }

    private static void PaintObject(SKCanvas canvas, SceneObject item)
    {
        foreach (var component in item.Components)
        {
            if (component is Graphic { IsActive: true } graphic) graphic.Paint(canvas, item.Rect.Size, graphic.Color * graphic.Tint);
        }
        foreach (var child in item.Children)
        {
            if (!child.ActiveInHierarchy) continue;
            canvas.Save();
            MoveTo(canvas, child.Rect, item.Rect.Height);
            PaintObject(canvas, child);
            canvas.Restore();
        }
    }

    /// <summary>From the parent's upper left corner to the child's, with its scale and rotation; y turns downwards here.</summary>
    private static void MoveTo(SKCanvas canvas, RectTransform rect, float parentHeight)
    {
        var place = rect.InParent;
        var pivot = rect.Pivot * place.Size;
        canvas.Translate(place.X + pivot.X, parentHeight - place.Y - pivot.Y);
        if (rect.Rotation != 0) canvas.RotateDegrees(-rect.Rotation);
        if (rect.Scale != System.Numerics.Vector2.One) canvas.Scale(rect.Scale.X, rect.Scale.Y);
        canvas.Translate(-pivot.X, pivot.Y - place.Height);
    }
}
