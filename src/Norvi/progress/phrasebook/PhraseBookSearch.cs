namespace Norvi.app.user;

/// <summary>Finds rows by the beginnings of their words; in languages without spaces, by their characters.</summary>
internal sealed class PhraseBookSearch(IEnumerable<PhraseBookItem> rows, Language source, Language target)
{
    private readonly (PhraseBookItem Row, string[] Source, string[] Target)[] words =
        [.. rows.Select(row => (row, Tokenise(row.SourcePhrase, source), Tokenise(row.TargetPhrase, target)))];

    /// <summary>The rows that have something of the query, those with most of it first.</summary>
    public IEnumerable<PhraseBookItem> Find(string query)
    {
        string[] wanted = [.. Tokenise(query, RenderedTextLanguageIdentifier.TryIdentifyLanguage(query)).Select(WithoutPunctuation)];
        // Comparing by the rules of a culture is slow, and most words stand in many rows.
        var compared = new Dictionary<string, bool>();
        return from row in words
               let score = Math.Max(Score(row.Source), Score(row.Target))
               where score > 0
               orderby score descending, HasAsTyped(row.Row) descending
               select row.Row;

        // Whoever types "thé" finds tea before all that begins with "the".
        bool HasAsTyped(PhraseBookItem row) =>
            row.SourcePhrase.Contains(query, StringComparison.OrdinalIgnoreCase) || row.TargetPhrase.Contains(query, StringComparison.OrdinalIgnoreCase);

        int Score(string[] text) => text.Count(IsWanted);

        bool IsWanted(string word) => compared.TryGetValue(word, out var known)
            ? known
            : compared[word] = BeginningsOf(word).Any(part => wanted.Any(start => part.StartsWith(start, StringComparison.CurrentCulture)));
    }

    /// <summary>The words as they are typed, but for those that are nothing but marks.</summary>
    private static string[] Tokenise(string text, Language language)
    {
        // "Wi-fi" is written with a hyphen as often as without.
        IEnumerable<string> pieces = Languages.IsSpaceDelimitedText(language)
            ? SearchSpelling.Simplify(text).ToLower().Replace("wifi", "wi fi", StringComparison.Ordinal).Split(' ', '-')
            : text.Select(char.ToString);
        return [.. pieces.Where(piece => !string.IsNullOrWhiteSpace(WithoutPunctuation(piece))).Distinct()];
    }

    /// <summary>A word is found with its marks left out, and after each of them: "l'uomo" by "luomo" and by "uomo".</summary>
    private static IEnumerable<string> BeginningsOf(string word)
    {
        yield return WithoutPunctuation(word);
        for (var place = 1; place < word.Length; place++)
        {
            if (char.IsPunctuation(word[place - 1]) && !char.IsPunctuation(word[place])) yield return WithoutPunctuation(word[place..]);
        }
    }

    private static string WithoutPunctuation(string text) => string.Concat(text.Where(character => !char.IsPunctuation(character)));
}
