/*
 * Keeps the questions and responses as two lists in step, with the selection stored once, as the
 * base's PhraseKey. The index and both line keys are worked out from it at each read, so they
 * change together. SetPhraseKeys has to fill the lists before a line's key is read.
 */
using static Norvi.app.activities.game.DialoguePracticeVideoActivity;

namespace Norvi.app.activities.game;

/// <summary>The state of the dialogue practice. A dialogue goes by the key of its question.</summary>
public sealed class DialoguePracticeVideoLayout(IGameContext gameContext, IForcedLayout? forcedLayout)
    : PracticeLayout(gameContext, forcedLayout), IVideoPracticeLayout
{
    public eGameState State { get; private set; }

    /// <summary>
    /// State has a private setter, so marking is entered and left through this property.
    /// </summary>
    public override bool IsMarking
    {
        get => State == eGameState.Marking;
        set => State = value ? eGameState.Marking : eGameState.Recording;
    }

    public IReadOnlyDictionary<string, PhraseData> SourcePhraseData { get; set; } = new Dictionary<string, PhraseData>();
    public IReadOnlyDictionary<string, PhraseData> TargetPhraseData { get; set; } = new Dictionary<string, PhraseData>();
    public string? VideoFilename { get; set; }

    public IReadOnlyList<string> QuestionPhraseKeys => PhraseKeys;

    /// <summary>Each at the place of its question.</summary>
    public IReadOnlyList<string> ResponsePhraseKeys { get; private set; } = [];

    public int SelectedPhraseIndex
    {
        get => GetPhraseIndex(PhraseKey);
        set => PhraseKey = GetPhraseKey(value);
    }

    public string QuestionKey => QuestionPhraseKeys[SelectedPhraseIndex];

    /// <summary>
    /// With questions [a, b], responses [x, y] and PhraseKey b, the index is 1 and this gives y.
    /// </summary>
    public string ResponseKey => ResponsePhraseKeys[SelectedPhraseIndex];

    /// <summary>Which of the two lines the card shows.</summary>
    public bool ShowQuestion { get; set; } = true;

    public void SetPhraseKeys(IEnumerable<string> questions, IEnumerable<string> responses)
    {
        SetPhraseKeys(questions);
        ResponsePhraseKeys = [.. responses];
    }
}
