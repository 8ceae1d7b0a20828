/*
 * Checks that each section queued on a video gets its answer, whatever happens to the section, the
 * file, the decoder process or the screen. A test builds a VideoRun, queues sections with Play,
 * lets frames pass, and compares the collected Answers, the picture numbers seen and the reported
 * Faults. Where a decoder has to be absent or hang, the test replaces Decoders.OfThisRun.Folders
 * before the section is queued. Files and fake programs live in a temporary folder that Dispose
 * removes.
 */
using System.Runtime.Versioning;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Media;

/// <summary>
/// Classes of one xUnit collection do not run in parallel, which these tests need because the
/// clock, the scene and Decoders.OfThisRun are reached through static members.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class VideoAnswerTests : IDisposable
{
    /// <summary>What happens while section "a" looks for its first picture, and all the answers that follow.</summary>
    private static readonly Dictionary<string, (Action<VideoRun> Happens, string Answers, int LastSeen)> DuringASeek = new()
    {
        ["nothing"] = (_ => { }, "a done", 135),
        ["another section"] = (run => run.Play("b", 1, 1.5f), "a interrupted, b done", 45),
        ["a still"] = (run => run.Play("b", 1, 1), "a interrupted, b done", 30),
        ["a stop"] = (run => run.Video.QueueStop(), "a interrupted", -1),
        ["a pause"] = (run => run.Video.QueuePause(), "", 120),
        ["a pause that ends"] = (run => { run.Video.QueuePause(); run.Video.QueuePlay(); }, "a done", 135),
        ["no file any more"] = (run => { run.Play("b", 1, 2); run.Video.Filename = ""; }, "a interrupted, b interrupted", -1),
        ["a new file"] = (run => { run.Video.Filename = NumberedVideo.File(seconds: 1); run.Play("b", 0, 9); }, "a interrupted, b done", 29),
        ["the same file"] = (run => run.Video.Filename = NumberedVideo.File(), "a done", 135),
        ["the screen is left"] = (run => { run.Play("b", 1, 2); run.Video.Object.Destroy(); }, "a interrupted, b interrupted", -1),
    };

    private readonly TemporaryFolder folder = new();

    /// <summary>
    /// Just the names go to xUnit as test data; the test looks up the action and the expectations
    /// by name.
    /// </summary>
    public static TheoryData<string> Happenings => [.. DuringASeek.Keys];

    public void Dispose() => folder.Dispose();

    [Theory]
    [MemberData(nameof(Happenings))]
    public void Whatever_happens_during_a_seek_each_section_is_answered_once(string happening)
    {
        var (happens, answers, lastSeen) = DuringASeek[happening];
        using var run = new VideoRun(NumberedVideo.File());
        run.UntilReady();
        run.Play("a", 4, 4.5f);
        // One frame lets the search for picture 120 begin, so that what happens next falls into
        // the seek and not before it.
        run.NextFrame();
        happens(run);
        // Seven seconds are more than the longest section here needs, so a section still
        // unanswered afterwards is one that is paused.
        run.Pass(7);

        Assert.Equal(answers, string.Join(", ", run.Answers));
        // The expected number is the end time multiplied by 30 pictures a second: 4.5 gives 135
        // and 1.5 gives 45. A value of -1 means that no numbered picture is shown, as after a
        // stop.
        Assert.Equal(lastSeen, NumberedVideo.Shown(run.Picture));
        Assert.False(run.Video.Playing);
        Assert.Empty(run.Faults);
    }

    [Theory]
    [InlineData("missing", "No such file")]
    [InlineData("empty", "Invalid data")]
    [InlineData("cut off", "")]
    [InlineData("only sound", "")]
    [InlineData("a playlist", "")]
    [InlineData("no program", "ffmpeg is not installed")]
    public void A_video_that_can_not_be_played_fails_with_one_line_and_answers_everybody(string kind, string reason)
    {
        var file = folder["film.mp4"];
        var whole = File.ReadAllBytes(NumberedVideo.File());
        // An intact video lies beside the playlist that names it. If the playlist were followed,
        // the section would play and the test would fail.
        File.WriteAllBytes(folder["other.mp4"], whole);
        if (kind == "only sound") NumberedVideo.Make(["-i", NumberedVideo.File(), "-vn", "-c", "copy", file]);
        else if (kind == "a playlist") File.WriteAllText(file, "ffconcat version 1.0\nfile other.mp4\n");
        else if (kind != "missing") File.WriteAllBytes(file, whole[..(kind switch { "empty" => 0, "cut off" => whole.Length / 2, _ => whole.Length })]);

        using var run = new VideoRun(null);
        // The temporary folder holds no ffmpeg. The run was made without a file so that this can
        // be set before a file is assigned.
        if (kind == "no program") Decoders.OfThisRun.Folders = [folder.Path];
        run.Video.Filename = file;
        run.Play("a", 1, 2);
        run.Play("b", 1, 2);
        run.Pass(0.2);
        Assert.Equal(["a failed", "b failed"], run.Answers);
        Assert.Equal((true, false, -1), (run.Video.Failed, run.Video.Ready, run.Video.Duration));
        // Two sections fail, but Assert.Single demands one report for the file, not one for each
        // section.
        Assert.StartsWith($"Video Error: {file}: ", Assert.Single(run.Faults));
        Assert.Contains(reason, run.Faults[0]);

        // Taking the file away clears the failure.
        run.Video.Filename = null;
        Assert.False(run.Video.Failed);
    }

    [Fact]
    public void A_file_that_goes_while_it_is_open_fails_its_sections_until_it_is_back()
    {
        File.Copy(NumberedVideo.File(), folder["film.mp4"]);
        using var run = new VideoRun(folder["film.mp4"]);
        run.UntilReady();
        // The video is already prepared here, so the loss is noticed by the section that needs the
        // file again.
        File.Delete(folder["film.mp4"]);
        run.Play("a", 1, 2);
        run.Pass(0.2);
        run.Play("b", 1, 2);
        run.Pass(0.2);
        File.Copy(NumberedVideo.File(), folder["film.mp4"]);
        // The file name is not assigned again: being back on disk is enough for the next section.
        // From 1 to 1.1 seconds are pictures 30 to 33.
        run.Play("c", 1, 1.1f);
        run.Pass(0.2);
        Assert.Equal(["a failed", "b failed", "c done"], run.Answers);
        Assert.Equal([30, 31, 32, 33], run.Seen);
        // Sections "a" and "b" both fail for the same missing file, yet it is reported once.
        Assert.Single(run.Faults);
    }

    /// <summary>One frame that lasts long is no time to wait in: the machine stood still, and the decoder with it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_decoder_that_hangs_is_given_up_after_five_seconds_of_frames_and_the_next_section_has_a_new_one(bool afterPreparing)
    {
        // The hanging decoder is a shell script with Unix permissions, which Windows can not run.
        if (OperatingSystem.IsWindows()) return;
        MakeHangingDecoder();
        using var run = new VideoRun(afterPreparing ? NumberedVideo.File() : null);
        // With a prepared video the hanging decoder meets the search for a section; otherwise it
        // meets the preparation of the file itself.
        if (afterPreparing) run.UntilReady();
        var installed = Decoders.OfThisRun.Folders;
        Decoders.OfThisRun.Folders = [folder.Path];
        run.Video.Filename = NumberedVideo.File();
        run.Play("a", 1, 2);
        run.Frames(5);
        // If this frame counted with its full sixty seconds, the limit of five would be passed at
        // once and the check for no answers below would fail.
        Stall(60);
        // 45 frames of 0.1 seconds make about 4.5, still under the limit; the five further ones
        // and the frames after them carry it past 5.
        for (var frame = 0; frame < 45; frame++) Stall(0.1);
        Assert.Empty(run.Answers);

        for (var frame = 0; frame < 5; frame++) Stall(0.1);
        run.Frames(5);
        Assert.Equal(["a failed"], run.Answers);
        Assert.Contains("in time", Assert.Single(run.Faults));
        // The wait is in real time, because the end of a process does not depend on the clock that
        // the test advances.
        Assert.True(SpinWait.SpinUntil(() => Decoders.OfThisRun.Running == 0, TimeSpan.FromSeconds(30)));

        // The given-up decoder must not spoil the video: with the real program back, "b" plays
        // without a new file name.
        Decoders.OfThisRun.Folders = installed;
        run.Play("b", 3, 3.1f);
        run.Pass(0.2);
        Assert.Equal(["a failed", "b done"], run.Answers);
        Assert.Equal([90, 91, 92, 93], run.Seen);

        void Stall(double seconds)
        {
            Clock.Advance(seconds);
            run.NextFrame();
        }
    }

    [Fact]
    public void A_section_that_is_asked_for_while_the_machine_sleeps_waits_no_longer_than_others()
    {
        if (OperatingSystem.IsWindows()) return;
        MakeHangingDecoder();
        using var run = new VideoRun(NumberedVideo.File());
        run.UntilReady();
        Decoders.OfThisRun.Folders = [folder.Path];
        run.Play("a", 1, 2);
        // The hour passes after the request and before the next frame. The 55 frames that follow
        // make 5.5 seconds, which must be enough for the limit of five to run out.
        Clock.Advance(3600);
        for (var frame = 0; frame < 55; frame++)
        {
            run.NextFrame();
            Clock.Advance(0.1);
        }
        Assert.Equal(["a failed"], run.Answers);
    }

    [Fact]
    public void The_program_is_never_taken_from_the_working_folder_and_no_name_is_read_as_an_option()
    {
        // This file has the program's name but can not run. Its folder is listed first by a
        // relative path, so choosing it would leave the section without a picture.
        File.WriteAllText(folder["ffmpeg"], "not a program");
        // A shell or ffmpeg could give a meaning to several parts of this name, such as the colon,
        // the pipe, $(x) and %d. Seeing picture 30 shows that it arrived as a plain file name.
        var file = folder["-y concat:a|b; $(x) %d 'é'.mp4"];
        File.Copy(NumberedVideo.File(), file);
        using var run = new VideoRun(null);
        Decoders.OfThisRun.Folders = [Path.GetRelativePath(Environment.CurrentDirectory, folder.Path), .. Decoders.OfThisRun.Folders];
        run.Video.Filename = file;
        run.Play("a", 1, 1);
        run.Pass(0.2);
        Assert.Equal([30], run.Seen);
    }

    [Theory]
    [InlineData(false, "actor 1.5, done")]
    [InlineData(true, "actor 1.5, actor interrupted, interrupted")]
    public void The_first_actor_ends_once_and_a_stop_tells_both(bool stops, string expected)
    {
        using var run = new VideoRun(NumberedVideo.File());
        var told = new List<string>();
        // The last argument is the moment at which the first actor ends, here 1.5, inside a
        // section from 1 to 2. The second callback belongs to that actor, the first to the whole
        // section.
        run.Video.QueuePlayClip(
            1, 2, false, interrupted => told.Add(interrupted ? "interrupted" : "done"),
            interrupted => told.Add(interrupted ? "actor interrupted" : FormattableString.Invariant($"actor {run.Video.CurrentTime:F1}")), 1.5f);
        run.Pass(0.8);
        // About 1.8 seconds are reached by now, so the actor has already been told of its end. A
        // stop still calls its callback, with true, and then that of the section.
        if (stops) run.Video.QueueStop();
        run.Pass(1);
        Assert.Equal(expected, string.Join(", ", told));
    }

    [Fact]
    public void Callbacks_that_throw_or_change_the_file_are_not_called_again_and_lose_no_other_section()
    {
        using var run = new VideoRun(NumberedVideo.File());
        // The answer is noted before the exception is thrown, so a second call would show up as a
        // second "a done".
        run.Play("a", 1, 1.2f, then: () => throw new InvalidOperationException("a's own fault"));
        run.Pass(1);
        // Queuing "c" interrupts "b", whose callback then changes the file. That interrupts "c"
        // too, while "d", queued for the new file, must survive and may itself take the file away.
        run.Play("b", 2, 4, then: () =>
        {
            run.Video.Filename = NumberedVideo.File(seconds: 1);
            run.Play("d", 0, 0.2f, then: () => run.Video.Filename = null);
        });
        run.Pass(0.5);
        run.Play("c", 1, 2);
        run.Pass(1);

        Assert.Equal(["a done", "b interrupted", "c interrupted", "d done"], run.Answers);
        Assert.Contains("a's own fault", Assert.Single(run.Faults));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void No_process_outlives_its_screen_or_the_application(bool leavesScreen)
    {
        Decoders processes;
        using (var run = new VideoRun(NumberedVideo.File()))
        {
            // Kept in a variable because the count is read again after the run has been disposed.
            processes = Decoders.OfThisRun;
            run.Play("a", 0, 6);
            run.Pass(0.2);
            // The section has pictures and sound, and two processes are at work for it.
            Assert.Equal(2, processes.Running);
            if (leavesScreen)
            {
                run.Video.Object.Destroy();
                run.NextFrame();
                Assert.True(SpinWait.SpinUntil(() => processes.Running == 0, TimeSpan.FromSeconds(30)));
                Assert.False(Clock.IsBusy);
            }
        }
        Assert.True(SpinWait.SpinUntil(() => processes.Running == 0, TimeSpan.FromSeconds(30)));
    }

    [UnsupportedOSPlatform("windows")]
    private void MakeHangingDecoder()
    {
        // With exec the shell becomes the sleep, so killing the started process leaves no child
        // behind.
        File.WriteAllText(folder["ffmpeg"], "#!/bin/sh\nexec sleep 600\n");
        File.SetUnixFileMode(folder["ffmpeg"], UnixFileMode.UserRead | UnixFileMode.UserExecute);
    }
}
