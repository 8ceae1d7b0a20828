/*
 * Loads a table of keys and texts for each language that names one, and checks it against the
 * English table before keeping it. The constructor does all the reading and comparing, so the
 * lookups work on tables that have passed. No code looks for English by name: the first language
 * with a text file serves as the model, so the order of the languages matters.
 */
using System.Text.RegularExpressions;

namespace Norvi.ContentBuilder.Tables;

/// <summary>The texts of the interface. Every language has the keys and placeholders of the English ones.</summary>
public sealed partial class InterfaceTexts
{
    /// <summary>
    /// English takes the first entry, so the model language must be added first and nothing may be
    /// removed.
    /// </summary>
    private readonly Dictionary<Language, IReadOnlyDictionary<string, string>> texts = [];

    public InterfaceTexts(Workplace place, IEnumerable<Language> languages)
    {
        List<TabRow>? english = null;
        foreach (var language in languages.Where(language => language.Texts.Length > 0))
        {
            var rows = TabTable.Read(place.Source("texts", language.Texts + ".tsv")).ToList();
            // The first table is also compared with itself, which still finds its malformed rows
            // and repeated keys.
            english ??= rows;
            Compare(english, rows);
            // Compare has already refused repeated keys, on which ToDictionary would throw an
            // exception that names no row.
            texts[language] = rows.ToDictionary(row => row[0], row => Unescape(row[1]));
        }
    }

    public IEnumerable<Language> Languages => texts.Keys;

    public IReadOnlyDictionary<string, string> English => texts.Values.First();

    public IReadOnlyDictionary<string, string> this[Language language] => texts[language];

    /// <summary>A button without a text cannot be seen, so what the interface names has a text in each language.</summary>
    public void Require(string key, string what)
    {
        foreach (var (language, its) in texts)
        {
            if (string.IsNullOrEmpty(its.GetValueOrDefault(key)))
                throw new ContentFault($"{language.Texts}.tsv: {what} has no text under {key}");
        }
    }

    /// <summary>What is filled into a text: everything in braces, and every brace without its partner.</summary>
    public static IEnumerable<string> Placeholders(string text) =>
        PlaceholderPattern().Matches(text).Select(match => match.Value).Order(StringComparer.Ordinal);

    /// <summary>
    /// Goes by position, so the keys must stand in the same order as in English, not merely be
    /// present.
    /// </summary>
    private static void Compare(List<TabRow> english, List<TabRow> rows)
    {
        var keys = new HashSet<string>();
        for (var i = 0; i < rows.Count; i++)
        {
            // Past the end of the English rows the source is null; the key comparison below then
            // throws, so later lines can use it without a check.
            var (row, source) = (rows[i], i < english.Count ? english[i] : null);
            if (row.Cells.Length != 2)
                throw row.Fault("a key and a text are needed, with one tab between them");
            if (!keys.Add(row[0]))
                throw row.Fault($"{row[0]} stands there twice");
            if (row[0] != source?[0])
                throw row.Fault($"{row[0]} stands where the English texts have {source?[0] ?? "ended"}");
            if ((row[1].Length == 0) != (source[1].Length == 0))
                throw row.Fault($"{row[0]} must be empty in all languages or in none");
            // Placeholders come sorted, so a translation may move them: "{0} of {1}" agrees with
            // "{1}: {0}", but "{0} {0}" does not agree with "{0}".
            var (found, wanted) = (string.Join(' ', Placeholders(row[1])), string.Join(' ', Placeholders(source[1])));
            if (found != wanted)
                throw row.Fault($"{row[0]} has the placeholders {found}, in English {wanted}");
            // Line breaks are still written as a backslash and an n here, since Unescape runs only
            // after the comparison.
            if (row[1].Split(@"\n").Length != source[1].Split(@"\n").Length)
                throw row.Fault($"{row[0]} has other line breaks than the English text");
        }

        if (rows.Count < english.Count)
            throw new ContentFault($"{rows[0].File}: {english[rows.Count][0]} is missing");
    }

    private static string Unescape(string text) => text.Replace(@"\n", "\n");

    /// <summary>
    /// Finds "{name}" whole, "{name" up to the next brace or the end of the text, and a lone "}",
    /// so a broken placeholder shows up as a difference.
    /// </summary>
    [GeneratedRegex(@"\{[^{}]*\}?|\}")]
    private static partial Regex PlaceholderPattern();
}
