namespace Norvi.ContentBuilder.Tables;

/// <summary>A phrase in all languages.</summary>
/// <param name="Row">Where it stands, for messages.</param>
/// <param name="Key">Its name in the application, in all files.</param>
/// <param name="Recording">The name of its recordings: the key in the topic from which others borrow it.</param>
/// <param name="Picture">The icon that shows it; empty for what is only heard.</param>
public sealed record Phrase(TabRow Row, string Key, string Recording, string Picture, IReadOnlyDictionary<Language, PhraseText> Texts)
{
    /// <summary>Whether it is a line of a dialogue: a question, which ends in "_1", or its answer, "_2".</summary>
    public bool IsDialogue => Key.Count(character => character == '_') == 2;

    /// <summary>The name of its scene in a video, which is what the lines of a dialogue have in common.</summary>
    public string SceneKey => IsDialogue ? Key[..Key.LastIndexOf('_')] : Key;
}

/// <summary>A phrase in one language, and how it is read where the script is not Latin.</summary>
public sealed record PhraseText(string Text, string? Transliteration);
