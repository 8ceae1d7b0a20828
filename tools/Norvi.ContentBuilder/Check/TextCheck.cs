/*
 * Reads the finished text database and counts, for each language, the texts that have an English
 * counterpart with the same placeholders in the same order. The first language of the list must be
 * English, as the others are measured against it.
 */
using Norvi.ContentBuilder.Catalogue;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Check;

/// <summary>Looks whether the finished database speaks every interface language in full.</summary>
public sealed class TextCheck(Workplace place, InterfaceTexts texts)
{
    public IEnumerable<string> Problems()
    {
        var rows = BundleFile.Query(File.ReadAllBytes(Path.Combine(place.Pack, TextPiece.File)),
            "SELECT p.language_id, k.phrase_key, p.source FROM phrases p JOIN phrase_keys k ON k.id = p.key_id");
        // The boxed value is a long and must be unboxed as such before it can become an int.
        var found = rows.ToLookup(row => (int)(long)row[0], row => (Key: (string)row[1], Text: (string)row[2]));
        var english = found[texts.Languages.First().Number].ToDictionary(row => row.Key, row => row.Text);
        foreach (var language in texts.Languages)
        {
            var same = found[language.Number].Count(row => english.TryGetValue(row.Key, out var text)
                && InterfaceTexts.Placeholders(row.Text).SequenceEqual(InterfaceTexts.Placeholders(text)));
            // Without the test for 0, a database with no texts would pass, as 0 of 0 match.
            if (same == 0 || same != english.Count)
                yield return $"{TextPiece.File}: only {same} of {english.Count} {language.Member} texts match the English ones";
        }
    }
}
