using SkiaSharp;

namespace Norvi.Engine;

/// <summary>The parts of a window that have to be painted again: a few rectangles of whole pixels, y downwards.</summary>
internal sealed class ChangedAreas
{
    /// <summary>Beyond this, a new one is joined to another: that is less work than keeping them apart.</summary>
    private const int MostAreas = 8;

    /// <summary>Smoothed edges, and pictures that are moved onto whole pixels, reach a little beyond their place.</summary>
    private const int Rim = 2;

    private readonly List<SKRectI> areas = [];
    private SKRectI window;

    public IReadOnlyList<SKRectI> All => areas;

    public bool IsWhole => areas is [var only] && only == window;

    /// <summary>Begins a frame in which nothing has changed yet.</summary>
    public void Begin(SKSizeI windowSize)
    {
        window = SKRectI.Create(windowSize);
        areas.Clear();
    }

    public void AddWhole()
    {
        areas.Clear();
        areas.Add(window);
    }

    /// <param name="area">In window pixels, y upwards.</param>
    public void Add(Rect area)
    {
        var added = PixelsOf(area);
        if (added.IsEmpty) return;
        for (var index = areas.Count - 1; index >= 0; index--)
        {
            if (areas.Count < MostAreas && !areas[index].IntersectsWith(added)) continue;
            added = SKRectI.Union(added, areas[index]);
            areas.RemoveAt(index);
            // It has grown, and may now meet those that were passed.
            index = areas.Count;
        }
        areas.Add(added);
    }

    /// <summary>
    /// A curve that leaves the bounds of the clip is cut there, and its edge is then smoothed a little differently. Two pixels in
    /// opposite corners keep those bounds the window's, so that every curve comes out as in a whole picture.
    /// </summary>
    public void AddCorners()
    {
        if (areas.Count == 0 || IsWhole) return;
        areas.Add(SKRectI.Create(0, 0, 1, 1));
        areas.Add(SKRectI.Create(window.Right - 1, window.Bottom - 1, 1, 1));
    }

    /// <param name="area">In window pixels, y upwards.</param>
    public bool Touch(Rect area)
    {
        var pixels = PixelsOf(area);
        foreach (var changed in areas)
        {
            if (changed.IntersectsWith(pixels)) return true;
        }
        return false;
    }

    /// <summary>Keeps the canvas from drawing anywhere else.</summary>
    public void Clip(SKCanvas canvas)
    {
        using var region = new SKRegion();
        foreach (var area in areas) region.Op(area, SKRegionOperation.Union);
        canvas.ClipRegion(region);
    }

    private SKRectI PixelsOf(Rect area) => SKRectI.Intersect(window, new SKRectI(
        (int)MathF.Floor(area.X) - Rim,
        (int)MathF.Floor(window.Height - area.Top) - Rim,
        (int)MathF.Ceiling(area.Right) + Rim,
        (int)MathF.Ceiling(window.Height - area.Y) + Rim));
}
