using System.Globalization;
using System.Text;

namespace Norvi.app.ui.search;

/// <summary>
/// Leaves of a text what people remember of it: its letters without accents, all in upper case. I, i, İ and ı are one letter:
/// Turkish pairs them in another way than the languages whose names are searched for. So are Arabic letters that differ by a hamza, by
/// their shape within the word, or only in careful writing.
/// </summary>
public sealed class CaseInsensitiveSanitizer : ITrieSanitizer
{
    public CultureInfo CultureInfo { get; } = CultureInfo.CurrentCulture;

    public string Sanatize(string text)
    {
        if (!Ascii.IsValid(text)) text = WithoutAccents(text);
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

    private static string WithoutAccents(string text)
    {
        try
        {
            text = text.Normalize(NormalizationForm.FormKD);
        }
        catch (ArgumentException)
        {
            // Half a character can't be taken apart. The rest is found all the same.
        }
        return ArabicSpelling.Simplify(string.Concat(text.Where(part =>
            char.GetUnicodeCategory(part) is not (UnicodeCategory.NonSpacingMark or UnicodeCategory.Format))));
    }
}
