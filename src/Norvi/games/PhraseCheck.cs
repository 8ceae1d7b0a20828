namespace Norvi.app.activities.game;

/// <summary>What a game can do with a phrase.</summary>
internal enum PhraseUse
{
    Usable,

    /// <summary>It lacks a text that the game shows.</summary>
    Unusable,

    /// <summary>It lacks a language. That is a fault of the topic.</summary>
    Invalid,
}

/// <summary>Decides which phrases of a topic can be played.</summary>
/// <param name="isVideoGame">Videos say what the texts do not: such games need a text to learn, and take it from wherever there is one.</param>
/// <param name="isLanguageDependent">The topic exists in one language only, and its phrases have no translation.</param>
internal sealed class PhraseCheck(bool isVideoGame, bool isLanguageDependent)
{
    /// <param name="target">The phrase in the language that is learned.</param>
    /// <param name="source">The phrase in the language of the interface. A video game gets one in any case.</param>
    public PhraseUse Judge(PhraseData? target, ref PhraseData? source)
    {
        if (target is null) return PhraseUse.Invalid;
        if (isVideoGame)
        {
            source ??= target;
            FillTarget(target);
            FillTarget(source);
            return PhraseUse.Usable;
        }
        if (source is null && !isLanguageDependent) return PhraseUse.Invalid;
        var isTranslated = isLanguageDependent || !string.IsNullOrEmpty(source!.ScriptSource);
        return isTranslated && !string.IsNullOrEmpty(target.ScriptTarget) ? PhraseUse.Usable : PhraseUse.Unusable;
    }

    private static void FillTarget(PhraseData phrase)
    {
        if (phrase.ScriptTarget is null) phrase.ReplaceTargetWithSource();
    }
}
