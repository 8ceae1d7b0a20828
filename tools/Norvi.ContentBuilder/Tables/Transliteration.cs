/*
 * Replaces Cyrillic letters one by one from a fixed table and leaves other characters as they are;
 * PhraseTable uses it where a cell gives no reading.
 */
using System.Text;

namespace Norvi.ContentBuilder.Tables;

/// <summary>Latin letters for Cyrillic ones.</summary>
public static class Transliteration
{
    /// <summary>
    /// Letters and their Latin forms alternate; a "-" is trimmed to an empty string, so that letter
    /// vanishes.
    /// </summary>
    private static readonly Dictionary<char, string> Letters =
        ("а a б b в v г g д d е e ё yo ж zh з z и i й y к k л l м m н n о o п p "
            + "р r с s т t у u ф f х kh ц ts ч ch ш sh щ shch ъ - ы y ь - э e ю yu я ya")
            .Split(' ').Chunk(2).ToDictionary(pair => pair[0][0], pair => pair[1].Trim('-'));

    /// <returns>Null when the text has no Cyrillic letter.</returns>
    public static string? OfCyrillic(string text)
    {
        if (!text.Any(character => Letters.ContainsKey(char.ToLowerInvariant(character))))
            return null;
        var latin = new StringBuilder();
        foreach (var character in text)
        {
            var letter = Letters.GetValueOrDefault(char.ToLowerInvariant(character), character.ToString());
            // Only the first Latin letter becomes a capital: "Щ" gives "Shch". The length check
            // keeps "Ь", which gives nothing, from being indexed.
            latin.Append(char.IsUpper(character) && letter.Length > 0 ? char.ToUpperInvariant(letter[0]) + letter[1..] : letter);
        }

        return latin.ToString();
    }
}
