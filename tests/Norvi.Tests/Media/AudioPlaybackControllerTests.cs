/*
 * Plays clips through an AudioPlaybackController and checks how and when each playback ends, which
 * events it raises and what can be heard. The constructor puts an AudioManager on the scene,
 * initialises it with the run and takes its controller, whose Start and End events go into a list
 * in the order they come. A playback is a task that moves on as the run is stepped by Pass or
 * Await, so times are read from Clock and not from the wall. Tests of audibility record the output
 * and measure its peak.
 */
using Norvi.app.assetmanagement;
using Norvi.app.audio;
using Norvi.app.database;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Assets;
using Norvi.Tests.Hosting;
using static Norvi.app.audio.AudioCompletionState;
using static Norvi.app.audio.AudioPlaybackController;

namespace Norvi.Tests.Media;

[Collection(ApplicationTests.Name)]
public sealed class AudioPlaybackControllerTests : IDisposable
{
    private readonly ServiceRun run = new();
    private readonly AudioPlaybackController player;
    private readonly List<string> events = [];

    public AudioPlaybackControllerTests()
    {
        var manager = new AudioManager();
        Scene.Root.Children.Add(new SceneObject("root") { Components = { manager } });
        manager.Initialize(run);
        player = manager.PlaybackController;
        player.Start += status => Note($"start {status}");
        player.End += status => Note($"end {status}");
        run.NextFrame();
    }

    public void Dispose() => run.Dispose();

    /// <summary>What happens half a second after a sound of one second has begun, how that sound then ends, and when.</summary>
    public static TheoryData<string, PlaybackType, Action<AudioPlaybackController>, AudioCompletionState, double> Cases => new()
    {
        { "nothing", PlaybackType.General, _ => { }, Completed, 1 },
        { "nothing", PlaybackType.Phrase, _ => { }, Completed, 1 },
        { "another general sound", PlaybackType.General, Play(PlaybackType.General), Completed, 1 },
        { "a phrase", PlaybackType.General, Play(PlaybackType.Phrase), Completed, 1 },
        { "a newer phrase", PlaybackType.Phrase, Play(PlaybackType.Phrase), Stopped, 0.5 },
        { "a newer recording", PlaybackType.UserRecording, Play(PlaybackType.UserRecording), Stopped, 0.5 },
        { "a recording", PlaybackType.Phrase, Play(PlaybackType.UserRecording), Completed, 0.5 },
        { "a phrase", PlaybackType.UserRecording, Play(PlaybackType.Phrase), Completed, 0.5 },
        { "phrases stopped", PlaybackType.Phrase, player => player.StopPhraseAndRecordingPlayback(), Completed, 0.5 },
        { "phrases stopped", PlaybackType.General, player => player.StopPhraseAndRecordingPlayback(), Completed, 1 },
        { "general sounds stopped", PlaybackType.General, player => player.StopGeneralPlayback(), Completed, 0.5 },
        { "general sounds paused", PlaybackType.Phrase, player => player.PauseGeneralAudioSources(true), Completed, 1 },
        { "the player destroyed", PlaybackType.Phrase, player => player.Object.Destroy(), Completed, 0.5 },
    };

    /// <summary>
    /// Discovery does not enumerate the rows because they carry delegates, which cannot be
    /// serialised. A phrase or recording replaced by a newer one of its own kind ends as Stopped;
    /// one cut short by the other kind, by a stop call or by destroying the player ends as
    /// Completed, though at 0.5 seconds.
    /// </summary>
    [Theory]
    [MemberData(nameof(Cases), DisableDiscoveryEnumeration = true)]
    public void A_playback_tells_how_it_ended(
        string meanwhile, PlaybackType type, Action<AudioPlaybackController> act, AudioCompletionState state, double seconds)
    {
        // The text only tells the rows apart in the test results.
        _ = meanwhile;
        var begun = Clock.Now;
        var playback = player.PlayAudioClip(Tone.Clip(1), type);
        run.Pass(0.5);
        // Guards the setup: if the sound had ended already, act would come too late to show
        // anything.
        Assert.False(playback.IsCompleted);
        act(player);
        Assert.Equal(state, run.Await(playback));
        // Counted from before the playback began: "a newer phrase" must end it at begun + 0.5, an
        // undisturbed sound at begun + 1. Two frames of slack cover the stepping.
        Assert.Equal(begun + seconds, Clock.Now, 2 * TestRun.FrameSeconds);
    }

