using static Norvi.app.events.game.AudioButtonEvent.eButtonID;
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using RecallButton = Norvi.app.events.game.RecallButtonEvent.eButtonID;

namespace Norvi.app.activities.game;

/// <summary>
/// What the two recall games share. The learner reads a phrase in their own language, says it in the other, compares that with the
/// model and marks it: with a tick it is recalled for good, after a cross it comes again. The game shows and plays the phrases.
/// </summary>
internal sealed class RecallSession<T, U>(GameActivity<T, U> game)
    where T : RecallLayout
    where U : RecallUI<T>
{
    private IActivityKey? topic;
    private RecallList? list;

    /// <summary>Shows <see cref="Current"/>, and lets the learner record when it is there.</summary>
    public required Action RunGame { get; init; }

    /// <summary>Reports the mark of a phrase, with the score before it, and ends with <see cref="AdvanceRound"/>.</summary>
    public required Action<string, bool, float> Marked { get; init; }

    /// <summary>Leads to the score screen.</summary>
    public required Action EndGame { get; init; }

    /// <summary>Until then there is no result to report.</summary>
    public bool HasStarted => list is not null;

    public string Current => list!.Current;

    /// <summary>Phrases of the topic that are recalled, in this game or an earlier one.</summary>
    public int RoundNumber => list?.Recalled ?? 0;

    public bool RoundPriority => RoundNumber is 1 or 5 or 10 or 15;

    public IScoreSheet Score => list is null ? ScoreSheet.Empty : ScoreSheet.GetSheet(list.Score);

    private T Layout => game.ActivityLayout;

    private U Screen => game.ActivityUI;

    /// <param name="played">The topic.</param>
    /// <param name="phrases">Those of its phrases that the game can play.</param>
    /// <param name="playRecording">See <see cref="Comparison"/>.</param>
    /// <param name="playModel">Likewise.</param>
    public void Start(IActivityKey played, IReadOnlyList<string> phrases, Action<eAudioType> playRecording, Action<eAudioType> playModel)
    {
        (topic, list) = (played, new RecallList(played, phrases, GameTypeUtility.RoundCount(game.GameActivityType)));
        Layout.SetCardCount(list.Count);
        Layout.SwitchText(true);
        game.Comparison = new Comparison
        {
            Buttons = () => Screen.PhraseComparisonUI,
            PlayRecording = playRecording,
            PlayModel = playModel,
            PhaseChanged = phase =>
            {
                // Who has made up their mind need not wait for the end of a replay.
                Screen.ActivateAnswerButtons(game.Comparison!.CanMark);
                Screen.EnableCard(phase == ComparisonPhase.Marking);
            },
        };
    }

    public void ButtonPressed(RecallButton button)
    {
        switch (button)
        {
            case RecallButton.StartGame:
                game.KeepMicrophoneOpen();
                game.ShowGame(BeginRound);
                break;
            case RecallButton.ScoreGood or RecallButton.ScoreBad:
                Mark(button == RecallButton.ScoreGood);
                break;
            case RecallButton.RepeatUser:
                game.Comparison!.ReplayRecording();
                break;
            case RecallButton.RepeatAudio:
                game.Comparison!.ReplayModel();
                break;
            case RecallButton.ResetGame:
                ShowResetGameModal();
                break;
            default:
                Log.Warning($"RecallActivity.RecallButtonEventHandler: Hitting default {button}");
                break;
        }
    }

    public void AudioButtonEventHandler(AudioButtonEvent step)
    {
        switch (step.ButtonID)
        {
            case RecordingPressed:
                game.StopCurrentPlayback();
                break;
            case RecordingFinished:
                Screen.EnableAudioButton(!game.KeepRecording(step));
                break;
            case RecordingAnimFinished when game.GetRecording() is not null:
                ProgressRound();
                break;
        }
    }

    /// <summary>The learner has seen or heard their mark.</summary>
    public void AdvanceRound()
    {
        game.ReportProgress();
        if (list!.Count > 0) BeginRound();
        else EndGame();
    }

    private void BeginRound()
    {
        Layout.SwitchText(true);
        Screen.ActivateAudioButton(true);
        Screen.EnableAudioButton(false);
        RunGame();
    }

    private void ProgressRound()
    {
        Layout.SwitchText(false);
        Screen.UpdateLayout(Layout);
        Screen.ActivateAudioButton(false);
        game.Comparison!.Begin();
    }

    private void Mark(bool isGood)
    {
        if (!game.Comparison!.CanMark) return;
        game.StopCurrentPlayback();
        var (phrase, scoreBefore) = (list!.Current, list.Score);
        list.Mark(isGood);
        Layout.SetCardCount(list.Count);
        Screen.UpdateLayout(Layout);
        Marked(phrase, isGood, scoreBefore);
        if (list.Count == 0) game.CompleteGame(Score);
    }

    private void ShowResetGameModal() => ModalManager.SendOKCancelModalRequest(
        PhraseKey_Recall, PhraseKey_RecallResetConfirmation, PhraseKey_Reset, PhraseKey_DontReset, Reset, null,
        SpriteAssets.UIAssets?.Find("UIAtlas/ActivityIcon-Recall")).RunWithoutAwait();

    private void Reset()
    {
        if (topic is null) return;
        RecallList.ClearMarks(topic);
        game.Restart();
    }
}
