/*
 * Runs the picture practice on button events, while a shared Practice object picks cards and calls
 * back through the delegates set in the constructor. The layout's State tells recording, marking
 * and autoplay apart. Autoplay is a routine that alternates between repeating the current phrase
 * and stepping to the next card, and mPlaying, set by PlayPhrase and cleared when the sound
 * completes, keeps it from talking over a phrase. EndAutoPlay stops the routine and lets the
 * screen sleep again, so leaving autoplay and removing the activity both go through it.
 */
using System.Collections;
using static Norvi.app.events.game.PhrasePracticeActivityButtonEvent;

namespace Norvi.app.activities.game;

/// <summary>
/// The practice of a topic with pictures. Besides what <see cref="Practice{T, U}"/> has, a phrase can be heard slowly, and autoplay
/// reads the whole list aloud, each phrase twice.
/// </summary>
public sealed class PhrasePracticeActivity : StandardGameActivity<PhrasePracticeLayout, PhrasePracticeUI>
{
    /// <summary>Seconds from one phrase of autoplay to the next. Its repetition comes after two thirds of that.</summary>
    public const float AUTOPLAY_DELAY = 3;

    /// <summary>Milliseconds in which the learner finds the screen before it speaks.</summary>
    private const int PauseBeforeFirstPhrase = 200;
    /// <summary>
    /// Added to a phrase's key to name its slow clip, as in "help-slow".
    /// </summary>
    private const string SlowEnding = "-slow";

    private readonly Practice<PhrasePracticeLayout, PhrasePracticeUI> practice;

    /// <summary>Phrases whose pictures are on their way.</summary>
    private readonly HashSet<string> awaitedPictures = [];

    private Routine? mAutoPlayCoroutine;
    /// <summary>
    /// Held during autoplay; null otherwise.
    /// </summary>
    private IDisposable? awakeScreen;
    private bool mPlaying;

    public PhrasePracticeActivity() => practice = new(this)
    {
        SetPhrase = SetPhrase,
        PlayModel = type => PlayPhrase(ActivityLayout.PhraseKey, type),
        PlayRecording = type => PlayRecording(type),
        Step = Step,
    };

    public enum eGameState
    {
        Recording = 0,
        Marking = 1,
        AutoPlay = 2,
    }

    public override GameType GameActivityType => GameType.PhrasePractice;

    private bool IsAutoPlaying => ActivityLayout.State == eGameState.AutoPlay;

    public override Task Initialise(PhrasePracticeLayout? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(layout);
        (ActivityLayout, ActivityUI) = (layout, new PhrasePracticeUI());
        SetStartEvent(new PhrasePracticeActivityButtonEvent(eButtonID.StartGame));
        return base.Initialise(layout, context);
    }

    /// <summary>
    /// False for an empty list, which the pattern does not match.
    /// </summary>
    public bool AtEndOfPhraseList() => phrases is [.., var last] && last == ActivityLayout.PhraseKey;

    /// <summary>Leads from marking and from autoplay to the list, and from there out of the practice.</summary>
    public override void GoBack()
    {
        if (IsAutoPlaying) TriggerRecordingStage();
        else if (!practice.TryGoBackToRecording()) base.GoBack();
    }

