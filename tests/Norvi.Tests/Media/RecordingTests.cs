/*
 * Runs the app with fed microphones and checks the way of a recording: authorise the microphone,
 * get a session for a clip name, try to start, then stop to keep the clip or discard it. The
 * constructor waits for the browse activity, plugs in one headset and writes the recorder's Start
 * and End events to a list. Cause brings about the trouble that a row names, and Prepare does the
 * first two steps for tests that begin after them. Tasks are awaited through the app, which steps
 * its clock, so a test can also look at one that is still pending.
 */
using Norvi.app.activities.browse;
using Norvi.app.audio;
using Norvi.app.system;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using static Norvi.app.audio.MuteSwitchDetectorPlugin;

namespace Norvi.Tests.Media;

[Collection(ApplicationTests.Name)]
public sealed class RecordingTests : IDisposable
{
    private const string NoMicrophone = "No Microphone Found";
    private const string NotAllowed = "not allowed to use your microphone";
    private const string Clip = "hello";

    private readonly TestApp app = new();
    private readonly AudioRecordingController recorder;
    private readonly FedMicrophone headset;
    private readonly List<string> events = [];

    public RecordingTests()
    {
        app.UntilShown<BrowseActivity>();
        headset = FedMicrophone.Plug("Headset", Tone.Clip(1, frequency: 48_000));
        recorder = AudioManager.Instance.RecordingController;
        recorder.RecordingActive.Start += _ => Note("start");
        recorder.RecordingActive.End += _ => Note("end");
    }

    /// <summary>
    /// What gets in the way of a recording. Cause turns each value into a state of the headset, a
    /// withdrawn permission or a competing capture.
    /// </summary>
    public enum Trouble
    {
        None,
        UnpluggedAfterTwoSeconds,
        NeverASample,
        InUseElsewhere,
        CapturingAlready,
        NoDevice,
        PermissionWithdrawn,
    }

    private string Dialog => app.Sees(NoMicrophone) ? NoMicrophone : app.Sees(NotAllowed) ? NotAllowed : "";

    public void Dispose() => app.Dispose();

    /// <summary>
    /// A press of 0.3 seconds is refused, 0.6 is kept whole, 5 is cut to 3, and an unplugged
    /// headset leaves the 2 seconds it had delivered. A start that fails on the device still tells
    /// "start end"; one that is ruled out beforehand tells nothing.
    /// </summary>
    [Theory]
    [InlineData(Trouble.None, 0.3, "too short", 0, "start end", "")]
    [InlineData(Trouble.None, 0.6, "kept", 0.6, "start end", "")]
    [InlineData(Trouble.None, 5, "kept", 3, "start end", "")]
    [InlineData(Trouble.UnpluggedAfterTwoSeconds, 2.8, "kept", 2, "start end", "")]
    [InlineData(Trouble.NeverASample, 1, "not started", 0, "start end", "")]
    [InlineData(Trouble.InUseElsewhere, 1, "not started", 0, "start end", "")]
    [InlineData(Trouble.CapturingAlready, 1, "not started", 0, "", "")]
    [InlineData(Trouble.NoDevice, 1, "no microphone", 0, "", NoMicrophone)]
    [InlineData(Trouble.PermissionWithdrawn, 1, "no microphone", 0, "", "")]
    public void A_press_ends_with_a_clip_or_a_clear_answer_and_a_closed_device(
        Trouble trouble, double held, string result, double seconds, string told, string dialog)
    {
        recorder.SetAdjustedRecordingLength(0);
        var other = Cause(trouble);

        Assert.Equal(result, Press());
        app.Pass(0.5);

        // A missing clip counts as length 0, so one check covers both the kept and the lost.
        Assert.Equal(seconds, recorder.GetRecordedClip(Clip)?.RecordedClip.Length ?? 0, 0.02);
        Assert.Equal(told, string.Join(' ', events));
        Assert.Equal(dialog, Dialog);
        // Null passes as well as true: where another capture came first, the failed attempt must
        // not have ended it.
        Assert.NotEqual(false, other?.IsRunning);
        // Ended before the next check, because this capture would itself keep the headset open.
        other?.End();
        Assert.False(headset.IsOpen);
        Assert.False(recorder.CurrentlyRecording);
        Assert.Equal(SessionCategory.Playback, AudioSessionCategory);
        Assert.Empty(app.Faults);

        string Press()
        {
            if (!app.Await(recorder.CheckAndAuthoriseMic(false))) return "no microphone";
            var attempt = app.Await(recorder.GetRecordingSession(Clip));
            // The limit makes a dead or busy device answer false within about two seconds instead
            // of leaving the user waiting.
            var isStarted = app.Await(attempt.TryStartRecording(), withinSeconds: 2.1);
            if (isStarted)
            {
                Assert.Equal(SessionCategory.Recording, AudioSessionCategory);
                app.Pass(held);
                // Of the rows that get this far, 2.8 and 5 count as too long, 0.3 and 0.6 do not.
                Assert.Equal(held > 2, recorder.MaxLengthExceed);
                if (app.Await(attempt.TryStopRecording())) return "kept";
                // A refused stop leaves the device open, so the caller has to go on to
                // DiscardClip, which closes it.
                Assert.True(headset.IsOpen);
            }
            app.Await(attempt.DiscardClip());
            return isStarted ? "too short" : "not started";
        }
    }

