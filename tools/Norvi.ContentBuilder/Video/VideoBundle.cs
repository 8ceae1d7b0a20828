/*
 * Builds two mp4 files per topic and language, one for each video kind. For each, the planner
 * fixes who says what and when, the recordings are mixed into one sound file, and ffmpeg joins it
 * with raw pictures drawn while it runs. Sound and pictures both take their times from the same
 * plan, which keeps them in step.
 */
using Norvi.ContentBuilder.Pack;
using Norvi.ContentBuilder.Pictures;
using Norvi.ContentBuilder.Sound;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Video;

/// <summary>The videos of a topic in one language: one with single phrases, one with dialogues.</summary>
public sealed class VideoBundle(
    Topic topic, SourceTables tables, Language language, VideoPlanner planner, Speech speech, IconPackages icons)
    : BundlePiece(topic, tables.TitleOf(topic), language.Number, "mp4")
{
    private const string Recipe = "2";
    /// <summary>
    /// The plan's times are multiples of 100 ms, which must stay whole frames: 30 gives 3, but 25
    /// would give 2.5.
    /// </summary>
    private const int FramesPerSecond = 30;

    /// <summary>
    /// Speakers and pictures name the icons that the stage draws; the planner adds the phrase keys
    /// and what the speech depends on.
    /// </summary>
    public override IEnumerable<string> Inputs =>
    [
        Recipe, .. Topic.Speakers, .. tables.Phrases[Topic].Select(phrase => phrase.Picture), .. planner.Inputs(Topic, language),
    ];

    public override IEnumerable<string> Unrecorded => speech.Unrecorded(planner.Clips(Topic, language));

    protected override async Task<Dictionary<string, byte[]>> Entries()
    {
        var entries = new Dictionary<string, byte[]>();
        foreach (var kind in Enum.GetValues<VideoKind>())
            entries[$"{language.Number:D3}/video/{Topic.Code}_{kind.ToString().ToLowerInvariant()}.mp4"] = await Film(kind);
        return entries;
    }

    /// <summary>
    /// The sound goes through a temporary file because standard input already carries the pictures.
    /// </summary>
    private async Task<byte[]> Film(VideoKind kind)
    {
        var plan = await planner.Plan(Topic, language, kind);
        var sound = Path.GetTempFileName();
        var film = Path.ChangeExtension(sound, ".mp4");
        try
        {
            await File.WriteAllBytesAsync(sound, Sound(plan));
            await Tool.Run("ffmpeg", Arguments(plan, sound, film), stream => WritePictures(stream, plan, kind));
            return await File.ReadAllBytesAsync(film);
        }
        finally
        {
            File.Delete(sound);
            File.Delete(film);
        }
    }

    private static byte[] Sound(VideoPlan plan)
    {
        // Starts as silence, so gaps between lines need no filling. Each recording fits, as its
        // line ends after it and before the next starts.
        var samples = new short[Recording.SamplesOf(plan.Length / 1000.0)];
        foreach (var line in plan.Scenes.SelectMany(scene => scene.Lines))
            line.Recording.Samples.CopyTo(samples, Recording.SamplesOf(line.Start / 1000.0));
        return new Recording(samples).Bytes;
    }

    private static string[] Arguments(VideoPlan plan, string sound, string film)
    {
        // Games jump to these times, which is quick and exact only where a whole picture is stored.
        var jumps = plan.Scenes.SelectMany(scene => scene.Lines.Select(line => line.Start).Prepend(scene.Start));
        // Options before an input describe that input. Raw pictures carry no header, so size,
        // pixel format and rate must match what WritePictures sends.
        return
        [
            "-v", "error", "-y",
            "-f", "rawvideo", "-pix_fmt", "rgba", "-s", $"{VideoStage.Width}x{VideoStage.Height}", "-r", $"{FramesPerSecond}",
            "-i", "pipe:0",
            .. Recording.Format, "-i", sound,
            "-c:v", "libx264", "-preset", "veryslow", "-tune", "animation", "-crf", "27", "-g", "900", "-threads", "1",
            // A decoder keeps every picture that later ones may refer to: the preset's 16 cost it 6 MB, and the file is no smaller.
            "-refs", "2", "-pix_fmt", "yuv420p",
            "-force_key_frames", string.Join(',', jumps.Select(time => FormattableString.Invariant($"{time / 1000.0:F3}"))),
            "-c:a", "aac", "-b:a", "40k", "-movflags", "+faststart", "-map_metadata", "-1", "-fflags", "+bitexact", film,
        ];
    }

    private async Task WritePictures(Stream stream, VideoPlan plan, VideoKind kind)
    {
        using var stage = new VideoStage(icons, Topic, kind);
        (Line, bool, int) last = default;
        byte[] picture = [];
        for (var frame = 0; frame < plan.Length * FramesPerSecond / 1000; frame++)
        {
            var time = frame * 1000 / FramesPerSecond;
            var scene = plan.Scenes.Last(scene => scene.Start <= time);
            // Before the first line of a scene starts, its picture already shows, without a
            // balloon. Between lines the earlier one stays.
            var line = scene.Lines.LastOrDefault(line => line.Start <= time) ?? scene.Lines[0];
            var speaks = time >= line.Start && time < line.End;
            // The balloon stays for the whole line, also through the silence at its end.
            var lift = speaks && time < line.Start + (line.Recording.Seconds * 1000) ? Lift(time - line.Start) : 0;
            // Draws only when something visible changes; the default state has no line, so the
            // first frame is drawn too.
            if ((line, speaks, lift) != last)
                picture = line.Phrase.Row.Do(() => stage.Draw(line, speaks, lift));
            last = (line, speaks, lift);
            // Unchanged pictures are written again, since a raw stream tells time only by counting
            // frames: a plan of 3100 ms needs 93.
            await stream.WriteAsync(picture);
        }
    }

    /// <summary>Two small nods a second.</summary>
    private static int Lift(int milliseconds) => (int)Math.Round(4 * Math.Abs(Math.Sin(milliseconds * Math.PI / 500)));
}
