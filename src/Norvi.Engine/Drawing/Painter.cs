using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Draws the scene: one walk through the tree, in tree order. What lies outside its clip, or where nothing has changed, is left out.</summary>
internal static class Painter
{
    private static readonly PerRun<PaintedScene> LastPicture = new();

    /// <inheritdoc cref="PaintFrame"/>
    public static IReadOnlyList<SKRectI> Paint(SKCanvas canvas, bool holdsLastPicture)
    {
        var window = App.Host.PixelSize;
        var whole = !holdsLastPicture || Scene.NeedsWholePaint;
        // Stays set when a fault ends this picture halfway: the next one can't build on it.
        Scene.NeedsWholePaint = true;
        var changed = LastPicture.Value.Compare(window, whole);
        var clean = canvas.Save();
        try
        {
            if (!changed.IsWhole) changed.Clip(canvas);
            canvas.Clear(SKColors.White);
            if (changed.All.Count > 0) PaintObject(new PaintPass(canvas, window, changed), Scene.Root, 1);
        }
        finally
        {
            canvas.RestoreToCount(clean);
        }
        Scene.NeedsWholePaint = false;
        return changed.All;
    }

    private static void PaintObject(PaintPass pass, SceneObject item, float alpha)
    {
        var (fade, clip, mask) = PaintEffects.Of(item);
        if (fade >= 1)
        {
            PaintContent(pass, item, alpha, clip, mask);
            return;
        }
        if (fade <= 0) return;

        // Several graphics fade as one picture: what they cover must not shine through them.
        var extent = new PaintExtent();
        extent.Add(item);
        if (extent.Graphics < 2)
        {
            PaintContent(pass, item, alpha * fade, clip, mask);
            return;
        }
        if (!pass.BeginLayer(extent.Area, fade)) return;
        PaintContent(pass, item, alpha, clip, mask);
        pass.Canvas.Restore();
    }

    private static void PaintContent(PaintPass pass, SceneObject item, float alpha, Clip? clip, Mask? mask)
    {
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

        if (!pass.Shows(item.Rect.WorldRect)) return;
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

    private static void PaintChildren(PaintPass pass, SceneObject item, float alpha)
    {
        var children = item.Children;
        for (var index = 0; index < children.Count; index++)
        {
            if (children[index].ActiveInHierarchy) PaintObject(pass, children[index], alpha);
        }
    }

    private static void PaintGraphic(PaintPass pass, Graphic graphic, float alpha)
    {
        if (!graphic.Shows || !pass.Shows(PaintExtent.Of(graphic))) return;
        var color = graphic.Color * graphic.Tint;
        color = color with { A = color.A * alpha };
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
}
