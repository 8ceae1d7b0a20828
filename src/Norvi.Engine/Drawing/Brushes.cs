using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Paints that are made once and used for every drawing. For the main thread only: each is set anew by whoever borrows it.</summary>
internal static class Brushes
{
    private static readonly PerRun<BrushState> State = new();

    /// <summary>For pictures that shrink or turn while they move.</summary>
    public static readonly SKSamplingOptions Quick = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    /// <summary>For pictures that lie on the pixels as they are.</summary>
    public static readonly SKSamplingOptions AsIs = new(SKFilterMode.Nearest);

    /// <summary>Keeps what is drawn already only where the next picture is opaque.</summary>
    public static SKPaint Cutter => State.Value.Cutter;

    /// <summary>For plain shapes in this colour.</summary>
    public static SKPaint Fill(Color color)
    {
        var fill = State.Value.Fill;
        fill.ColorF = color;
        return fill;
    }

    /// <summary>For the shadow of a shape, whose edge fades over this many units.</summary>
    public static SKPaint Shadow(Color color, float blur)
    {
        var state = State.Value;
        state.Shadow.ColorF = color;
        state.Shadow.MaskFilter = state.BlurFilter(blur);
        return state.Shadow;
    }

    /// <summary>For lines in this colour.</summary>
    public static SKPaint Stroke(Color color, float width, bool roundEnds)
    {
        var stroke = State.Value.Stroke;
        stroke.ColorF = color;
        stroke.StrokeWidth = width;
        stroke.StrokeCap = roundEnds ? SKStrokeCap.Round : SKStrokeCap.Butt;
        return stroke;
    }

    /// <summary>A rectangle with these corners.</summary>
    public static SKRoundRect Shape(SKRect area, Corners corners) => Set(State.Value.Shape, area, corners);

    /// <summary>A second one, for what lies between two outlines.</summary>
    public static SKRoundRect InnerShape(SKRect area, Corners corners) => Set(State.Value.InnerShape, area, corners);

    /// <summary>For pictures, each pixel multiplied with the colour.</summary>
    public static SKPaint Picture(Color color)
    {
        var state = State.Value;
        state.Picture.ColorF = new SKColorF(1, 1, 1, color.A);
        state.Picture.ColorFilter = color with { A = 1 } == Color.White ? null : state.TintFilter(color with { A = 1 });
        return state.Picture;
    }

    private static SKRoundRect Set(SKRoundRect shape, SKRect area, Corners corners)
    {
        corners.Shape(shape, area);
        return shape;
    }

    private sealed class BrushState : IDisposable
    {
        private const int MostFilters = 256;

        /// <summary>Shadows that grow and shrink leave a blurred copy of each size behind.</summary>
        private const int MostBytesOfCopies = 4 << 20;

        private readonly Dictionary<SKColor, SKColorFilter> filters = [];
        private readonly Dictionary<float, SKMaskFilter> blurs = [];

        public readonly SKPaint Cutter = new() { BlendMode = SKBlendMode.DstIn };
        public readonly SKPaint Fill = new() { IsAntialias = true };
        public readonly SKPaint Shadow = new() { IsAntialias = true };
        public readonly SKPaint Stroke = new() { IsAntialias = true, Style = SKPaintStyle.Stroke };
        public readonly SKPaint Picture = new() { IsAntialias = true };
        public readonly SKRoundRect Shape = new();
        public readonly SKRoundRect InnerShape = new();

        public BrushState() => SKGraphics.SetResourceCacheTotalByteLimit(MostBytesOfCopies);

        public SKColorFilter TintFilter(SKColor color)
        {
            if (filters.TryGetValue(color, out var known)) return known;
            // Colours that change from frame to frame would fill the table for ever.
            if (filters.Count >= MostFilters) DropFilters();
            var made = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
            filters[color] = made;
            return made;
        }

        public SKMaskFilter? BlurFilter(float blur)
        {
            if (blur <= 0) return null;
            if (!blurs.TryGetValue(blur, out var known)) blurs[blur] = known = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2);
            return known;
        }

        public void Dispose()
        {
            DropFilters();
            Shadow.Dispose();
            foreach (var blur in blurs.Values) blur.Dispose();
            Cutter.Dispose();
            Fill.Dispose();
            Stroke.Dispose();
            Picture.Dispose();
            Shape.Dispose();
            InnerShape.Dispose();
        }

        private void DropFilters()
        {
            Picture.ColorFilter = null;
            foreach (var filter in filters.Values) filter.Dispose();
            filters.Clear();
        }
    }
}
