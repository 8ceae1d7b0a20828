using System.Diagnostics;
using System.Globalization;
using Norvi.shared.models;

namespace Norvi.util.webapi.platform;

/// <summary>Orders languages by their names in the language of the interface.</summary>
public sealed class LanguageOrdering : IComparer<Language>
{
    private readonly Dictionary<Language, int> positions;

    /// <param name="translator">Gives the name of a language in the language of the interface.</param>
    /// <param name="culture">The culture of the language of the interface.</param>
    public LanguageOrdering(Func<Language, string> translator, CultureInfo culture)
    {
        positions = Enum.GetValues<Language>()
            .Where(language => language != Language.Unknown)
            .OrderBy(translator, StringComparer.Create(culture, ignoreCase: true))
            .Select((language, position) => (language, position))
            .ToDictionary(entry => entry.language, entry => entry.position);
    }

    public int Compare(Language x, Language y) =>
        TryFind(x, nameof(x), out var first) && TryFind(y, nameof(y), out var second) ? first.CompareTo(second) : 0;

    private bool TryFind(Language language, string argument, out int position)
    {
        if (positions.TryGetValue(language, out position)) return true;
        Trace.TraceError($"mGUILangTranslationsSortIndices does not contain key for Language {argument}: {language}");
        return false;
    }
}
