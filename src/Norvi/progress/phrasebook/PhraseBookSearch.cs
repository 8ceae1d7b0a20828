namespace Norvi.app.user;

/// <summary>Finds rows by the beginnings of their words; in languages without spaces, by their characters.</summary>
internal sealed class PhraseBookSearch(IEnumerable<PhraseBookItem> rows, Language source, Language target)
{
    private readonly (PhraseBookItem Row, string[] Source, string[] Target)[] words =
        [.. rows.Select(row => (row, Tokenise(row.SourcePhrase, source), Tokenise(row.TargetPhrase, target)))];

    /// <summary>The rows that have something of the query, those with most of it first.</summary>
    public IEnumerable<PhraseBookItem> Find(string query)
    {
        var wanted = Tokenise(query, RenderedTextLanguageIdentifier.TryIdentifyLanguage(query));
        // Comparing by the rules of a culture is slow, and most words stand in many rows.
        var compared = new Dictionary<string, bool>();
        return from row in words
               let score = Math.Max(Score(row.Source), Score(row.Target))
               where score > 0
               orderby score descending
               select row.Row;

        int Score(string[] text) => text.Count(IsWanted);

        bool IsWanted(string word) => compared.TryGetValue(word, out var known)
            ? known
            : compared[word] = wanted.Any(start => word.StartsWith(start, StringComparison.CurrentCulture));
    }

    private static string[] Tokenise(string text, Language language)
    {
        if (!Languages.IsSpaceDelimitedText(language)) return [.. WithoutPunctuation(text).Distinct().Select(char.ToString)];
        // It is written with a hyphen as often as without.
        var pieces = text.ToLower().Replace("wifi", "wi fi", StringComparison.Ordinal).Split(' ', '-');
        return [.. pieces.Select(WithoutPunctuation).Distinct()];
    }

    private static string WithoutPunctuation(string text) => string.Concat(text.Where(character => !char.IsPunctuation(character)));
}
