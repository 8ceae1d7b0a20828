namespace Norvi.app.ui;

/// <summary>Guesses the language of a text from the script it is written in.</summary>
public static class RenderedTextLanguageIdentifier
{
    private const string ProductName = "Norvi";

    /// <summary>Ranges of UTF-16 code units, in ascending order.</summary>
    private static readonly (char First, char Last, Language Language)[] Scripts =
    [
        ('\u0020', '\u007F', Language.British_English),
        ('\u0530', '\u058F', Language.Armenian),
        ('\u0590', '\u05FF', Language.Hebrew),
        ('\u0600', '\u06FF', Language.Arabic),
        ('\u0750', '\u077F', Language.Arabic),
        ('\u08A0', '\u08FF', Language.Arabic),
        ('\u0900', '\u097F', Language.Hindi),
        ('\u0980', '\u09FF', Language.Bengali),
        ('\u0A00', '\u0A7F', Language.Punjabi_India),
        ('\u0A80', '\u0AFF', Language.Gujarati),
        ('\u0B00', '\u0B7F', Language.Oriya),
        ('\u0B80', '\u0BFF', Language.Tamil),
        ('\u0C00', '\u0C7F', Language.Telugu),
        ('\u0C80', '\u0CFF', Language.Kannada),
        ('\u0D80', '\u0DFF', Language.Sinhala),
        ('\u0E00', '\u0E7F', Language.Thai),
        ('\u0F00', '\u0FFF', Language.Tibetan),
        ('\u1000', '\u109F', Language.Burmese),
        ('\u10A0', '\u10FF', Language.Georgian),
        ('\u110F', '\u11FF', Language.Korean),
        ('\u1200', '\u137F', Language.Amharic),
        ('\u1780', '\u17FF', Language.Khmer),
        ('\u19E0', '\u19FF', Language.Khmer),
        ('\u1CD0', '\u1CFF', Language.Hindi),
        ('\u3040', '\u309F', Language.Japanese),
        ('\u30A0', '\u30FF', Language.Japanese),
        ('\u4E00', '\u9FFF', Language.Chinese_Mandarin),
        ('\uA8E0', '\uA8FF', Language.Hindi),
        ('\uA9E0', '\uA9FF', Language.Burmese),
        ('\uAA60', '\uAA7F', Language.Burmese),
        ('\uAC00', '\uD7AF', Language.Korean),
        ('\uFB50', '\uFDFD', Language.Arabic),
        ('\uFE70', '\uFEFF', Language.Arabic),
    ];

    /// <summary>Unknown when the character belongs to no script that only one language of the table uses.</summary>
    public static Language GetRenderedTextLanguage(char codeUnit)
    {
        var (low, high) = (0, Scripts.Length - 1);
        while (low <= high)
        {
            var middle = (low + high) / 2;
            var (first, last, language) = Scripts[middle];
            if (codeUnit < first) high = middle - 1;
            else if (codeUnit > last) low = middle + 1;
            else return language;
        }
        return Language.Unknown;
    }

    /// <summary>The language that most letters speak for. Of each three, only the first is looked at.</summary>
    public static Language TryIdentifyLanguage(string? text)
    {
        if (string.IsNullOrEmpty(text)) return Language.Unknown;
        var sampled = text.Replace(ProductName, "", StringComparison.Ordinal);
        // In the order of their first letter, so that the first one met wins a draw.
        var counts = new List<(Language Language, int Count)>();
        for (var index = 0; index < sampled.Length; index++)
        {
            if (IsNoLetter(sampled[index])) continue;
            var language = GetRenderedTextLanguage(sampled[index]);
            var known = counts.FindIndex(entry => entry.Language == language);
            if (known < 0) counts.Add((language, 1));
            else counts[known] = (language, counts[known].Count + 1);
            index += 2;
        }
        // Foreign words and names are often written in Latin letters.
        if (counts.Count > 1) counts.RemoveAll(entry => entry.Language == Language.British_English);
        return counts.Count == 0 ? Language.Unknown : counts.MaxBy(entry => entry.Count).Language;
    }

    private static bool IsNoLetter(char codeUnit) =>
        char.IsDigit(codeUnit) || char.IsPunctuation(codeUnit) || char.IsWhiteSpace(codeUnit) || char.IsSymbol(codeUnit) || char.IsSeparator(codeUnit);
}
