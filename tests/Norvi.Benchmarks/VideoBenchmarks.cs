/*
 * Measures the video player in real time: how long a seek takes, and how well a minute of playback
 * and a pause go. Both benchmarks make their file in a temporary folder and play it on a
 * VideoStage, which owns the frame loop and the player. Their waiting goes through
 * VideoStage.Until, which runs paced frames until a condition holds, because the player is watched
 * from frame to frame. The playback runs once, and its instances each pick one figure from the
 * shared result.
 */
using System.IO.Compression;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.Tests.Media;
using static SDL.SDL3;

namespace Norvi.Benchmarks;

/// <summary>From the wish for a picture until it is drawn, at the place in the file where that takes longest.</summary>
internal sealed class VideoSeekBenchmark(string name, double limit, Func<string, string> makeVideo) : Benchmark(name, limit, "ms")
{
    public static readonly VideoSeekBenchmark Starter = new("video-seek", 250, VideoStage.StarterVideo);

    /// <summary>Busy pictures of 720 lines, with a key frame every ten seconds.</summary>
    public static readonly VideoSeekBenchmark Large = new("video-seek-720", 400, file =>
    {
        // At 30 pictures a second, 300 between key frames makes ten seconds. The threshold of 0
        // keeps the encoder from adding key frames at cuts.
        NumberedVideo.Make(
            ["-f", "lavfi", "-i", "testsrc2=s=1280x720:r=30:d=30", "-f", "lavfi", "-i", "sine=d=30", "-preset", "veryfast", "-g", "300", "-sc_threshold", "0", file]);
        return file;
    });

    public override double Measure()
    {
        using var folder = new TemporaryFolder();
        using var stage = new VideoStage(makeVideo(folder["film.mp4"]));
        var times = new List<(double Place, double Took)>();
        for (var round = 0; round < 5; round++)
        {
            // In the video with key frames at 0, 10 and 20 seconds, 29.9, 19.9 and 9.9 lie just
            // before the next one: to reach 29.9, about 297 pictures after second 20 have to be
            // decoded.
            foreach (var place in (double[])[29.9, 19.9, 15, 9.9, 2])
            {
                var begun = Clock.Now;
                var seek = stage.Player.Seek(place);
                stage.Until(() => seek.IsCompleted);
                times.Add((place, 1000 * (Clock.Now - begun)));
            }
        }
        // The median of the five rounds is taken for each place, then the slowest place counts.
        // One slow round thus doesn't decide the figure.
        return times.GroupBy(time => time.Place, time => time.Took).Max(took => took.Order().ElementAt(2));
    }
}

/// <summary>A minute of a starter video on a device that takes sound in real time, then a pause. One playback gives all figures.</summary>
internal sealed class VideoPlaybackBenchmark(string name, double limit, string unit, Func<VideoPlaybackBenchmark.Figures, double> figure)
    : Benchmark(name, limit, unit)
{
    public static readonly VideoPlaybackBenchmark Pictures = new("video-pictures", 8, "", played => played.MostPictures);
    public static readonly VideoPlaybackBenchmark Sync = new("video-sync", 40, "ms", played => played.MostApart * 1000);
    public static readonly VideoPlaybackBenchmark Paused = new("video-paused", 0, "", played => played.DrawnInPause);

    /// <summary>
    /// The first Measure starts the playback and the others reuse its figures. An exception is kept
    /// as well, so after a failure all of them fail alike.
    /// </summary>
    private static readonly Lazy<Figures> Played = new(Play);

    public override double Measure() => figure(Played.Value);

    private static Figures Play()
    {
        using var folder = new TemporaryFolder();
        // Two repeats play the source three times over, and the cut at 62 seconds leaves a margin
        // after the 60 that are watched. The rate of 30 has to match the thirtieths in the
        // calculation below.
        NumberedVideo.Make(["-stream_loop", "2", "-i", VideoStage.StarterVideo(folder["film.mp4"]), "-t", "62", "-r", "30", "-preset", "veryfast", folder["minute.mp4"]]);
        using var stage = new VideoStage(folder["minute.mp4"]);
        var player = stage.Player;
        var (pictures, apart) = (0, 0.0);
        player.Play();
        // The condition also takes the samples, once a frame. Picture 30 stands for 1.000 to 1.033
        // s: sound at 1.050 is 0.033 from its middle, less half a picture gives 0.017 s apart.
        // Sound within the picture gives zero or less, which the maximum ignores.
        stage.Until(() =>
        {
            pictures = Math.Max(pictures, player.PicturesHeld);
            // How far the sound is outside the thirtieth of a second that the picture on screen stands for.
            if (player.SoundTime is { } heard && player.Frame >= 0) apart = Math.Max(apart, Math.Abs(heard - (player.Frame + 0.5) / 30) - 0.5 / 30);
            return player.Time >= 60;
        });

        player.Pause();
        // Frames drawn in the first 0.2 seconds after the pause aren't counted; those of the next
        // two seconds are.
        var end = Clock.Now + 0.2;
        stage.Until(() => Clock.Now > end);
        var drawn = stage.Host.DrawnFrames;
        stage.Until(() => Clock.Now > end + 2);
        return new Figures(pictures, apart, stage.Host.DrawnFrames - drawn);
    }

    internal sealed record Figures(int MostPictures, double MostApart, int DrawnInPause);
}

/// <summary>A prepared video of the size that games show, in frames of real time.</summary>
internal sealed class VideoStage : IDisposable
{
    private readonly FrameLoop loop;

    public VideoStage(string file)
    {
        // The hint comes before the sound is warmed up, as SDL reads it when it opens its audio.
        // The dummy driver needs no sound card.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy");
        loop = new FrameLoop(Host);
        Sound.WarmUp();
        Player = new VideoPlayer(file);
        Player.Failed += problem => Console.Error.WriteLine(problem);
        var picture = new SceneObject("picture") { Components = { new Image(), Player } };
        picture.Rect.Place(new(.5f), new(704, 396));
        Scene.Root.Children.Add(picture);
        // After ten seconds the wait ends without an exception. Until reports a player that is
        // still not prepared.
        var end = Clock.Now + 10;
        while (!Player.IsPrepared && Clock.Now < end) RunFrame();
    }

    public OffscreenHost Host { get; } = new();

    public VideoPlayer Player { get; }

    /// <summary>
    /// Single throws unless exactly one bundle and one entry match, so a doubtful choice never gets
    /// measured.
    /// </summary>
    public static string StarterVideo(string file)
    {
        using var bundle = ZipFile.OpenRead(Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content", "Content"), "vpa-shoppingvideo-003-*").Single());
        bundle.Entries.Single(entry => entry.Name.EndsWith("_phrase.mp4", StringComparison.Ordinal)).ExtractToFile(file);
        return file;
    }

    /// <summary>
    /// Runs at least one frame, even if the condition holds already. It also stops when the player
    /// is no longer prepared, and then throws instead of waiting on.
    /// </summary>
    public void Until(Func<bool> condition)
    {
        do RunFrame();
        while (Player.IsPrepared && !condition());
        if (!Player.IsPrepared) throw new InvalidOperationException("The video does not play.");
    }

    public void Dispose()
    {
        loop.Dispose();
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
    }

    private void RunFrame()
    {
        // Sleeps until a sixtieth of a second after the last frame time. A late frame would give a
        // negative time, which Sleep doesn't take, hence the zero.
        Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, Clock.FrameTime + 1 / 60.0 - Clock.Now)));
        loop.RunFrame();
    }
}
