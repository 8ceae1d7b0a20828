using System.Globalization;

namespace Norvi.app.ui.search;

/// <summary>
/// Leaves of a text what people remember of it: its letters without accents, all in upper case. I, i, İ and ı are one letter:
/// Turkish pairs them in another way than the languages whose names are searched for.
/// </summary>
public sealed class CaseInsensitiveSanitizer : ITrieSanitizer
{
    public CultureInfo CultureInfo { get; } = CultureInfo.CurrentCulture;

    public string Sanatize(string text)
    {
        text = SearchSpelling.Simplify(text);
        return string.Create(text.Length, (text, CultureInfo.TextInfo), static (letters, from) =>
        {
            // Letter by letter: no text becomes longer by its case.
            for (var index = 0; index < letters.Length; index++) letters[index] = from.TextInfo.ToUpper(from.text[index]);
            letters.Replace('İ', 'I');
            letters.Replace('ı', 'I');
        });
    }

    /// <summary>Whatever the case; accents count here.</summary>
    public bool StartsWith(string text, string start) => WithOneI(text).StartsWith(WithOneI(start), ignoreCase: true, CultureInfo);

    private static string WithOneI(string text) => text.Replace('I', 'i').Replace('İ', 'i').Replace('ı', 'i');
}
