using System.Collections.Concurrent;
using System.Diagnostics;
using Norvi.Engine;
using SkiaSharp;

namespace Norvi.Tests.Media;

/// <summary>
/// Videos whose pictures show their number, as twelve bars for its bits. Their sound is a tone of 441 Hz in the even seconds and
/// silence in the odd ones. Each is made once and serves all tests.
/// </summary>
public static class NumberedVideo
{
    private const int Bits = 12;

    private static readonly ConcurrentDictionary<string, Lazy<string>> Made = new();

    private static readonly Lazy<string> Folder = new(() =>
    {
        var folder = Directory.CreateTempSubdirectory("norvi-videos-");
        AppDomain.CurrentDomain.ProcessExit += (_, _) => folder.Delete(recursive: true);
        return folder.FullName;
    });

    /// <summary>The path of such a video. It has a key frame every two seconds.</summary>
    /// <param name="rate">Pictures a second, as a number or a fraction.</param>
    /// <param name="keep">Which pictures stay, as a condition on their number n; the others leave gaps in time. Not every ffmpeg leaves them in an "mp4".</param>
    public static string File(int seconds = 6, string rate = "30", bool hasSound = true, string format = "mp4", string keep = "1")
    {
        var name = $"{seconds}-{Convert.ToHexString(System.Text.Encoding.UTF8.GetBytes($"{rate} {keep}"))}-{hasSound}.{format}";
        return Made.GetOrAdd(name, _ => new Lazy<string>(() =>
        {
            var file = Path.Combine(Folder.Value, name);
            var bars = $"nullsrc=s={Bits}x2:r={rate}:d={seconds},format=gray,geq=lum='255*mod(floor(N/pow(2,X)),2)',select='{keep}',scale=192:108:flags=neighbor,setsar=1";
            string[] sound = hasSound ? ["-f", "lavfi", "-i", $"aevalsrc='0.5*sin(2*PI*441*t)*lt(mod(t,2),1)':d={seconds}:s=48000"] : [];
            string[] codec = format == "webm" ? ["-c:v", "libvpx", "-deadline", "realtime"] : ["-c:v", "libx264", "-preset", "veryfast", "-movflags", "+faststart"];
            Make(["-f", "lavfi", "-i", bars, .. sound, .. codec, "-g", "60", "-sc_threshold", "0", "-pix_fmt", "yuv420p", file]);
            return file;
        })).Value;
    }

    /// <summary>The number that the picture shows; -1 when it is empty.</summary>
    public static int Shown(Image picture)
    {
        if (picture.Sprite?.Picture is not { } pixels) return -1;
        using var bitmap = SKBitmap.FromImage(pixels);
        return Number(bitmap, SKRect.Create(bitmap.Width, bitmap.Height));
    }

    /// <summary>The number in a part of a larger picture.</summary>
    public static int Number(SKBitmap bitmap, SKRect place) => Enumerable.Range(0, Bits)
        .Sum(bit => bitmap.GetPixel((int)(place.Left + (bit + 0.5f) * place.Width / Bits), (int)place.MidY).Green > 127 ? 1 << bit : 0);

    /// <summary>Has ffmpeg make a file.</summary>
    public static void Make(string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo("ffmpeg", ["-nostdin", "-v", "error", .. arguments]) { RedirectStandardError = true })!;
        var complaints = process.StandardError.ReadToEnd();
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException(complaints);
    }
}
