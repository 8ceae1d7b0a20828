/*
 * Plays the speaking game in two phases, with the state on the layout deciding what a picked card
 * or the end of a sound means. PrepareGame draws the phrases, the start button opens the recording
 * phase, and NextStage leads to PrepareSecondPhase, which shuffles playbackOrder. RunGame then
 * deals a board for each round and waits for a pick. The numbers in playbackOrder index both
 * correctPhraseKeys and the recordings, so the phrases must keep their order once recording has
 * begun.
 */
using static Norvi.app.activities.game.GameVoice;
using static Norvi.app.activities.game.SpeakingGameLayout;

namespace Norvi.app.activities.game;

/// <summary>
/// The learner records five phrases. Then each round plays one of these recordings, and they find its picture among nine.
/// </summary>
public sealed partial class SpeakingGameActivity : StandardCardGameActivity<SpeakingGameLayout, SpeakingGameUI>
{
    private const int MostCards = 9;
    private const int PauseBetweenBoards = 50;

    /// <summary>The phrases that the learner records, by their cards in the first phase.</summary>
    private List<string> correctPhraseKeys = [];

    /// <summary>Which of them each round asks for.</summary>
    private List<int> playbackOrder = [];

    /// <summary>The card that is asked for.</summary>
    private int correctIndex;

    public enum eGameState
    {
        /// <summary>No card was chosen yet.</summary>
        Recording = 0,

        /// <summary>The microphone is being opened, or a recording has just ended.</summary>
        RecordingDisabled = 1,

        /// <summary>A card flies up or back, or says its phrase for the first time.</summary>
        RecordingTransition = 2,
        RecordingEnabled = 3,
        RecordingInProgress = 4,

        /// <summary>The chosen phrase has a recording, which another would replace.</summary>
        ReRecrodingEnabled = 5,

        /// <summary>All phrases are recorded, and none is chosen.</summary>
        RecordingDefault = 6,
        SelectionEnabled = 7,
        SelectionDisabled = 8,
        SelectionTransition = 9,
    }

    public override GameType GameActivityType => GameType.SpeakingGame;

    protected override CardGameVoices Voices { get; } = new(Picked: Secondary, Yes: Primary, No: Primary, WellDone: Secondary);

    /// <summary>
    /// Goes through two lists: with playbackOrder 3, 0, 4, 1, 2 and Round 1 it gives phrase 0. It
    /// can't be read before PrepareSecondPhase has filled playbackOrder.
    /// </summary>
    protected override string AskedPhrase => correctPhraseKeys[playbackOrder[Round]];

    protected override int RoundCount => ActivityLayout.NumberOfRounds;

    private eGameState state => ActivityLayout.State;

    public override Task Initialise(SpeakingGameLayout? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(layout);
        (ActivityLayout, ActivityUI) = (layout, new SpeakingGameUI());
        // A first value, so that RoundCount can be read early; PrepareGame replaces it with the
        // number of phrases really drawn.
        layout.SetNumberOfRounds(base.RoundCount);
        return base.Initialise(layout, context);
    }

    public override int GetCardCountOnRound(int round) => LimitCards(MostCards);

    /// <summary>
    /// Counts recordings in the first phase, in whatever order they were made, and rounds in the
    /// second.
    /// </summary>
    protected override int GetRoundNumber() => state.IsRecording() ? ActivityLayout.AudioRecordingGuids.Count(name => name is not null) : Round;

