/*
 * Holds what the phrase practice shows: its stage, the phrase on show with its texts, and whether
 * transliterations are wanted. The marking flag that the shared practice code reads is derived
 * from State, so the two can't disagree. SetPhrase replaces the key and its texts together.
 */
using static Norvi.app.activities.game.PhrasePracticeActivity;

namespace Norvi.app.activities.game;

/// <summary>The state of the phrase practice.</summary>
public class PhrasePracticeLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : PracticeLayout(gameContext, forcedLayout)
{
    public ActivityPage.ePage CurrentPage { get; private set; }

    public eGameState State { get; set; }

    public override bool IsMarking
    {
        get => State == eGameState.Marking;
        // False leads to Recording from whatever state came before.
        set => State = value ? eGameState.Marking : eGameState.Recording;
    }

    public string? PreviousPhraseKey { get; private set; }
    public string? TargetPhrase { get; private set; }

    /// <summary>Null for the letters of a script, and where the phrase has no translation.</summary>
    public string? SourcePhrase { get; private set; }

    public string? Transliteration { get; private set; }

    /// <summary>Transliterations are to be shown.</summary>
    public bool TransliterationsPresent { get; private set; }

    public override void Initialise(ActivityPage.ePage page) => CurrentPage = page;

    public void SetTransliterations(bool present) => TransliterationsPresent = present;

    public void SetPhrase(string phraseKey, PhraseDatabase database)
    {
        var target = database.GetPhraseData(GameContext.Target, phraseKey);
        // Where the database returns null, the texts become null too. The old key moves to
        // PreviousPhraseKey: after "a" then "b" it is "a", and choosing "b" again makes both "b".
        var source = GameContext.AlphabetTopic ? null : database.GetPhraseData(GameContext.Source, phraseKey);
        (PreviousPhraseKey, PhraseKey) = (PhraseKey, phraseKey);
        (TargetPhrase, Transliteration, SourcePhrase) = (target?.ScriptSource, target?.Transliteration, source?.ScriptSource);
    }
}
