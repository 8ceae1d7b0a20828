namespace Norvi.app.activities.game;

/// <summary>The state of the speaking game. <see cref="ScoredGame.RoundCount"/> is the present round, counted from 1.</summary>
public sealed class SpeakingGameLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : ScoredGame(gameContext, forcedLayout)
{
    /// <summary>In place of the index of a card.</summary>
    public const int None = -1;

    public SpeakingGameActivity.eGameState State { get; private set; }

    /// <summary>The card whose phrase is being recorded.</summary>
    public int SelectedButton { get; private set; } = None;

    public int PreviousButton { get; private set; } = None;

    /// <summary>Each has a recording of its own.</summary>
    public int NumberOfRounds => AudioRecordingGuids.Length;

    /// <summary>Cards on the table in a round.</summary>
    public int CardCount { get; set; }

    /// <summary>Transliterations are to be shown.</summary>
    public bool TransliterationsPresent { get; private set; }

    /// <summary>The names of the learner's recordings, by card; null where there is none yet.</summary>
    public string?[] AudioRecordingGuids { get; private set; } = [];

    /// <summary>The wrong cards that were picked in this round.</summary>
    public List<int> IncorrectCards { get; } = [];

    /// <summary>The right card, once it has been picked.</summary>
    public int CorrectAnswer { get; set; } = None;

    public void SetState(SpeakingGameActivity.eGameState state) => State = state;

    public void SetSelectedButton(int card) => (PreviousButton, SelectedButton) = (SelectedButton, card);

    public void SetNumberOfRounds(int rounds) => AudioRecordingGuids = new string?[rounds];

    public void SetTransliterations(bool present) => TransliterationsPresent = present;
}
