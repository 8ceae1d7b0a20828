namespace Norvi.Service.Content;

/// <summary>A phrase that was found, in the two languages that were asked for.</summary>
internal sealed record FoundPhrase(Phrase Phrase, PhraseText Source, PhraseText Target);

/// <summary>Finds phrases by a part of their text.</summary>
internal sealed class PhraseIndex(IReadOnlyList<Phrase> phrases)
{
    private const int MostResults = 50;

    /// <summary>Each text in the form in which it is compared, made once.</summary>
    private readonly List<(Phrase Phrase, Dictionary<long, (string Source, string Target)> Folded)> entries =
        [.. phrases.Select(phrase => (phrase, phrase.Texts.ToDictionary(
            text => text.Key, text => (Fold(text.Value.Source), Fold(text.Value.Target)))))];

    /// <summary>
    /// Phrases with the text in one of both languages, accents and letter case aside. Those that have it as whole words come first, and
    /// of equals those with the accents that were typed.
    /// </summary>
    public List<FoundPhrase> Search(string text, long source, long target)
    {
        text = text.Trim();
        var wanted = Fold(text).Trim();
        if (wanted.Length == 0) return [];
        var whole = new List<Phrase>();
        var parts = new List<Phrase>();
        foreach (var (phrase, folded) in entries)
        {
            if (!folded.TryGetValue(source, out var inSource) || !folded.TryGetValue(target, out var inTarget)) continue;
            var match = Max(Compare(inSource.Source, wanted), Compare(inTarget.Target, wanted));
            if (match == Match.Words) whole.Add(phrase);
            else if (match == Match.Part) parts.Add(phrase);
        }
        return
        [
            .. whole.OrderByDescending(HasAsTyped).Concat(parts.OrderByDescending(HasAsTyped))
                .Select(phrase => new FoundPhrase(phrase, phrase.Texts[source], phrase.Texts[target]))
                // Topics share phrases; whoever searches wants to see each once.
                .DistinctBy(found => (found.Phrase.Code, found.Source, found.Target))
                .Take(MostResults),
        ];

        bool HasAsTyped(Phrase phrase) =>
            phrase.Texts[source].Source.Contains(text, StringComparison.OrdinalIgnoreCase)
            || phrase.Texts[target].Target.Contains(text, StringComparison.OrdinalIgnoreCase);
    }

    private static string Fold(string text) => SearchSpelling.Simplify(text).ToLowerInvariant();

    private static Match Max(Match one, Match other) => one > other ? one : other;

    private static Match Compare(string text, string wanted)
    {
        var best = Match.None;
        for (var at = text.IndexOf(wanted, StringComparison.Ordinal); at >= 0; at = text.IndexOf(wanted, at + 1, StringComparison.Ordinal))
        {
            best = Match.Part;
            var end = at + wanted.Length;
            if ((at == 0 || !char.IsLetterOrDigit(text[at - 1])) && (end == text.Length || !char.IsLetterOrDigit(text[end])))
                return Match.Words;
        }
        return best;
    }

    private enum Match
    {
        None,
        Part,
        Words,
    }
}
