/*
 * Runs both passes over one list of phrases, with CurrentRound as the index into the phrases and
 * the recordings alike. StartGame draws the list and builds the Comparison, and RunGame then opens
 * each round. In the recording pass, audio button events store a recording and call AdvanceRound;
 * in the second pass, the Comparison plays through the callbacks given to it, and Mark adds the
 * points and calls AdvanceRound. GameState tells the passes apart, and subclasses supply only the
 * clip times and what happens while the learner speaks.
 */
using static Norvi.app.activities.game.VideoGameLayout;
using static Norvi.app.events.game.AudioButtonEvent.eButtonID;

namespace Norvi.app.activities.game;

/// <summary>
/// The body of the easy and the hard video game, which go over ten phrases twice. In the first pass the learner records each; in the
/// second they compare each recording with its clip, and give themselves one to five points.
/// </summary>
public abstract class MarkedVideoGameActivity<TUI> : VideoGameControllerActivity<VideoGameLayout, TUI>
    where TUI : VideoGameUI<VideoGameLayout>, new()
{
    private const int MaxScoreIncrement = 5;

    /// <summary>Each point above it counts as a right answer, each below as a wrong one.</summary>
    private const int NeutralMark = 3;

    /// <summary>The phrases of the game, by round.</summary>
    private List<string> phraseKeys = [];

    /// <summary>The sum of the marks so far.</summary>
    private int score;

    /// <summary>
    /// Valid only while CurrentRound is below RoundCount. After the last mark the two are equal,
    /// and a read would throw.
    /// </summary>
    protected string CurrentKey => phraseKeys[ActivityLayout.CurrentRound];

    /// <summary>
    /// Looked up on each read, so it follows CurrentRound. The phrase must have timings, as no
    /// caller checks for null.
    /// </summary>
    protected VideoPhraseData currentPhrase => GetTimings(CurrentKey)!;

    /// <summary>The moment of the video that the learner sees before a recording.</summary>
    protected abstract float StillTime { get; }

    private bool IsRecordingPass => ActivityLayout.GameState == eGameState.Recording;

    public override Task Initialise(VideoGameLayout? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(layout);
        ArgumentNullException.ThrowIfNull(context);
        (ActivityLayout, ActivityUI) = (layout, new TUI());
        (layout.GameState, layout.RoundCount) = (eGameState.Recording, GameTypeUtility.RoundCount(GameActivityType));
        context.VideoClipType = eVideoClipType.phrase;
        return base.Initialise(layout, context);
    }

    /// <summary>Where the silent clip ends that goes with a recording of so many seconds.</summary>
    protected abstract float GetEndOfSilentClip(float recordingLength);

    /// <summary>The learner has begun to speak.</summary>
    protected virtual void GuideRecording() { }

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        SetStartEvent(new VideoGameButtonEvent(VideoGameButtonEvent.eButtonID.StartGame));
        eventRegister.RegisterEventHandler(WhilePlaying<VideoGameButtonEvent>(VideoGameButtonEventHandler));
        eventRegister.RegisterEventHandler(WhilePlaying<VideoBoxEvent>(_ => Comparison?.ReplayModel()));
        eventRegister.RegisterEventHandler(WhilePlaying<AudioButtonEvent>(AudioButtonEventHandler));
    }

    protected override void StartGame()
    {
        ActivityLayout.VideoFilename = GetVideoPath(phraseVideoAsset);
        // Must come before the draw, which takes its phrases from what is left.
        UseVideoPhrasesOnly();
        // The number drawn replaces the number asked for, so that the end of a pass and the
        // highest score fit the list even when it is shorter.
        phraseKeys = phrases.RandomSubset(ActivityLayout.RoundCount);
        (ActivityLayout.RoundCount, ActivityLayout.TransliterationsPresent) = (phraseKeys.Count, TransliterationsPresent());
        // Buttons is a function because the Comparison is made before LoadLayout; the property is
        // read only when it is called.
        Comparison = new Comparison
        {
            Buttons = () => ActivityUI.PhraseComparisonUI,
            PlayRecording = PlayUserRecording,
            PlayModel = PlayCurrentVideo,
            PhaseChanged = ShowComparison,
        };
        LoadLayout(fullLoad: true);
        ShowButton();
    }

    /// <summary>
    /// The share of the highest possible sum: ten rounds with 35 points in all give 35 / 50 = 0.7.
    /// The cast keeps the division from being one of integers.
    /// </summary>
    protected override IScoreSheet GetScore() => ScoreSheet.GetSheet((float)score / (ActivityLayout.RoundCount * MaxScoreIncrement));

    protected override int GetRoundNumber() => ActivityLayout.CurrentRound;

    private void VideoGameButtonEventHandler(VideoGameButtonEvent pressed)
    {
        switch (pressed.ButtonID)
        {
            case VideoGameButtonEvent.eButtonID.StartGame:
                KeepMicrophoneOpen();
                ShowGame(RunGame);
                break;
            case VideoGameButtonEvent.eButtonID.Score:
                Mark(pressed.Score);
                break;
            case VideoGameButtonEvent.eButtonID.RepeatUser:
                Comparison?.ReplayRecording();
                break;
            case VideoGameButtonEvent.eButtonID.RepeatAudio:
                Comparison?.ReplayModel();
                break;
            default:
                Log.Warning($"{GetType().Name}.{GameActivityType}EventHandler: Hitting default {pressed.ButtonID}");
                break;
        }
    }

    private void RunGame()
    {
        // The texts are set before either branch, so that the next UpdateLayout shows those of
        // this round.
        var (layout, target) = (ActivityLayout, targetPhrase[CurrentKey]);
        (layout.SourcePhrase, layout.TargetPhrase, layout.Transliteration) = (GetQuestion(CurrentKey), target.ScriptSource, target.Transliteration);
        if (!IsRecordingPass)
        {
            Comparison!.Begin();
            return;
        }
        // The limit differs from phrase to phrase, so it is set before interaction is enabled.
        LimitRecording(currentPhrase.TotalDuration);
        PlayCurrentStill();
    }

    /// <summary>The learner can record.</summary>
    private void PlayCurrentStill()
    {
        // Start and end are the same moment, which gives a still picture instead of a moving clip.
        ActivityUI.videoBox.PlaySilently(StillTime, StillTime);
        EnableInteraction(true);
    }

    private void AudioButtonEventHandler(AudioButtonEvent step)
    {
        switch (step.ButtonID)
        {
            case RecordingStarted:
                GuideRecording();
                break;
            case RecordingFinished:
                KeepRecording(step, ActivityLayout.CurrentRound);
                EnableInteraction(false);
                break;
            // The round moves on only after the closing animation, and only if a recording was
            // kept. Otherwise the case below shows the still again and lets the learner have
            // another try at the same phrase.
            case RecordingAnimFinished when GetRecording(ActivityLayout.CurrentRound) is not null:
                AdvanceRound();
                break;
            case RecordingAnimFinished or RecordingCancelled:
                PlayCurrentStill();
                break;
        }
    }

    private void PlayUserRecording(eAudioType type)
    {
        // The recording is started first because its length decides where the silent clip ends.
        var length = PlayRecording(type, ActivityLayout.CurrentRound);
        ActivityUI.videoBox.PlaySilently(currentPhrase.Start, GetEndOfSilentClip(length));
    }

    /// <summary>Who asks for the clip again need not wait for the actor to begin.</summary>
    private void PlayCurrentVideo(eAudioType type) => PlayClip(
        ActivityUI.videoBox, type == eAudioType.CurrentPhrase ? currentPhrase.Start : currentPhrase.ActorStart, currentPhrase.ActorEnd, type);

    private void ShowComparison(ComparisonPhase phase)
    {
        // A phase change may still arrive after the activity is removed, and must not touch the
        // screen then.
        if (IsRemoved) return;
        // State and interaction are decided separately: CanMark selects the state, while the
        // controls open only in the marking phase itself.
        ActivityLayout.GameState = Comparison!.CanMark ? eGameState.Marking : eGameState.Selection;
        EnableInteraction(phase == ComparisonPhase.Marking);
    }

    private void EnableInteraction(bool enabled)
    {
        ActivityLayout.InteractionEnabled = enabled;
        ActivityUI.UpdateLayout(ActivityLayout);
    }

    private void Mark(int points)
    {
        if (Comparison is not { CanMark: true }) return;
        StopCurrentPlayback();
        AudioManager.PlayInterfaceSound(AudioPlaybackController.SelfMarkCorrect);
        score += points;
        // The distance from 3 is the number of answers counted: 5 points give two right ones, 1
        // point gives two wrong ones, and 3 points give a count of 0.
        AnswerGiven(CurrentKey, points > NeutralMark, zIsRecording: false, zCount: Math.Abs(points - NeutralMark));
        // Completed before AdvanceRound, while CurrentRound still names the last phrase.
        if (ActivityLayout.CurrentRound + 1 == ActivityLayout.RoundCount) CompleteGame(GetScore());
        AdvanceRound();
    }

    private void AdvanceRound()
    {
        // Incremented before the comparison: with ten phrases, the round with index 9 makes it 10
        // and ends the pass.
        var isOver = ++ActivityLayout.CurrentRound == ActivityLayout.RoundCount;
        if (IsRecordingPass)
        {
            if (isOver)
            {
                // Reported before the state changes. The index then returns to 0, and RunGame,
                // finding the recording pass over, begins the comparison of the first phrase.
                ReportProgress(nameof(eGameState.Recording));
                (ActivityLayout.CurrentRound, ActivityLayout.GameState) = (0, eGameState.Selection);
            }
            RunGame();
        }
        else
        {
            // The index has already moved on during this pause, so the phrase just marked can no
            // longer be reached through CurrentKey.
            After(GAME_PAUSE_DELAY, isOver ? EndGame : RunGame);
        }
        ReportProgress(ActivityLayout.GameState.ToString());
    }
}
