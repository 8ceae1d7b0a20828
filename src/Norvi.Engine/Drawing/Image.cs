using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

public enum ImageKind
{
    /// <summary>The picture, stretched over the object.</summary>
    Simple,

    /// <summary>The sprite's border keeps its size, its middle stretches.</summary>
    Sliced,

    /// <summary>The picture at its own size, repeated from the upper left corner on.</summary>
    Tiled,

    /// <summary>Only the share <see cref="Image.FillAmount"/> of the picture shows.</summary>
    Filled,
}

public enum FillMethod
{
    Horizontal,
    Vertical,

    /// <summary>Like a clock's hand, around the middle.</summary>
    Radial,
}

/// <summary>The side at which a filled picture begins.</summary>
public enum FillOrigin
{
    Left,
    Bottom,
    Right,
    Top,
}

/// <summary>Shows a sprite. Without one, or when it could not be loaded, its place stays empty.</summary>
public sealed class Image : Graphic, ILayoutElement
{
    private const long MostKeptPixels = 4_000_000;

    private Sprite? sprite;
    private ImageKind kind;
    private FillMethod fillMethod;
    private FillOrigin fillOrigin;
    private float fillAmount = 1;
    private bool fillClockwise = true;
    private bool preserveAspect;
    private float pixelsPerUnit = 1;
    private Corners corners;
    private SKShader? tiles;
    private SKImage? tilesOf;
    private SKSizeI drawnSize;
    private SKColor drawnTint;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value) return;
            sprite = value;
            DropTiles();
            Relayout();
        }
    }

    public ImageKind Kind
    {
        get => kind;
        set
        {
            if (kind == value) return;
            kind = value;
            Relayout();
        }
    }

    public FillMethod FillMethod { get => fillMethod; set => Set(ref fillMethod, value); }

    public FillOrigin FillOrigin { get => fillOrigin; set => Set(ref fillOrigin, value); }

    /// <summary>From 0, nothing, to 1, all of it.</summary>
    public float FillAmount { get => fillAmount; set => Set(ref fillAmount, Math.Clamp(value, 0, 1)); }

    public bool FillClockwise { get => fillClockwise; set => Set(ref fillClockwise, value); }

    /// <summary>Keeps the picture's proportions: it fits into the object, in its middle.</summary>
    public bool PreserveAspect { get => preserveAspect; set => Set(ref preserveAspect, value); }

    /// <summary>Cuts the object's corners off the picture; <see cref="Corners.Round"/> shows a round one.</summary>
    public Corners Corners { get => corners; set => Set(ref corners, value); }

    /// <summary>Pixels of the picture that make one unit: the size of borders and tiles, and the size that the layout is asked for.</summary>
    public float PixelsPerUnit
    {
        get => pixelsPerUnit;
        set
        {
            if (pixelsPerUnit == value) return;
            pixelsPerUnit = value;
            DropTiles();
            Relayout();
        }
    }

    public int LayoutPriority => 0;

    internal override bool Shows => base.Shows && sprite is { IsDisposed: false };

    public LayoutLengths Measure(int axis)
    {
        if (sprite is null) return new LayoutLengths(0, 0, -1);
        var border = sprite.Border;
        var whole = kind is ImageKind.Simple or ImageKind.Filled;
        var pixels = axis == 0 ? (whole ? sprite.Size.X : border.Horizontal) : whole ? sprite.Size.Y : border.Vertical;
        return new LayoutLengths(0, pixels / pixelsPerUnit, -1);
    }

    public override void Paint(SKCanvas canvas, Vector2 size, Color paintColor)
    {
        if (sprite?.Picture is not { } picture || size.X <= 0 || size.Y <= 0) return;
        var place = kind is ImageKind.Sliced or ImageKind.Tiled ? SKRect.Create(size.X, size.Y) : Place(size);
        if (!corners.AreSquare)
            canvas.ClipRoundRect(Brushes.Shape(place, corners.In(new Vector2(place.Width, place.Height))), SKClipOperation.Intersect, antialias: true);
        switch (kind)
        {
            case ImageKind.Sliced:
                PaintSliced(canvas, picture, size, Brushes.Picture(paintColor));
                break;
            case ImageKind.Tiled:
                PaintTiled(canvas, picture, size, paintColor);
                break;
            default:
                if (kind == ImageKind.Simple || ClipToFill(canvas, place)) PaintWhole(canvas, picture, place, paintColor);
                break;
        }
    }

    protected override void OnDestroy() => DropTiles();

    /// <summary>Shows a sprite whose pixels may have changed since it was last drawn.</summary>
    internal void ShowAnew(Sprite moving)
    {
        Sprite = moving;
        Repaint();
    }

    private void PaintWhole(SKCanvas canvas, SKImage picture, SKRect place, Color paintColor)
    {
        if (sprite!.IsMoving)
        {
            canvas.DrawImage(picture, place, new SKSamplingOptions(SKFilterMode.Linear), Brushes.Picture(paintColor));
        }
        else if (PixelGrid.Of(canvas) is { } grid && grid.Around(place) is var pixels && IsSteady(pixels.Size, paintColor))
        {
            canvas.ResetMatrix();
            canvas.DrawImage(PixelPictures.Scaled(picture, pixels.Width, pixels.Height, drawnTint), pixels.Left, pixels.Top, Brushes.AsIs, Brushes.Fill(paintColor));
        }
        else
        {
            canvas.DrawImage(picture, place, Brushes.Quick, Brushes.Picture(paintColor));
        }
    }

    /// <summary>Whether it pays to keep the picture at this size: not while an animation changes it from frame to frame.</summary>
    private bool IsSteady(SKSizeI pixels, Color paintColor)
    {
        SKColor tint = paintColor with { A = 1 };
        var isSteady = drawnSize.IsEmpty || (drawnSize == pixels && drawnTint == tint);
        (drawnSize, drawnTint) = (pixels, tint);
        // When it has come to rest it is drawn once more, crisply.
        if (!isSteady) Repaint();
        return isSteady && (long)pixels.Width * pixels.Height <= MostKeptPixels;
    }

    private void PaintTiled(SKCanvas canvas, SKImage picture, Vector2 size, Color paintColor)
    {
        var area = SKRect.Create(size.X, size.Y);
        var tile = SKRect.Create(sprite!.Size.X / pixelsPerUnit, sprite.Size.Y / pixelsPerUnit);
        if (PixelGrid.Of(canvas) is { } grid)
        {
            // Tiles of whole pixels: nothing to compute, and no hairlines between them.
            var pixels = grid.Around(area);
            var tilePixels = grid.Around(tile);
            Tile(PixelPictures.Scaled(picture, tilePixels.Width, tilePixels.Height, paintColor with { A = 1 }), Brushes.AsIs, 1);
            canvas.ResetMatrix();
            canvas.Translate(pixels.Left, pixels.Top);
            area = SKRect.Create(pixels.Width, pixels.Height);
            paintColor = Color.White.WithAlpha(paintColor.A);
        }
        else
        {
            Tile(picture, Brushes.Quick, 1 / pixelsPerUnit);
        }
        var paint = Brushes.Picture(paintColor);
        paint.Shader = tiles;
        canvas.DrawRect(area, paint);
        paint.Shader = null;
    }

    private void Tile(SKImage picture, SKSamplingOptions sampling, float scale)
    {
        if (tiles is not null && tilesOf == picture) return;
        tiles?.Dispose();
        tilesOf = picture;
        tiles = picture.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, sampling, SKMatrix.CreateScale(scale, scale));
    }

    private void PaintSliced(SKCanvas canvas, SKImage picture, Vector2 size, SKPaint paint)
    {
        var border = sprite!.Border;
        var middle = new SKRectI((int)border.Left, (int)border.Top, picture.Width - (int)border.Right, picture.Height - (int)border.Bottom);
        canvas.Scale(1 / pixelsPerUnit);
        canvas.DrawImageNinePatch(picture, middle, SKRect.Create(size.X * pixelsPerUnit, size.Y * pixelsPerUnit), SKFilterMode.Linear, paint);
    }

    /// <summary>Leaves the share that shows; false when that is nothing.</summary>
    private bool ClipToFill(SKCanvas canvas, SKRect place)
    {
        if (fillAmount is <= 0 or >= 1) return fillAmount > 0;
        if (fillMethod == FillMethod.Radial)
        {
            using var wedge = Wedge(place);
            canvas.ClipPath(wedge, SKClipOperation.Intersect, antialias: true);
        }
        else
        {
            canvas.ClipRect(Part(place), SKClipOperation.Intersect, antialias: true);
        }
        return true;
    }

    private SKRect Part(SKRect place)
    {
        if (fillMethod == FillMethod.Horizontal)
        {
            var width = place.Width * fillAmount;
            return SKRect.Create(fillOrigin == FillOrigin.Right ? place.Right - width : place.Left, place.Top, width, place.Height);
        }
        var height = place.Height * fillAmount;
        return SKRect.Create(place.Left, fillOrigin == FillOrigin.Top ? place.Top : place.Bottom - height, place.Width, height);
    }

    private SKPath Wedge(SKRect place)
    {
        // Degrees run clockwise from the right here.
        var from = fillOrigin switch { FillOrigin.Right => 0, FillOrigin.Bottom => 90, FillOrigin.Left => 180, _ => 270 };
        var reach = place.Width + place.Height;
        var circle = new SKRect(place.MidX - reach, place.MidY - reach, place.MidX + reach, place.MidY + reach);
        using var path = new SKPathBuilder();
        path.MoveTo(place.MidX, place.MidY);
        path.ArcTo(circle, from, fillAmount * (fillClockwise ? 360 : -360), forceMoveTo: false);
        path.Close();
        return path.Detach();
    }

    private SKRect Place(Vector2 size)
    {
        if (!preserveAspect) return SKRect.Create(size.X, size.Y);
        var fitted = sprite!.Size * Math.Min(size.X / sprite.Size.X, size.Y / sprite.Size.Y);
        return SKRect.Create((size.X - fitted.X) / 2, (size.Y - fitted.Y) / 2, fitted.X, fitted.Y);
    }

    private void DropTiles()
    {
        tiles?.Dispose();
        tiles = null;
        tilesOf = null;
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }
}