    protected override bool RoundPriority() => GetRoundNumber() is 1 or 3 or 5;

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        SetStartEvent(new SpeakingGameButtonEvent(SpeakingGameButtonEvent.eButtonID.StartGame));
        eventRegister.RegisterEventHandler(WhilePlaying<SpeakingGameButtonEvent>(SpeakingGameButtonEventHandler));
        // RunGame deals the cards but plays nothing itself; this event starts the recording that
        // the round asks about.
        eventRegister.RegisterEventHandler(WhilePlaying<ImageBoxPanelEvent>(_ => PlayCorrectPhrase()));
        eventRegister.RegisterEventHandler(WhilePlaying<AudioButtonEvent>(AudioButtonEventHandler));
        base.RenewEventRegistry(eventRegister);
    }

    protected override void PrepareGame()
    {
        correctPhraseKeys = WeightedSubset(base.RoundCount);
        ActivityLayout.SetNumberOfRounds(correctPhraseKeys.Count);
        ActivityLayout.SetTransliterations(TransliterationsPresent());
        ActivityLayout.CardCount = CardCount;
    }

    protected override void RunGame()
    {
        // The marks of the last board must go before EnableLayout hands the layout to the UI.
        ActivityLayout.IncorrectCards.Clear();
        ActivityLayout.CorrectAnswer = None;
        ResetTable();
        EnableLayout(eGameState.SelectionDisabled);
        var board = DrawBoard(AskedPhrase);
        correctIndex = board.IndexOf(AskedPhrase);
        DealCards(board);
    }

    protected override void AudioPlaybackCompletionCallback(AudioCompletionState completion)
    {
        ActivityUI.ShowSilence();
        switch (audioType)
        {
            // The guard has to come first. The same sound type occurs in both phases: here its end
            // lets the learner pick a card, while in the first phase it falls to the next case and
            // enables recording.
            case eAudioType.RecordedPhrase when state.IsSelection():
                EnableLayout(eGameState.SelectionEnabled);
                break;
            case eAudioType.CurrentPhrase or eAudioType.RecordedPhrase:
                SetRecordingEnabled();
                break;
            case eAudioType.RecordingTest:
                ProgressRound();
                break;
            default:
                base.AudioPlaybackCompletionCallback(completion);
                break;
        }
    }

    protected internal override void StopCurrentPlayback()
    {
        base.StopCurrentPlayback();
        ActivityUI.ShowSilence();
    }

    protected override void ImageBoxEventHandler(ImageBoxEvent picked)
    {
        if (state.IsRecording())
        {
            TriggerButton(picked.ButtonIndex);
            return;
        }
        var isCorrect = picked.ButtonIndex == correctIndex;
        // Locks the cards before the answer is counted. After a wrong one they open again when the
        // replayed recording ends.
        EnableLayout(eGameState.SelectionDisabled);
        CountAnswer(picked, isCorrect);
        PlayPickedCard(picked, isCorrect);
    }

    protected override void MarkButton(bool isCorrect)
    {
        if (isCorrect) ActivityLayout.CorrectAnswer = selectedIndex;
        else ActivityLayout.IncorrectCards.Add(selectedIndex);
        base.MarkButton(isCorrect);
    }

    protected override void AfterCorrectAnswer() => Cards.DismissCurrentCards(shuffled: false);

    /// <summary>
    /// The replay is also the way back to picking, since its end sets SelectionEnabled.
    /// </summary>
    protected override void AfterWrongAnswer() => PlayCorrectPhrase();

    protected override void TableCleared() => After(PauseBetweenBoards, AdvanceRound);

    protected override void RoundEnded() => ReportProgress(state.ToString());

    private void SpeakingGameButtonEventHandler(SpeakingGameButtonEvent pressed)
    {
        switch (pressed.ButtonID)
        {
            case SpeakingGameButtonEvent.eButtonID.StartGame:
                ShowGame(PrepareFirstPhase);
                break;
            case SpeakingGameButtonEvent.eButtonID.RepeatPhrase:
                TriggerButton(currentlySelected);
                break;
            case SpeakingGameButtonEvent.eButtonID.PlayRecording:
                // Recordings are stored by their card in the first phase, so the second has to
                // translate the round through playbackOrder.
                PlayRecordedClip(state.IsRecording() ? currentlySelected : playbackOrder[Round], eAudioType.RecordedPhrase);
                break;
            case SpeakingGameButtonEvent.eButtonID.NextStage:
                PrepareSecondPhase();
                break;
        }
    }

    private void EnableLayout(eGameState next)
    {
        ActivityLayout.SetState(next);
        // Round starts at 0, the number on the layout at 1.
        ActivityLayout.SetRoundCount(Round + 1);
        ActivityUI.UpdateLayout(ActivityLayout);
    }

    private void PrepareSecondPhase()
    {
        StopCurrentPlayback();
        // The state is set before the full load, so that the layout being loaded is already that
        // of the second phase; RunGame waits until it is built.
        ActivityLayout.SetState(eGameState.SelectionDisabled);
        LoadLayout(fullLoad: true);

        // What was heard a moment ago would be too easy a beginning.
        playbackOrder = [.. Enumerable.Range(0, RoundCount)];
        // If card 4 was heard last, an order that begins with 4 is shuffled again. The pattern
        // asks for two items or more, as a single one could never satisfy the loop.
        do playbackOrder.Shuffle();
        while (playbackOrder is [var first, _, ..] && first == lastRecordedClip);
        WhenBuilt(RunGame);
    }

    /// <summary>The phrase, some of the others that were recorded, and new ones; no text twice.</summary>
    private List<string> DrawBoard(string asked)
    {
        var others = correctPhraseKeys.FindAll(key => key != asked);
        // CardCount - 1 keeps a place for the asked phrase: of nine cards at most eight are other
        // recordings. Math.Max keeps the bound for Next at 1 or more when there are no others.
        var recorded = others.RandomSubset(Math.Min(CardCount - 1, 1 + Dice.Next(Math.Max(1, others.Count))));
        List<string> candidates;
        var draws = 0;
        // Draws again while the check objects, but at most MostDraws times; the last draw is then
        // used as it is.
        do candidates = WeightedSubset(CardCount);
        while (CheckPhraseSelectSpecialCases(asked, [.. candidates, .. recorded]) && ++draws < MostDraws);

        List<string> board = [asked, .. recorded];
        // ExceptBy drops texts already on the board and also repeats among the candidates. With
        // the asked phrase and three recorded ones on a board of nine, five are added; if too few
        // remain, the board is smaller.
        var added = candidates.ExceptBy(board.Select(GetTargetText), GetTargetText).Take(CardCount - board.Count).ToList();
        // Only the new phrases are noted as recent, not the recorded ones.
        added.ForEach(AddRecentPhrase);
        board.AddRange(added);
        board.Shuffle();
        return board;
    }

    private void PlayCorrectPhrase() => PlayRecordedClip(playbackOrder[Round], eAudioType.RecordedPhrase);

    private void PlayRecordedClip(int zRecordedClipIndex, eAudioType type)
    {
        // The index is that of a card in the first phase, not a place on the present board.
        PlayRecording(type, zRecordedClipIndex);
        ActivityUI.ShowRecordingPlays();
    }
}