    [Fact]
    public void Only_what_can_be_heard_tells_its_start_and_its_end()
    {
        // The cast makes a type that the controller does not know. It answers Failed and logs the
        // reason, but raises no events.
        Assert.Equal(Failed, run.Await(player.PlayAudioClip(Tone.Clip(1), (PlaybackType)7)));
        Assert.Contains(run.Entries, entry => entry.Message == "AudioPlaybackController: Unknown playback type");

        UserDataManager.UserProfileData.SetUISounds(true);
        // After this call a ButtonTap played without a type is Muted, while the same sound played
        // as General below is still heard.
        Assert.Equal(Muted, run.Await(player.PlayAudioFromResources(ButtonTap)));
        Assert.Empty(events);

        Assert.Equal(Completed, run.Await(player.PlayAudioFromResources(ButtonTap, PlaybackType.General)));
        Assert.Equal(Completed, run.Await(player.PlayAudioFromResources("no such sound", PlaybackType.Phrase)));
        // Just the last two plays are told. General sounds carry IgnoreEvent and phrases
        // EmitEvent, and a name that finds no sound still raises a matched start and end.
        Assert.Equal(["start IgnoreEvent", "end IgnoreEvent", "start EmitEvent", "end EmitEvent"], events);
    }

    [Fact]
    public void Paused_sounds_go_on_later_and_their_sources_are_not_taken_meanwhile()
    {
        var held = player.PlayAudioClip(Tone.Clip(1), PlaybackType.General);
        var stopped = player.PlayAudioClip(Tone.Clip(1), PlaybackType.General);
        run.Pass(0.5);
        player.PauseGeneralAudioSources(true);
        // Five seconds go by here, ten times what the two paused sounds have left, so they would
        // have ended if the pause did not hold or if this sound had taken one of their sources.
        Assert.Equal(Completed, run.Await(player.PlayAudioClip(Tone.Clip(5), PlaybackType.General)));
        Assert.False(held.IsCompleted || stopped.IsCompleted);

        player.PauseGeneralAudioSources(false);
        run.Pass(0.4);
        // They have now played 0.5 + 0.4 = 0.9 of their one second, so the pause must not have
        // counted as playing time.
        Assert.False(held.IsCompleted);
        player.PauseGeneralAudioSources(true);
        // A stop during a pause does not finish the tasks; they complete once the pause is lifted.
        player.StopGeneralPlayback();
        run.Pass(1);
        Assert.False(held.IsCompleted);
        player.PauseGeneralAudioSources(false);
        Assert.Equal([Completed, Completed], run.Await(Task.WhenAll(held, stopped)));
    }

    [Fact]
    public void A_playback_that_breaks_fails_and_ends_like_any_other()
    {
        // Added after the handler that notes, so "start EmitEvent" is in the list before this one
        // throws. The end must follow all the same, or listeners would be left with an open start.
        player.Start += _ => throw new InvalidOperationException("no");
        Assert.Equal(Failed, run.Await(player.PlayAudioClip(Tone.Clip(1), PlaybackType.Phrase)));
        Assert.Equal(["start EmitEvent", "end EmitEvent"], events);
        Assert.Contains("no", Assert.Single(run.Faults));
    }

    [Fact]
    public void Two_sounds_that_wait_for_their_start_get_sources_of_their_own()
    {
        var gate = new TaskCompletionSource();
        // A playback waits for the tasks of its Start handlers, so the open gate keeps both sounds
        // silent after they were asked for.
        player.Start += _ => gate.Task;
        var both = Task.WhenAll(
            player.PlayAudioClip(Tone.Clip(1), PlaybackType.General),
            player.PlayAudioClip(Tone.Clip(1), PlaybackType.General));
        // Longer than either clip, so an unfinished task means that the sound has not begun.
        run.Pass(2);
        Assert.False(both.IsCompleted);
        gate.SetResult();
        // A source that is taken but not yet playing must not count as free, or the second sound
        // would displace the first.
        Assert.Equal([Completed, Completed], run.Await(both));
    }

