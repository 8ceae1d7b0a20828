using System.Globalization;
using System.Text;

namespace Norvi.shared.models;

/// <summary>Texts as they are typed into a search: people leave out what their keyboard lacks, and what they don't remember.</summary>
public static class SearchSpelling
{
    /// <summary>Lengthens an Arabic word and says nothing.</summary>
    private const char Stretch = 'ـ';

    /// <summary>
    /// Leaves out accents and vowel signs, writes joined letters as two, and takes Arabic letters for one that differ by a hamza, by their
    /// shape within the word, or only in careful writing. The case stays.
    /// </summary>
    public static string Simplify(string text)
    {
        if (Ascii.IsValid(text)) return text;
        try
        {
            text = text.Normalize(NormalizationForm.FormKD);
        }
        catch (ArgumentException)
        {
            // Half a character can't be taken apart. The rest is found all the same.
        }
        return string.Concat(text.Where(letter => !IsSign(letter)).Select(Spell));
    }

    private static bool IsSign(char letter) =>
        letter == Stretch || char.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.Format;

    private static string Spell(char letter) => letter switch
    {
        'œ' or 'Œ' => "oe",
        'æ' or 'Æ' => "ae",
        'ß' or 'ẞ' => "ss",
        'ٱ' => "ا",
        'ى' => "ي",
        'ة' => "ه",
        _ => letter.ToString(),
    };
}
