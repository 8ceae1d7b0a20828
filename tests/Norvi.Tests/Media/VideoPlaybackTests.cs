/*
 * Checks which pictures and sounds of a video reach the screen and the speaker, and when. The test
 * videos carry a number in each picture, and VideoRun notes a number whenever the one on screen
 * changes, so Seen is the history of the screen. Tests queue sections, let frames pass and compare
 * that history. Counts of started decoder processes show whether work was repeated, and a
 * recording shows what was heard.
 */
using Norvi.Engine;
using Norvi.Tests.Hosting;
using SkiaSharp;

namespace Norvi.Tests.Media;

[Collection(ApplicationTests.Name)]
public sealed class VideoPlaybackTests
{
    private static Decoders Processes => Decoders.OfThisRun;

    /// <summary>
    /// A time stands for the first picture that is not earlier: 1.91 seconds at 30 a second is
    /// 57.3, so the section begins with 58, and 2.21 is 66.3, so it ends with 67. Times outside the
    /// video are held to its first or last picture.
    /// </summary>
    [Theory]
    [InlineData("30", true, "mp4", 0.1f, 0.7f, 3, 21)]
    [InlineData("30", true, "mp4", 1.91f, 2.21f, 58, 67)]
    [InlineData("30", true, "mp4", 4f, 4.5f, 120, 135)]
    [InlineData("30", true, "mp4", -3f, 0.2f, 0, 6)]
    [InlineData("30", true, "mp4", 5.5f, 99f, 165, 179)]
    [InlineData("30", true, "mp4", float.PositiveInfinity, float.PositiveInfinity, 179, 179)]
    [InlineData("30", true, "mp4", -1f, -1f, 0, 0)]
    [InlineData("25", false, "mp4", 2f, 2f, 50, 50)]
    [InlineData("25", false, "mp4", 5.6f, 6f, 140, 149)]
    [InlineData("30000/1001", true, "webm", 3.02f, 3.52f, 91, 106)]
    public void A_section_shows_each_picture_from_its_first_to_its_last_and_rests_there(
        string rate, bool hasSound, string format, float start, float end, int first, int last)
    {
        using var run = new VideoRun(NumberedVideo.File(rate: rate, hasSound: hasSound, format: format));
        run.Play("a", start, end);
        run.Until(() => run.Answers.Count > 0, withinSeconds: 1);
        // Counted once the answer has come, so that the following second shows whether a resting
        // video starts further processes.
        var started = Processes.Started;
        run.Pass(1);

        Assert.Equal(Enumerable.Range(first, last - first + 1), run.Seen);
        Assert.Equal(["a done"], run.Answers);
        Assert.False(run.Video.Playing);
        Assert.Equal(started, Processes.Started);
        // Two processes are enough for a silent video or a single picture; a third is allowed when
        // there is sound to play.
        Assert.InRange(started, 2, hasSound && last > first ? 3 : 2);
        Assert.Empty(run.Faults);

        // A resting picture must not cause drawing. The snapshot then reads the number from the
        // window itself, not from the image component.
        var drawn = run.Host.DrawnFrames;
        run.Pass(1);
        Assert.Equal(drawn, run.Host.DrawnFrames);
        using var window = run.Host.Snapshot();
        using var pixels = SKBitmap.FromImage(window);
        Assert.Equal(last, NumberedVideo.Number(pixels, SKRect.Create(pixels.Width, pixels.Height)));
    }

    [Fact]
    public void Pictures_that_come_at_no_steady_rate_are_found_by_their_times()
    {
        // The filter keeps pictures 0 to 29 and after them those divisible by ten. 2.1 seconds
        // would be picture 63, so 70 is the first one kept, and 3.1 leads to 100.
        using var run = new VideoRun(NumberedVideo.File(format: "webm", keep: "lt(n,30)+not(mod(n,10))"));
        run.Play("a", 2.1f, 3.1f);
        run.Pass(2);
        Assert.Equal([70, 80, 90, 100], run.Seen);
    }

    [Fact]
    public void A_picture_that_is_stored_after_the_next_key_frame_is_found_too()
    {
        var source = NumberedVideo.File(seconds: 3, hasSound: false);
        var file = Path.ChangeExtension(source, "open-groups.mp4");
        // Open groups let pictures be stored after a key frame that is shown later than they are.
        // The start at 1.95 seconds asks for picture 59, just before the thirty-picture mark at
        // 60.
        NumberedVideo.Make(["-i", source, "-c:v", "libx264", "-x264-params", "open-gop=1:bframes=3:b-adapt=0:keyint=30:scenecut=0", file]);
        using var run = new VideoRun(file);
        run.Play("a", 1.95f, 3);
        run.Pass(1.5);

        Assert.Equal(Enumerable.Range(59, 31), run.Seen);
        Assert.Equal(["a done"], run.Answers);
    }