    [Fact]
    public void Every_shipped_sound_is_heard_through_its_group()
    {
        string[] names =
        [
            Achievement, ButtonBack, ButtonOpen, ButtonTap, GameCorrect, GameEnd, GameIncorrect, GameMemoryTimer, GameNextRound,
            RecordingEnd, RecordingStart, SelfMarkCorrect, SelfMarkIncorrect, HardGameTimer,
        ];
        foreach (var name in names)
        {
            using var recording = Sound.Record();
            run.Pass(0.05);
            // A short silence first, so that nothing left over from the sound before can pass for
            // this one.
            Assert.Equal(0, Tone.Peak(recording.Samples, 0, 10));
            run.Await(player.PlayAudioFromResources(name));
            // The lower bound asks for something audible, the upper one for a peak below full
            // scale.
            Assert.InRange(Tone.Peak(recording.Samples, 0, 10), 0.05f, 0.99f);
        }

        foreach (var group in Resources.Load<AudioMixer>(MixerPath)!.Groups)
        {
            // With the other groups at zero, a sound sent through the wrong one gives itself away:
            // general sounds and recordings must vanish while phrases keep their peak of 0.5.
            if (group.Name != PhraseOutputMixerGroupName) group.Volume = 0;
        }
        using var onlyPhrases = Sound.Record();
        run.Await(player.PlayAudioClip(Tone.Clip(1), PlaybackType.General));
        run.Await(player.PlayAudioClip(Tone.Clip(1), PlaybackType.UserRecording));
        Assert.Equal(0, Tone.Peak(onlyPhrases.Samples, 0, 10));
        run.Await(player.PlayAudioClip(Tone.Clip(1), PlaybackType.Phrase));
        Assert.Equal(0.5f, Tone.Peak(onlyPhrases.Samples, 0, 10), 0.01f);
        Assert.DoesNotContain(run.Entries, entry => entry.Message.Contains("Audio", StringComparison.Ordinal));
    }

    [Fact]
    public void A_shipped_phrase_is_heard_as_long_as_it_lasts()
    {
        var loader = new TopicLoader(new TopicContext(Language.French, eActivityType.va, "animals"));
        AudioClip? phrase = null;
        // The handlers form a chain and are attached before the loader starts: the database's
        // arrival asks for the clip of "dog", and the clip's arrival ends the wait below.
        loader.AddHandler<PhraseDatabase>(_ => loader.CreateAudioClip("dog", null));
        loader.AddHandler<AudioClip>(result => phrase = result.Asset);
        run.StartCoroutine(loader.Initialize());
        run.Until(() => phrase is not null);

        using var recording = Sound.Record();
        run.Pass(0.5);
        run.Await(player.PlayAudioClip(phrase, PlaybackType.Phrase));
        run.Pass(0.5);
        var played = recording.Samples;
        // Half a second of silence stands on each side of the phrase. The limits 0.49 and 0.55
        // leave a little room for the frames in which it starts and ends.
        Assert.Equal(0, Tone.Peak(played, 0, 0.49));
        Assert.InRange(Tone.Peak(played, 0.5, 0.5 + phrase!.Length), 0.1f, 0.99f);
        Assert.Equal(0, Tone.Peak(played, 0.55 + phrase.Length, 10));
        Assert.Empty(run.Faults);
    }

    /// <summary>
    /// The new sound's task is dropped, since the tests await the first one. Its three seconds
    /// outlast the first sound's one.
    /// </summary>
    private static Action<AudioPlaybackController> Play(PlaybackType type) => player => player.PlayAudioClip(Tone.Clip(3), type);

    /// <summary>
    /// Hands back a finished task, so noting an event does not hold up the playback.
    /// </summary>
    private Task Note(string what)
    {
        events.Add(what);
        return Task.CompletedTask;
    }
}
