using System.Runtime.InteropServices;
using static System.FormattableString;

namespace Norvi.Engine;

/// <summary>The sound of a video from a time on.</summary>
internal sealed class SoundFeed : IDisposable
{
    private const int BytesPerMoment = 2 * sizeof(float);

    private readonly DecoderProcess process;
    private readonly double start;

    public SoundFeed(string file, double start)
    {
        this.start = start;
        // Gaps in the sound are filled with silence, so that its samples can be counted for the time.
        process = Decoders.OfThisRun.Start(
            file,
            ["-threads", "1", "-filter_threads", "1", "-ss", Invariant($"{start:F6}")],
            ["-map", "0:a:0", "-af", $"aresample={SoundMixer.Frequency}:async=1:first_pts=0", "-ac", "2", "-f", "f32le"],
            Read);
    }

    public SoundStream Stream { get; } = new();

    /// <summary>The time in the video up to which the sound has been played.</summary>
    public double Time => start + Stream.Played;

    /// <summary>All is decoded that there is.</summary>
    public bool IsComplete => Stream.IsClosed || process.HasEnded;

    public bool HasRunOut => IsComplete && Stream.Ahead == 0;

    public void Dispose()
    {
        process.Dispose();
        Stream.Close();
    }

    private void Read(Stream output)
    {
        var part = new byte[1_024 * BytesPerMoment];
        while (output.ReadAtLeast(part, part.Length, throwOnEndOfStream: false) / BytesPerMoment is > 0 and var moments)
        {
            if (!Stream.Write(MemoryMarshal.Cast<byte, float>(part.AsSpan(0, moments * BytesPerMoment)))) break;
        }
        Stream.Close();
    }
}