    /// <summary>
    /// The last number counts start and end pairs: one when the trial works, five when the device
    /// is silent or busy elsewhere, none when the trial is ruled out before any capture.
    /// </summary>
    [Theory]
    [InlineData(Trouble.None, "", 1)]
    [InlineData(Trouble.NeverASample, NoMicrophone, 5)]
    [InlineData(Trouble.InUseElsewhere, NoMicrophone, 5)]
    [InlineData(Trouble.CapturingAlready, NoMicrophone, 0)]
    [InlineData(Trouble.NoDevice, NoMicrophone, 0)]
    [InlineData(Trouble.PermissionWithdrawn, NotAllowed, 0)]
    public void A_trial_tells_whether_the_microphone_works_and_the_dialog_why_not(Trouble trouble, string dialog, int captures)
    {
        var other = Cause(trouble);
        Assert.Equal(trouble == Trouble.None, app.Await(recorder.AuthorizeMicrophone(testMic: true)));
        Assert.Equal(trouble == Trouble.None, recorder.CheckMicAvailable(true, null));
        app.Pass(0.5);

        Assert.Equal(dialog, Dialog);
        Assert.Equal(string.Concat(Enumerable.Repeat("startend", captures)), string.Concat(events));
        // The trial records under the name "init" and must leave no clip behind.
        Assert.Null(recorder.GetRecordedClip("init"));
        // The headset may be open solely for the competing capture, which is not ended here.
        Assert.Equal(other is not null, headset.IsOpen);
    }

