namespace Norvi.util.language;

public static class LanguageExtensions
{
    /// <summary>The key of the language's name in the language of the interface.</summary>
    public static GUIPhraseKey GetPhraseKey(this Language language) => GUIPhraseKey.FromString("pk_" + language);

    public static bool IsUnknown(this Language language) => language == Language.Unknown;
}
