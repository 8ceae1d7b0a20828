/*
 * Sends start and end events from two fake activities through audio balances and checks that the
 * device's session category is Recording while at least one recording goes on and Playback
 * otherwise.
 */
using Norvi.app.audio;
using Norvi.Tests.Hosting;
using static Norvi.app.audio.AudioEventStatus;
using static Norvi.app.audio.MuteSwitchDetectorPlugin;

namespace Norvi.Tests.Media;

[Collection(ApplicationTests.Name)]
public sealed class AudioSessionTests : IDisposable
{
    private readonly TestRun run = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void The_device_is_set_up_for_recording_while_a_recording_goes_on_and_playback_never_changes_that()
    {
        var (playback, recording) = (new Activity(), new Activity());
        var recordings = new AudioStateBalance(recording);
        // Both balances share this handler, which is built on the recordings' balance. A playback
        // event therefore also has to ask whether a recording is going on.
        var switchSession = AudioManager.OnBalancedOutputAction(recordings);
        new AudioStateBalance(playback).AudioStateEvent += switchSession;
        recordings.AudioStateEvent += switchSession;

        // Two recordings overlap: the first end leaves one open, so the category stays Recording
        // until the second end.
        foreach (var (begin, active, expected) in new[]
        {
            (true, playback, SessionCategory.Playback),
            (true, recording, SessionCategory.Recording),
            (false, playback, SessionCategory.Recording),
            (true, recording, SessionCategory.Recording),
            (false, recording, SessionCategory.Recording),
            (false, recording, SessionCategory.Playback),
        })
        {
            run.Await(active.Tell(begin));
            Assert.Equal(expected, AudioSessionCategory);
        }
        // Six events give two entries, so the category is set and logged when it changes and not
        // for each event.
        Assert.Equal(
            ["Audio session category updated: Recording", "Audio session category updated: Playback"],
            run.Entries.Select(entry => entry.Message));
    }

    private sealed class Activity : IAudioActive
    {
        public event AudioEvent? Start;
        public event AudioEvent? End;

        public Task Tell(bool begin) => (begin ? Start : End)!(RecordingEvent);
    }
}
