using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>A decoded picture that an <see cref="Image"/> can show.</summary>
public sealed class Sprite(string name, SKImage picture, Padding border = default) : IDisposable
{
    private static readonly PerRun<Plain> Plains = new();

    private readonly Lock gate = new();
    private SKImage? pixels = picture;

    /// <summary>White all over, for an image that only needs a colour. It is shared: nobody disposes it.</summary>
    public static Sprite White => Plains.Value.White;

    /// <summary>The path or atlas name it was loaded by.</summary>
    public string Name { get; } = name;

    /// <summary>Size in the picture's own pixels.</summary>
    public Vector2 Size { get; private init; } = new(picture.Width, picture.Height);

    /// <summary>The frame, in the picture's own pixels, that keeps its size when the sprite is drawn sliced.</summary>
    public Padding Border { get; } = border;

    /// <summary>The pixels, or null once the sprite was disposed: it shows nothing then.</summary>
    public SKImage? Picture
    {
        get
        {
            LastUsed = Clock.FrameCount;
            return pixels ?? Restore();
        }
    }

    internal bool IsDisposed { get; private set; }

    /// <summary>Decodes the picture anew, for a sprite whose file stays where it is. Such a one may be unloaded.</summary>
    internal Func<SKImage?>? ReadAgain { get; init; }

    /// <summary>The frame in which it was last drawn.</summary>
    internal long LastUsed { get; private set; }

    /// <summary>Memory that its pixels take now.</summary>
    internal long Bytes => pixels?.Info.BytesSize64 ?? 0;

    /// <summary>Whether it shows a video: its pixels change from frame to frame, and no copy of them is worth keeping.</summary>
    internal bool IsMoving { get; private init; }

    /// <summary>A sprite for the pictures of a video. It keeps this size, whatever size they are decoded at.</summary>
    internal static Sprite Moving(string name, SKImage first, Vector2 size) => new(name, first) { Size = size, IsMoving = true };

    /// <summary>Shows the next picture of a video, and releases the last.</summary>
    internal void MoveOn(SKImage next)
    {
        pixels?.Dispose();
        pixels = next;
    }

    /// <summary>Makes a sprite of a PNG or JPEG file's bytes; null, with one log line, when they are damaged or claim too much.</summary>
    public static Sprite? Decode(string name, byte[] file) => PictureDecoder.Decode(name, file) is { } picture ? new Sprite(name, picture) : null;

    /// <summary>Whether <see cref="Decode"/> would make a sprite of it. May run on any thread.</summary>
    public static bool CanDecode(string name, byte[] file)
    {
        using var picture = PictureDecoder.Decode(name, file);
        return picture is not null;
    }

    /// <summary>A copy of another size, whose pixel (x, y) is this picture at (x / width, y / height), sampled bilinearly.</summary>
    public Sprite Resize(int width, int height)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        ObjectDisposedException.ThrowIf(Picture is null, this);
        using var bitmap = new SKBitmap(Picture.Info.WithSize(width, height));
        using var canvas = new SKCanvas(bitmap);
        // The canvas asks for the middle of each pixel, half a pixel further on.
        var placement = SKMatrix.CreateScaleTranslation(width / Size.X, height / Size.Y, 0.5f, 0.5f);
        using var shader = Picture.ToShader(
            SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear), placement);
        using var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.Src };
        canvas.DrawPaint(paint);
        return new Sprite(Name, SKImage.FromBitmap(bitmap));
    }

    public void Dispose()
    {
        IsDisposed = true;
        Unload();
    }

    /// <summary>Brings back pixels that were unloaded. May run on any thread.</summary>
    internal SKImage? Restore()
    {
        lock (gate)
        {
            if (pixels is null && !IsDisposed) pixels = ReadAgain?.Invoke();
            // A file that has gone is not looked for in every frame.
            IsDisposed |= pixels is null;
            return pixels;
        }
    }

    /// <summary>Frees the pixels, and the copies that were made for drawing them.</summary>
    internal void Unload()
    {
        lock (gate)
        {
            if (pixels is null) return;
            PixelPictures.Forget(pixels);
            pixels.Dispose();
            pixels = null;
        }
    }

    private sealed class Plain
    {
        public Sprite White { get; } = new(nameof(White), SKImage.FromPixelCopy(new SKImageInfo(1, 1, SKColorType.Alpha8), (byte[])[255]));
    }
}
