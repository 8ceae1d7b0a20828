using SkiaSharp;
using static System.FormattableString;

namespace Norvi.Engine;

/// <summary>The pictures of a video from one of them on, in order. Its process is never more than a few ahead of who takes them.</summary>
internal sealed class PictureFeed : IDisposable
{
    private const int MostAhead = 4;

    /// <summary>Small pictures are decoded sooner than more threads have started.</summary>
    private const int MostPixelsForOneThread = 640 * 480;

    /// <summary>More would only wait for the pictures that the others are decoding.</summary>
    private const int MostThreads = 6;

    private readonly object gate = new();
    private readonly Queue<SKImage> ahead = new();
    private readonly DecoderProcess process;
    private bool isDisposed;

    public PictureFeed(string file, VideoFacts facts, int first, SKSizeI size)
    {
        Next = first;
        var info = new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);
        var (start, sought) = (facts.StartOf(first), facts.SeekTimeOf(first));
        // Decoding begins at the key frame before the time. The cut lies between two pictures, where no rounding can move it.
        var cut = first == 0 ? start / 2 + 0.000_1 : (start - facts.StartOf(first - 1)) / 2;
        // One picture to each second of the output: so none is doubled or dropped, however the file spaces them.
        var filters = Invariant($"select=gte(t\\,{start - sought - cut:F6}),setpts=N/TB,scale={size.Width}:{size.Height}");
        var threads = facts.Size.X * facts.Size.Y <= MostPixelsForOneThread ? 1 : Math.Min(Environment.ProcessorCount, MostThreads);
        process = Decoders.OfThisRun.Start(
            file,
            ["-threads", $"{threads}", "-filter_threads", "1", "-noautorotate", "-noaccurate_seek", "-ss", Invariant($"{sought:F6}")],
            ["-map", "0:v:0", "-vf", filters, "-r", "1", "-threads", "1", "-pix_fmt", info.ColorType == SKColorType.Bgra8888 ? "bgra" : "rgba", "-f", "rawvideo"],
            output => Read(output, info));
    }

    /// <summary>The number of the picture that is taken next.</summary>
    public int Next { get; private set; }

    /// <summary>Pictures that are decoded and not taken yet.</summary>
    public int Waiting
    {
        get
        {
            lock (gate) return ahead.Count;
        }
    }

    /// <summary>Why no more pictures will come; null while they may.</summary>
    public string? Problem => process.HasEnded && Waiting == 0 ? process.Problem ?? $"picture {Next} can't be decoded" : null;

    /// <summary>Takes what has come, up to this picture, and answers the newest of them. Those before it are too late to be seen.</summary>
    public SKImage? TakeUpTo(int frame)
    {
        SKImage? newest = null;
        lock (gate)
        {
            for (; Next <= frame && ahead.TryDequeue(out var picture); Next++)
            {
                newest?.Dispose();
                newest = picture;
                Monitor.Pulse(gate);
            }
        }
        return newest;
    }

    public void Dispose()
    {
        process.Dispose();
        lock (gate)
        {
            isDisposed = true;
            while (ahead.TryDequeue(out var picture)) picture.Dispose();
            Monitor.Pulse(gate);
        }
    }

    private void Read(Stream output, SKImageInfo info)
    {
        while (true)
        {
            using var pixels = SKData.Create(info.BytesSize);
            if (output.ReadAtLeast(pixels.Span, info.BytesSize, throwOnEndOfStream: false) < info.BytesSize) return;
            lock (gate)
            {
                if (isDisposed) return;
                ahead.Enqueue(SKImage.FromPixels(info, pixels));
                while (ahead.Count >= MostAhead) Monitor.Wait(gate);
            }
        }
    }
}
