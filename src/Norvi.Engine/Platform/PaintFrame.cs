using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Paints a frame, and answers where: rectangles of pixels, y downwards, good until the next frame is painted.</summary>
/// <param name="canvas">As large as the window.</param>
/// <param name="holdsLastPicture">The canvas still shows the frame before, so that only what has changed needs painting.</param>
public delegate IReadOnlyList<SKRectI> PaintFrame(SKCanvas canvas, bool holdsLastPicture);
