using System.Globalization;
using System.Numerics;

namespace Norvi.Engine;

/// <summary>What there is to know of a video file before it plays, above all the time of each picture.</summary>
internal sealed class VideoFacts
{
    /// <summary>Has ffmpeg list the file's packets without decoding them. A file that is cut off fails here, not in mid-play.</summary>
    public static readonly string[] Listing = ["-xerror", "-map", "0:v:0", "-map", "0:a:0?", "-c", "copy", "-f", "framecrc"];

    private const int LongestSide = 8_192;

    /// <summary>Times come in single precision: one that means the start of a picture may miss it by these seconds.</summary>
    private const double Slack = 0.000_3;

    private readonly double[] starts;
    private readonly double[] seekTimes;

    private VideoFacts(double[] starts, double[] seekTimes, double length, Vector2 size, bool hasSound)
    {
        this.starts = starts;
        this.seekTimes = seekTimes;
        Length = length;
        Size = size;
        HasSound = hasSound;
    }

    /// <summary>Seconds until the last picture is over.</summary>
    public double Length { get; }

    /// <summary>In square pixels.</summary>
    public Vector2 Size { get; }

    public bool HasSound { get; }

    public int FrameCount => starts.Length;

    public double StartOf(int frame) => starts[frame];

    /// <summary>
    /// The time to seek for this picture. That is its start, unless it is stored after a key frame and shown before it: a seek would
    /// land on that key frame, from which it can't be decoded.
    /// </summary>
    public double SeekTimeOf(int frame) => seekTimes[frame];

    /// <summary>The picture that is on screen at this time.</summary>
    public int FrameAt(double time) => Math.Max(0, CountBefore(time + Slack) - 1);

    /// <summary>The first picture that does not begin before this time, or the last one.</summary>
    public int FrameFrom(double time) => Math.Min(CountBefore(time - Slack), starts.Length - 1);

    /// <summary>
    /// Reads the list: headers such as "#tb 0: 1/15360", then "stream, decoding time, time, duration, …" for each packet. Null when
    /// it names no picture.
    /// </summary>
    public static VideoFacts? Read(Stream listing)
    {
        var headers = new Dictionary<string, string>();
        var packets = new List<(double Time, double Duration, double SeekTime)>();
        var (keyTime, keyTimeBefore) = (0.0, 0.0);
        using var reader = new StreamReader(listing, leaveOpen: true);
        while (reader.ReadLine() is { } line)
        {
            if (line.StartsWith('#') && line.Split(':', 2) is [var name, var value]) headers[name] = value;
            if (line.Split(',') is not ["0", _, var shownAt, var duration, .. var rest]) continue;
            var time = Number(shownAt);
            if (IsKeyFrame(rest)) (keyTimeBefore, keyTime) = (keyTime, Math.Max(0, time));
            packets.Add((time, Number(duration), time < keyTime ? keyTimeBefore : time));
        }
        // What lies before the start is only there for others to be decoded from.
        packets.RemoveAll(packet => packet.Time < 0);
        if (packets.Count == 0) return null;
        packets.Sort();

        var (width, height) = Pair("#dimensions 0", 'x');
        if (Pair("#sar 0", '/') is ( > 0 and var across, > 0 and var down)) width = Math.Round(width * across / down);
        if (width is < 1 or > LongestSide || height is < 1 or > LongestSide)
            throw new InvalidDataException($"its pictures have {width} x {height} pixels");

        var (seconds, ticks) = Pair("#tb 0", '/');
        var starts = packets.Select(packet => packet.Time * seconds / ticks).ToArray();
        var seekTimes = packets.Select(packet => packet.SeekTime * seconds / ticks).ToArray();
        var last = packets[^1].Duration > 0 ? packets[^1].Duration * seconds / ticks : starts[^1] / Math.Max(1, starts.Length - 1);
        return new VideoFacts(starts, seekTimes, starts[^1] + last, new Vector2((float)width, (float)height), headers.ContainsKey("#tb 1"));

        (double, double) Pair(string header, char between) =>
            headers.GetValueOrDefault(header)?.Split(between) is [var first, var second] ? (Number(first), Number(second)) : (0, 0);
    }

    /// <summary>The list names a packet's flags unless it is a plain key frame. Their lowest bit says that it is one.</summary>
    private static bool IsKeyFrame(string[] fields) =>
        Array.Find(fields, field => field.StartsWith(" F=0x", StringComparison.Ordinal)) is not { } flags || (Convert.ToInt32(flags[5..], 16) & 1) == 1;

    private static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    private int CountBefore(double time) => Array.BinarySearch(starts, time) is var found && found < 0 ? ~found : found;
}