    [Fact]
    public void A_microphone_plugged_in_later_is_found_and_its_twin_is_told_from_it()
    {
        headset.Unplug();
        Assert.False(app.Await(recorder.CheckAndAuthoriseMic(false)));
        var first = FedMicrophone.Plug("Headset", Tone.Clip(1, level: 0.2f));
        // The twins differ in sample rate and level, so the clip itself tells which of them was
        // recorded.
        var second = FedMicrophone.Plug("Headset", Tone.Clip(1, frequency: 16_000, level: 0.8f));
        Assert.True(app.Await(recorder.CheckAndAuthoriseMic(false)));
        Assert.Equal(["Headset", "Headset 2"], Microphone.Devices);

        var attempt = app.Await(recorder.GetRecordingSession("Headset 2", Clip));
        Assert.True(app.Await(attempt.TryStartRecording()));
        Assert.Equal((false, true), (first.IsOpen, second.IsOpen));
        app.Pass(0.6);
        Assert.True(app.Await(attempt.TryStopRecording()));

        var clip = recorder.GetRecordedClip(Clip)!.RecordedClip;
        Assert.Equal((1, 16_000), (clip.Channels, clip.Frequency));
        using var heard = Sound.Record();
        app.Await(AudioManager.Instance.PlaybackController.PlayAudioClip(clip, AudioPlaybackController.PlaybackType.UserRecording));
        // The tone keeps its 441 Hz, so the clip is played at its own rate of 16,000 and not at
        // that of the output.
        Assert.Equal(441, Tone.Hertz(heard.Samples, 0.1, 0.5), 5.0);
        // The first twin, at level 0.2, would fall below this range.
        Assert.InRange(Tone.Peak(heard.Samples, 0.1, 0.5), 0.5, 0.85);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Letting_go_before_the_first_sample_ends_the_wait_at_once_and_spares_the_next_recording(bool discards)
    {
        // Without samples the start stays pending, which is the moment in which the user lets go.
        headset.IsDead = true;
        var attempt = Prepare();
        var start = attempt.TryStartRecording();
        app.Pass(0.2);
        app.Await(discards ? attempt.DiscardClip() : attempt.TryStopRecording());
        Assert.False(headset.IsOpen);

        headset.IsDead = false;
        // The next recording begins before the first start is awaited. The old one must answer
        // false almost at once and must not close the device that the new one now uses.
        var next = Prepare().TryStartRecording();
        Assert.False(app.Await(start, withinSeconds: 0.05));
        Assert.True(app.Await(next));
        Assert.True(recorder.CurrentlyRecording && headset.IsOpen);
        // The abandoned attempt has its matching end; the second start is still open.
        Assert.Equal(["start", "end", "start"], events);
    }

    [Fact]
    public void The_device_is_held_open_around_recordings_and_never_in_their_place()
    {
        recorder.SetMicrophoneState(true);
        // Eleven steps of sixty seconds each: holding the device open must not run out on its own.
        for (var minute = 0; minute < 11; minute++) app.NextFrame(60);
        Assert.True(headset.IsOpen);

        var attempt = Prepare();
        // Releasing and holding again between the session and its start, and once more during the
        // recording, must neither stop the capture nor replace it. The clip of a full second below
        // shows that.
        recorder.SetMicrophoneState(false);
        recorder.SetMicrophoneState(true);
        Assert.True(app.Await(attempt.TryStartRecording()));
        recorder.SetMicrophoneState(false);
        recorder.SetMicrophoneState(true);
        app.Pass(1);
        Assert.True(app.Await(attempt.TryStopRecording()));
        Assert.Equal(1, recorder.GetRecordedClip(Clip)!.RecordedClip.Length, 0.02);
        Assert.True(headset.IsOpen);

        headset.Unplug();
        // With the headset gone, asking for it again leaves it closed and raises no fault.
        recorder.SetMicrophoneState(false);
        recorder.SetMicrophoneState(true);
        Assert.False(headset.IsOpen);
        Assert.Empty(app.Faults);
    }

    [Fact]
    public void Neither_a_recording_nor_the_phrase_after_it_waits_for_the_background_queue()
    {
        using var unpacked = new ManualResetEventSlim();
        // Blocks the background queue for up to a minute, so a step that went through it could not
        // be complete when checked below.
        _ = RootServices.BackgroundActions.Add(() => unpacked.Wait(TimeSpan.FromMinutes(1)));
        try
        {
            // IsCompleted is read without stepping the app, which shows that the answer comes
            // within the call itself.
            Assert.True(recorder.CheckAndAuthoriseMic(false).IsCompleted);
            var session = recorder.GetRecordingSession(Clip);
            Assert.True(session.IsCompleted);
            var attempt = app.Await(session);
            _ = attempt.TryStartRecording();
            Assert.True(headset.IsOpen);

            Assert.True(attempt.DiscardClip().IsCompleted);
            var phrase = Tone.Clip(1);
            _ = AudioManager.Instance.PlaybackController.PlayAudioClip(phrase, AudioPlaybackController.PlaybackType.Phrase);
            // The source must be playing right after the call, although the playback's task is not
            // awaited.
            Assert.Contains(Scene.Root.FindAll<AudioSource>(), source => source.Clip == phrase && source.IsPlaying);
        }
        finally
        {
            // Releases the queue even when a check fails; otherwise the blocked action would sit
            // out its minute.
            unpacked.Set();
        }
    }

    /// <summary>
    /// Both numbers count moments, with one sample per channel in each, and the final one is not
    /// included. On two channels, 1 to 3 keeps moments 1 and 2, the samples 2 to 5. An end before
    /// the start, as in 5 to 2, still keeps one moment, and a start beyond the clip keeps the
    /// first.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 3, new float[] { 0, 1, 2 })]
    [InlineData(1, 6, 100, new float[] { 6, 7 })]
    [InlineData(1, 5, 2, new float[] { 5 })]
    [InlineData(1, 99, 4, new float[] { 0 })]
    [InlineData(2, 1, 3, new float[] { 2, 3, 4, 5 })]
    public void Trimming_counts_moments_and_keeps_one_at_least(int channels, long start, int final, float[] kept)
    {
        var data = new RecordingClipData("", "", new AudioClip("", [0, 1, 2, 3, 4, 5, 6, 7], channels, 8_000)) { StartSample = start };
        data.TrimAudioClip(final);
        Assert.Equal(kept, data.RecordedClip.Samples.ToArray());
    }

    private MicrophoneTarget.RecordingAttempt Prepare()
    {
        Assert.True(app.Await(recorder.CheckAndAuthoriseMic(false)));
        return app.Await(recorder.GetRecordingSession(Clip));
    }

    /// <summary>Answers the capture that is in the way, if that is the trouble.</summary>
    private MicrophoneCapture? Cause(Trouble trouble)
    {
        headset.IsDead = trouble == Trouble.NeverASample;
        headset.IsInUseElsewhere = trouble == Trouble.InUseElsewhere;
        // Set for each trouble, not just the withdrawn one, so that every row begins with a
        // definite permission.
        Microphone.IsPermitted = trouble != Trouble.PermissionWithdrawn;
        if (trouble == Trouble.NoDevice) headset.Unplug();
        // The timer runs on the app's clock and starts before the press, so its 2.01 seconds
        // include the short while until the recording begins.
        if (trouble == Trouble.UnpluggedAfterTwoSeconds) Clock.Provider.CreateTimer(_ => headset.Unplug(), null, TimeSpan.FromSeconds(2.01), TimeSpan.Zero);
        return trouble == Trouble.CapturingAlready ? Microphone.Start("Headset", 60, 48_000) : null;
    }

    private Task Note(string what)
    {
        events.Add(what);
        return Task.CompletedTask;
    }
}