    protected internal override void StopCurrentPlayback()
    {
        base.StopCurrentPlayback();
        ActivityUI?.PlayAudioAnimation(false);
    }

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        practice.RegisterEventHandlers(eventRegister);
        eventRegister.RegisterEventHandler(WhilePlaying<PhrasePracticeActivityButtonEvent>(PhrasePracticeActivityButtonEventHandler));
        eventRegister.RegisterEventHandler(WhilePlaying<ImageBoxEvent>(_ => practice.PlayCurrentPhrase()));
    }

    protected override void StartGame()
    {
        ActivityUI.phraseDatabase = phraseDatabase;
        ActivityLayout.SetPhraseKeys(phrases);
        ActivityLayout.SetTransliterations(TransliterationsPresent());
        practice.Prepare();
        ShowButton();
    }

    protected override void BeforeRemove() => EndAutoPlay();

    protected override int GetRoundNumber() => ActivityLayout.FinishedPhraseCount;

    protected override bool RoundPriority() => GetRoundNumber() is 1 or 5 or 10;

    protected override void AudioPlaybackCompletionCallback(AudioCompletionState state)
    {
        // Cleared before Practice is told, because it may start another sound, which sets the flag
        // again.
        mPlaying = false;
        ActivityUI.PlayAudioAnimation(false);
        practice.PlaybackEnded(audioType);
    }

    private void PhrasePracticeActivityButtonEventHandler(PhrasePracticeActivityButtonEvent pressed)
    {
        switch (pressed.ButtonID)
        {
            case eButtonID.StartGame:
                practice.Begin(PlayFirstPhrase);
                break;
            case eButtonID.Play:
                practice.PlayCurrentPhrase();
                break;
            // Without a current phrase the press does nothing.
            case eButtonID.PlayHalfSpeed when ActivityLayout.PhraseKey is { } key:
                PlayPhrase(key + SlowEnding, eAudioType.HalfSpeed);
                break;
            case eButtonID.PlayRecordedClip:
                practice.ReplayRecording();
                break;
            case eButtonID.ScoreGood or eButtonID.ScoreBad:
                practice.Mark(pressed.ButtonID == eButtonID.ScoreGood);
                break;
            case eButtonID.AutoPlay:
                TriggerAutoPlayStage();
                break;
            case eButtonID.NextPhrase or eButtonID.PrevPhrase:
                Step(pressed.ButtonID == eButtonID.NextPhrase ? 1 : -1);
                break;
        }
    }

    private void PlayFirstPhrase() => After(PauseBeforeFirstPhrase, () =>
    {
        // A quick learner has played something already.
        if (audioType == eAudioType.Undefined && ActivityLayout.State == eGameState.Recording) practice.PlayCurrentPhrase();
    });

    /// <summary>The two voices take turns.</summary>
    private void PlayPhrase(string? key, eAudioType type)
    {
        StopCurrentPlayback();
        // The voice changes before the clip is asked for, so it already holds for this one; a
        // phrase played twice in a row is heard in both voices.
        Context!.SwitchGender();
        UnloadAudio();
        PlayPhraseAudio(key, type);
        mPlaying = true;
        if (!ActivityLayout.IsMarking) ActivityUI.PlayAudioAnimation(true);
    }

    private void SetPhrase(string key)
    {
        ActivityLayout.SetPhrase(key, phraseDatabase!);
        // Add gives false while the same picture is still awaited, so coming back to a card does
        // not ask for it twice.
        if (awaitedPictures.Add(key)) LoadImageFromPhraseKey(key, UpdatePhraseTexture);
    }

    private void UpdatePhraseTexture(Sprite? picture, string key)
    {
        awaitedPictures.Remove(key);
        // A picture that arrives after the learner has moved on is not shown.
        if (key == ActivityLayout.PhraseKey) ActivityUI.UpdatePhraseTexture(picture, key);
        RetainImagesByPhrases([ActivityUI.PictureKey]);
    }

    private void Step(int increment)
    {
        // A step during autoplay restarts the routine, so the new card gets its full first wait.
        if (IsAutoPlaying) StartAutoPlay(increment);
        else practice.NextCard(increment, zAvoidPracticed: false);
    }

    private void TriggerAutoPlayStage()
    {
        // A second press keeps the hold that is there, so that one Dispose is enough to give it
        // back.
        awakeScreen ??= ScreenSleep.KeepAwake();
        ActivityLayout.State = eGameState.AutoPlay;
        StartAutoPlay(0);
    }

    private void TriggerRecordingStage()
    {
        // The routine has to end here, or it would go on turning cards in the recording stage.
        EndAutoPlay();
        StopCurrentPlayback();
        ActivityLayout.State = eGameState.Recording;
        LoadLayout(fullLoad: false);
    }

    private void StartAutoPlay(int fromCurrent)
    {
        // Without this the old routine would run on beside the new one and both would turn cards.
        mAutoPlayCoroutine?.Stop();
        practice.NextCard(fromCurrent, zAvoidPracticed: false);
        mAutoPlayCoroutine = Routines.Run(PlayNext(AUTOPLAY_DELAY));
    }

    /// <summary>
    /// Does nothing when autoplay is not running; clearing the fields lets the next start take a
    /// new hold on the screen.
    /// </summary>
    private void EndAutoPlay()
    {
        mAutoPlayCoroutine?.Stop();
        awakeScreen?.Dispose();
        (mAutoPlayCoroutine, awakeScreen) = (null, null);
    }

    /// <summary>A phrase that is still heard when a wait ends is waited for again.</summary>
    private IEnumerator PlayNext(float waitTime)
    {
        // With a delay of 3, and NextCard called at 0 seconds, the phrase is repeated at about 2
        // and the next card comes at about 5. The loop has no end of its own.
        for (var isRepeated = false; ; isRepeated = !isRepeated)
        {
            // The whole wait starts over when a phrase is still heard: one that lasts 2.5 seconds
            // is repeated at 4, not at 2.5.
            do
            {
                var end = Clock.Now + (isRepeated ? waitTime : waitTime * 2 / 3);
                while (Clock.Now < end) yield return null;
            }
            while (mPlaying);

            if (isRepeated) practice.NextCard(1, zAvoidPracticed: false);
            else practice.PlayCurrentPhrase();
        }
    }
}
