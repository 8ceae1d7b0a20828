namespace Norvi.app.activities.game;

/// <summary>Phrases that must not be shown together.</summary>
public interface IPhraseSelectSpecialCase
{
    /// <returns>Whether the phrases must not be shown together.</returns>
    bool Check(IEnumerable<string> phraseKeys);

    /// <returns>Whether the phrase that is asked for must not be shown together with the others, or they with each other.</returns>
    bool Check(string correctPhraseKey, IEnumerable<string> otherPhraseKeys);
}
