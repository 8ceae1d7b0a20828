using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>
/// Remembers how each graphic stood in the last picture, and finds by comparing where the next one differs. So whoever moves,
/// fades, hides or reorders something need not say where that shows.
/// </summary>
internal sealed class PaintedScene
{
    private readonly ChangedAreas changed = new();
    private List<Entry> before = [];
    private List<Entry> now = [];
    private Vector2 windowSize;

    /// <summary>Of the graphics passed so far, the place in the last picture of the one that lay highest.</summary>
    private int highest;

    /// <summary>Takes the scene as it stands for the next picture, and answers where that has to be painted.</summary>
    /// <param name="whole">Nothing of the last picture can be used.</param>
    public ChangedAreas Compare(Vector2 window, bool whole)
    {
        changed.Begin(new SKSizeI((int)window.X, (int)window.Y));
        if (whole || window != windowSize) changed.AddWhole();
        (before, now, windowSize, highest) = (now, before, window, -1);
        Visit(Scene.Root, new Rect(Vector2.Zero, window), surroundings: 0);
        foreach (var gone in before)
        {
            if (gone.Graphic is not null) changed.Add(gone.Area);
        }
        before.Clear();
        changed.AddCorners();
        return changed;
    }

    /// <param name="item">An active object.</param>
    /// <param name="visible">What the clips above it leave of the window.</param>
    /// <param name="surroundings">A hash of the fades, clips and masks above it.</param>
    private void Visit(SceneObject item, Rect visible, int surroundings)
    {
        var (fade, clip, mask) = PaintEffects.Of(item);
        if (fade <= 0) return;
        if (fade < 1) surroundings = HashCode.Combine(surroundings, fade);
        for (var index = 0; index < item.Components.Count; index++)
        {
            if (item.Components[index] is Graphic { IsActive: true } graphic) Visit(graphic, visible, surroundings);
        }
        if (clip is not null || mask is not null)
        {
            visible = visible.Intersect(item.Rect.WorldRect);
            surroundings = HashCode.Combine(surroundings, item.Rect.ToWorld, item.Rect.Size, clip?.Corners, mask?.Sprite);
        }
        for (var index = 0; index < item.Children.Count; index++)
        {
            if (item.Children[index].ActiveInHierarchy) Visit(item.Children[index], visible, surroundings);
        }
    }

    private void Visit(Graphic graphic, Rect visible, int surroundings)
    {
        if (!graphic.Shows) return;
        var extent = PaintExtent.Of(graphic);
        if (!extent.Overlaps(visible)) return;
        var entry = new Entry(graphic, graphic.Changes, graphic.Rect.ToWorld, graphic.Rect.Size, surroundings, extent.Intersect(visible));
        var place = graphic.PlaceInPicture;
        // One that now lies above a graphic that it lay beneath has changed, too.
        if (place > highest && place < before.Count && before[place] == entry)
        {
            before[place] = default;
            highest = place;
        }
        else
        {
            changed.Add(entry.Area);
        }
        graphic.PlaceInPicture = now.Count;
        now.Add(entry);
    }

    private readonly record struct Entry(Graphic? Graphic, int Changes, Matrix3x2 Place, Vector2 Size, int Surroundings, Rect Area);
}