    [Fact]
    public void Between_sections_nothing_else_is_seen_and_the_picture_on_screen_is_not_decoded_again()
    {
        using var run = new VideoRun(NumberedVideo.File(hasSound: false));
        run.Play("still", 3, 3);
        run.Pass(0.2);
        var started = Processes.Started;
        // The second section begins at the picture already shown, and the third lies a little
        // ahead, so neither needs a new process. Pictures 94 to 113 are passed over without being
        // seen.
        run.Play("the same", 3, 3.1f, then: () => run.Play("a little later", 3.8f, 3.8f));
        run.Pass(1);
        Assert.Equal(started, Processes.Started);

        run.Play("earlier", 1, 1.1f);
        run.Pass(1);
        // 90 stands here once although two sections begin with it, because an unchanged number is
        // not noted again.
        Assert.Equal([90, 91, 92, 93, 114, 30, 31, 32, 33], run.Seen);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public void A_section_plays_from_the_picture_on_screen_although_another_one_was_being_looked_for(float elsewhere)
    {
        using var run = new VideoRun(NumberedVideo.File(hasSound: false));
        run.Play("still", 3, 3);
        run.Pass(0.2);
        // No frame passes before "a" replaces this section. Its target lies behind the shown
        // picture in one case and ahead in the other, and neither 30 nor 150 may be seen.
        run.Play("given up", elsewhere, elsewhere);
        run.Play("a", 3, 3.2f);
        run.Pass(1);
        Assert.Equal(Enumerable.Range(90, 7), run.Seen);
    }

    [Theory]
    [InlineData(0.4)]
    [InlineData(1.4)]
    public void A_frame_that_lasts_long_shows_nothing_beyond_the_end(double stall)
    {
        using var run = new VideoRun(NumberedVideo.File());
        run.Play("a", 1, 1.3f);
        run.Until(() => run.Seen.Contains(32) && !Clock.IsBusy);
        // Both stalls lead from about 1.07 seconds past the end at 1.3. The screen must go
        // straight to 39, the last picture of the section, without 33 to 38.
        run.NextFrame(stall);
        run.Pass(0.5);
        Assert.Equal([30, 31, 32, 39], run.Seen);
    }

    [Theory]
    [InlineData(false, 0.3f)]
    [InlineData(true, 0)]
    public void The_sound_begins_at_the_sought_time_and_ends_with_the_section(bool mute, float least)
    {
        using var run = new VideoRun(NumberedVideo.File());
        run.Play("a", 1.5f, 2.6f, mute: mute);
        run.Until(() => run.Video.Playing);
        // Recording begins when the section starts to play, so a moment t in it is 1.5 + t in the
        // video. The tone is expected from 2.0, which is 0.5 here, up to the end at 2.6, which is
        // 1.1.
        using var heard = Sound.Record();
        run.Pass(2);

        Assert.Equal(0, Tone.Peak(heard.Samples, 0, 0.47), 0.02);
        // When muted, least is 0 and the range shrinks to exact silence.
        Assert.InRange(Tone.Peak(heard.Samples, 0.52, 0.54), least, 2 * least);
        Assert.InRange(Tone.Peak(heard.Samples, 1.07, 1.09), least, 2 * least);
        Assert.Equal(0, Tone.Peak(heard.Samples, 1.15, 2));
        Assert.Equal(["a done"], run.Answers);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_section_that_is_paused_or_hidden_goes_on_where_it_was(bool pauses)
    {
        using var run = new VideoRun(NumberedVideo.File());
        run.Play("a", 1, 2);
        run.Until(() => run.Seen.Contains(40));
        if (pauses) run.Video.QueuePause();
        else run.Video.Object.ActiveSelf = false;
        // Eight seconds are far more than the rest of the section needs, so it would be over if
        // time still counted.
        run.Pass(8);
        Assert.Equal((40, 0), (run.Seen[^1], run.Answers.Count));

        if (pauses) run.Video.QueuePlay();
        else run.Video.Object.ActiveSelf = true;
        run.Pass(0.8);
        // 30 to 60 without a gap or a repeat: the section went on with 41 and did not begin again.
        Assert.Equal(Enumerable.Range(30, 31), run.Seen);
        Assert.Equal(["a done"], run.Answers);
    }

    [Fact]
    public void After_a_stop_the_video_plays_from_its_start_to_its_end()
    {
        using var run = new VideoRun(NumberedVideo.File(seconds: 1));
        run.Play("a", 0.5f, 0.5f);
        run.Pass(0.1);
        run.Video.QueueStop();
        run.Video.QueuePlay();
        run.Pass(1.5);
        // Picture 15 is from the still; after the stop, playing without a section covers all 30
        // pictures.
        Assert.Equal([15, .. Enumerable.Range(0, 30)], run.Seen);
        // The time rests at the duration of 1, not at 29/30, where the last picture begins.
        Assert.Equal((false, 1, 1), (run.Video.Playing, run.Video.CurrentTime, run.Video.Duration));
    }

    [Fact]
    public void Pictures_are_decoded_as_large_as_they_are_shown_and_no_larger_than_the_file_has_them()
    {
        using var run = new VideoRun(NumberedVideo.File());
        run.Host.Resize(96, 54);
        run.Play("a", 1, 1);
        run.Pass(0.1);
        Assert.Equal(96, run.Picture.Sprite!.Picture!.Width);

        // The section is over, yet a larger window brings a larger picture. Its width stops at
        // 192, that of the file, and no other number is seen meanwhile.
        run.Host.Resize(960, 540);
        run.Pass(0.1);
        Assert.Equal(192, run.Picture.Sprite!.Picture!.Width);
        Assert.Equal([30], run.Seen);
    }
}
