/*
 * Connects the shared course of a practice to a video clip. Practice decides what comes next and
 * calls back through the delegates from the constructor, which play parts of the clip by the
 * timings of the phrase on show. StartGame fills the layout, and from then on button, video and
 * playback events are passed to practice.
 */
namespace Norvi.app.activities.game;

/// <summary>
/// The practice of the single phrases of a video topic. The clip runs without its sound while the learner speaks, and again
/// beside the recording.
/// </summary>
public sealed class PhrasePracticeVideoActivity : VideoGameControllerActivity<PhrasePracticeVideoLayout, PhrasePracticeVideoUI>
{
    private readonly Practice<PhrasePracticeVideoLayout, PhrasePracticeVideoUI> practice;

    /// <summary>
    /// The lambdas read Timings when they are called, so they follow the current phrase. For a
    /// replay, the value returned by starting the recording is turned into the point where the
    /// silent clip ends.
    /// </summary>
    public PhrasePracticeVideoActivity() => practice = new(this)
    {
        SetPhrase = SetPhrase,
        PlayModel = type => PlayClip(ActivityUI.videoBox, Timings.Start, Timings.ActorEnd, type),
        PlayRecording = type => PlaySilentlyUntil(Timings.OffsetFromStart(PlayRecording(type))),
        GuideRecording = () => PlaySilentlyUntil(Timings.ActorEnd),
    };

    public override GameType GameActivityType => GameType.PhrasePracticeVideo;

    protected override GUIPhraseKey? Title => ActivityLayout.IsMarking ? GUIDictionaryKeys.PhraseKey_PhrasePractise : base.Title;

    /// <summary>
    /// Needs a phrase on show that has timings; SetPhrase must have run before.
    /// </summary>
    private VideoPhraseData Timings => GetTimings(ActivityLayout.PhraseKey!)!;

    public override Task Initialise(PhrasePracticeVideoLayout? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(layout);
        ArgumentNullException.ThrowIfNull(context);
        (ActivityLayout, ActivityUI) = (layout, new PhrasePracticeVideoUI());
        context.VideoClipType = eVideoClipType.phrase;
        SetStartEvent(new PhrasePracticeVideoActivityButtonEvent(VideoActivityButtonEvent.eButtonID.StartGame, null, refreshUI: true));
        return base.Initialise(layout, context);
    }

    public override void GoBack()
    {
        // The first "back" during marking only returns to recording; otherwise the activity is
        // left.
        if (!practice.TryGoBackToRecording()) LeaveWithoutQuitting();
    }

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        practice.RegisterEventHandlers(eventRegister);
        eventRegister.RegisterEventHandler(WhilePlaying<PhrasePracticeVideoActivityButtonEvent>(pressed => practice.Press(pressed, pressed.PhraseKey)));
        eventRegister.RegisterEventHandler(WhilePlaying<VideoBoxEvent>(_ => practice.PlayCurrentPhrase()));
    }

    protected override void StartGame()
    {
        ActivityLayout.VideoFilename = GetVideoPath(phraseVideoAsset);
        (ActivityLayout.SourcePhraseData, ActivityLayout.TargetPhraseData) = (sourcePhrase, targetPhrase);
        UseVideoPhrasesOnly();
        // The layout copies the list, so phrases must be final by now. Prepare depends on it:
        // finished phrases count only if listed, and the phrase at index 0 is fetched, which
        // throws on an empty list.
        ActivityLayout.SetPhraseKeys(phrases);
        practice.Prepare();
        ShowButton();
    }

    protected override int GetRoundNumber() => ActivityLayout.FinishedPhraseCount;

    protected override void AudioPlaybackCompletionCallback(AudioCompletionState state) => practice.PlaybackEnded(audioType);

    private void SetPhrase(string key)
    {
        ActivityLayout.SetPhrase(key, phraseDatabase!);
        // Set anew for each phrase, and only after the layout has the new key, since Timings looks
        // it up there.
        LimitRecording(Timings.TotalDuration);
    }

    private void PlaySilentlyUntil(float end) => ActivityUI.videoBox.PlaySilently(Timings.Start, end);
}
