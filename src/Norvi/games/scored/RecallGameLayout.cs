/*
 * Holds what the card of the recall game on still pictures shows. RecallGameActivity calls
 * SetupPhrase in each round, then reads the key back to choose the audio and to tell whether a
 * late picture still belongs to the card.
 */
namespace Norvi.app.activities.game;

/// <summary>The state of the recall game.</summary>
public sealed class RecallGameLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : RecallLayout(gameContext, forcedLayout)
{
    /// <summary>The key of the present phrase.</summary>
    public string Phrase { get; private set; } = "";

    public string? Transliteration { get; private set; }

    /// <summary>Transliterations are to be shown.</summary>
    public bool TransliterationsPresent { get; private set; }

    public void SetTransliterations(bool present) => TransliterationsPresent = present;

    /// <summary>
    /// The key is stored even if the database has no target data for it; target text and
    /// transliteration are then null.
    /// </summary>
    public void SetupPhrase(string phraseKey, PhraseDatabase phraseDatabase)
    {
        var target = phraseDatabase.GetPhraseData(GameContext.Target, phraseKey);
        (Phrase, Transliteration) = (phraseKey, target?.Transliteration);
        SetSourcePhrase(GameContext.AlphabetTopic || SameLanguage ? null : phraseDatabase.GetPhraseData(GameContext.Source, phraseKey)?.ScriptSource);
        SetTargetPhrase(target?.ScriptSource);
    }
}
