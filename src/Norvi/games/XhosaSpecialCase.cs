/*
 * Finds the clash by putting the phrase keys into a set and looking for both constants, in Xhosa
 * alone; the overload for an answer adds the correct key to the others first.
 */
namespace Norvi.app.activities.game;

/// <summary>In Xhosa the phrases for "help" and "please" are too much alike.</summary>
public sealed class XhosaSpecialCase(IActivityContext mContext) : IPhraseSelectSpecialCase
{
    public const string PK_HELP = "help";
    public const string PK_PLEASE = "please";

    public bool Check(IEnumerable<string> phraseKeys)
    {
        if (mContext.Language != Language.Xhosa) return false;
        var keys = phraseKeys.ToHashSet();
        return keys.Contains(PK_HELP) && keys.Contains(PK_PLEASE);
    }

    public bool Check(string correctPhraseKey, IEnumerable<string> otherPhraseKeys) => Check(otherPhraseKeys.Append(correctPhraseKey));
}
