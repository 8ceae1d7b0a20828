using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Draws the scene: one walk through the tree, in tree order. What lies outside its clip is left out.</summary>
internal static class Painter
{
    public static void Paint(SKCanvas canvas)
    {
        canvas.Clear(SKColors.White);
        canvas.Save();
        PaintObject(new Pass(canvas, App.Host.PixelSize.Y), Scene.Root, 1);
        canvas.Restore();
    }

    private static void PaintObject(Pass pass, SceneObject item, float alpha)
    {
        Clip? clip = null;
        Mask? mask = null;
        for (var index = 0; index < item.Components.Count; index++)
        {
            switch (item.Components[index])
            {
                case CanvasGroup { IsActive: true } group: alpha *= group.Alpha; break;
                case Clip { IsActive: true } found: clip = found; break;
                case Mask { IsActive: true } found: mask = found; break;
            }
        }
        if (alpha <= 0) return;

        for (var index = 0; index < item.Components.Count; index++)
        {
            if (item.Components[index] is Graphic { IsActive: true } graphic) PaintGraphic(pass, graphic, alpha);
        }
        if (item.Children.Count == 0) return;
        if (clip is null && mask is null)
        {
            PaintChildren(pass, item, alpha);
            return;
        }

        var size = item.Rect.Size;
        var canvas = pass.Canvas;
        var before = canvas.Save();
        pass.MoveTo(item.Rect);
        clip?.Apply(canvas, size);
        if (mask is not null) Mask.Begin(canvas, size);
        if (!canvas.IsClipEmpty)
        {
            PaintChildren(pass.Narrowed(item.Rect.WorldRect), item, alpha);
            pass.MoveTo(item.Rect);
            mask?.End(canvas, size);
        }
        canvas.RestoreToCount(before);
    }

    private static void PaintChildren(Pass pass, SceneObject item, float alpha)
    {
        var children = item.Children;
        for (var index = 0; index < children.Count; index++)
        {
            if (children[index].ActiveInHierarchy) PaintObject(pass, children[index], alpha);
        }
    }

    private static void PaintGraphic(Pass pass, Graphic graphic, float alpha)
    {
        var color = graphic.Color * graphic.Tint;
        color = color with { A = color.A * alpha };
        if (color.A <= 0 || !pass.Shows(graphic)) return;
        // Whatever a graphic does to the canvas, and wherever it fails, the next one finds it as it was.
        var before = pass.Canvas.Save();
        pass.MoveTo(graphic.Rect);
        try
        {
            graphic.Paint(pass.Canvas, graphic.Rect.Size, color);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"drawing {graphic.Object.Name}");
        }
        pass.Canvas.RestoreToCount(before);
    }

    /// <summary>The canvas with the part of the window, y upwards, that shows what is drawn now.</summary>
    private readonly struct Pass(SKCanvas canvas, float windowHeight, Rect visible)
    {
        public Pass(SKCanvas canvas, float windowHeight) : this(canvas, windowHeight, new Rect(Vector2.Zero, App.Host.PixelSize)) { }

        public SKCanvas Canvas => canvas;

        public Pass Narrowed(Rect clip)
        {
            var low = Vector2.Max(visible.Position, clip.Position);
            var high = Vector2.Min(new Vector2(visible.Right, visible.Top), new Vector2(clip.Right, clip.Top));
            return new Pass(canvas, windowHeight, new Rect(low, Vector2.Max(high - low, Vector2.Zero)));
        }

        public bool Shows(Graphic graphic)
        {
            var place = graphic.Rect.WorldRect;
            var reach = graphic.Overhang * MathF.Max(place.Width / MathF.Max(graphic.Rect.Width, 1), 1);
            return new Rect(place.X - reach, place.Y - reach, place.Width + 2 * reach, place.Height + 2 * reach).Overlaps(visible);
        }

        /// <summary>Puts the canvas's origin into the object's upper left corner; y turns downwards there.</summary>
        public void MoveTo(RectTransform rect)
        {
            var place = rect.ToWorld;
            var corner = Vector2.Transform(new Vector2(0, rect.Height), place);
            var matrix = new SKMatrix(place.M11, -place.M21, corner.X, -place.M12, place.M22, windowHeight - corner.Y, 0, 0, 1);
            canvas.SetMatrix(in matrix);
        }
    }
}
