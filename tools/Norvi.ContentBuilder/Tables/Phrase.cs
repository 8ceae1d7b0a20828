namespace Norvi.ContentBuilder.Tables;

/// <summary>A phrase in all languages.</summary>
/// <param name="Row">Where it stands, for messages.</param>
/// <param name="Key">Its name in the application, in all files.</param>
/// <param name="Picture">The icon that shows it; empty for what is only heard.</param>
public sealed record Phrase(TabRow Row, string Key, string Picture, IReadOnlyDictionary<Language, PhraseText> Texts)
{
    /// <summary>Lines of a dialogue come in pairs: the question ends in "_1", the answer in "_2".</summary>
    public bool IsQuestion => Key.EndsWith("_1") && IsDialogue;

    public bool IsDialogue => Key.Count(character => character == '_') == 2;

    /// <summary>What the two lines of a dialogue have in common.</summary>
    public string DialogueKey => Key[..Key.LastIndexOf('_')];
}

/// <summary>A phrase in one language, and how it is read where the script is not Latin.</summary>
public sealed record PhraseText(string Text, string? Transliteration);
