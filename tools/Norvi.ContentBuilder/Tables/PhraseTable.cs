/*
 * Reads the phrases into sections, one under each heading in brackets, fills the topics that
 * borrow, and then checks every topic. This order matters: borrowing searches the sections already
 * read, and the checks must count borrowed phrases too. A section whose name is no topic's code is
 * read but not checked for size or repeats.
 */
using System.Text.RegularExpressions;

namespace Norvi.ContentBuilder.Tables;

/// <summary>All phrases, topic by topic.</summary>
public sealed partial class PhraseTable
{
    /// <summary>No game opens a topic that has fewer. Both lines of a dialogue count.</summary>
    private const int FewestPhrases = 11;

    private readonly Dictionary<string, List<Phrase>> sections = [];

    public PhraseTable(Workplace place, IReadOnlyList<Language> languages, IReadOnlyList<Topic> topics)
    {
        var section = "";
        foreach (var row in TabTable.Read(place.Source("phrases.txt"), '|'))
        {
            // Matches a row of one cell in brackets: "[food]" opens the section "food", and the
            // rows below it belong there until the next heading.
            if (row.Cells is [['[', .. var name, ']']])
                sections[section = name] = [];
            else if (section.Length == 0)
                throw row.Fault("a phrase stands before the first topic");
            else
                sections[section].Add(Read(row, section, languages, topics.Any(topic => topic.Code == section && topic.IsVideo)));
        }

        // Runs in the order of the topics, and each result is stored before the next topic
        // borrows. A video "bar" that borrows the video "cafe" gets "cafe_01_1" as "bar_01_1",
        // while Recording keeps the old key, so the voice files are shared.
        foreach (var topic in topics.Where(topic => topic.Borrowed.Length > 0))
            sections[topic.Code] = [.. topic.Borrowed.SelectMany(name => Borrow(name, topic))];
        foreach (var topic in topics)
            Check(topic.Code, languages);
    }

    public IReadOnlyList<Phrase> this[Topic topic] => sections[topic.Code];

    /// <summary>What the games say about an answer.</summary>
    public IReadOnlyList<Phrase> Feedback => sections["feedback"];

    private static Phrase Read(TabRow row, string section, IReadOnlyList<Language> languages, bool isVideo)
    {
        if (row.Cells.Length != languages.Count + 1)
            throw row.Fault($"{row.Cells.Length - 1} texts for {languages.Count} languages");
        // The first word is the key and the last one the picture, so a single word serves as both.
        // In the video "cafe", "01_1 cup" gives the key "cafe_01_1" and the picture "cup".
        var name = row[0].Split(' ');
        var key = isVideo ? $"{section}_{name[0]}" : name[0];
        if (!(isVideo ? VideoKey() : PlainKey()).IsMatch(key) || key is "info" or "phrasedb")
            throw row.Fault($"\"{key}\" cannot be a key");
        // Cells belong to languages by position, in the order of the language table; the count
        // checked above keeps Zip from dropping any.
        var texts = languages.Zip(row.Cells.Skip(1)).ToDictionary(pair => pair.First, pair => ReadText(row, pair.Second));
        return new Phrase(row, key, key, section == "feedback" ? "" : name[^1], texts);
    }

    private static PhraseText ReadText(TabRow row, string cell)
    {
        // A cell is "text" or "text=reading". Without a reading, "привет" gets "privet", and a
        // text without Cyrillic letters gets null. An empty cell fails, as it splits into one
        // empty part.
        var parts = cell.Split('=');
        if (parts.Length > 2 || parts.Any(part => part.Trim() != part || part.Length == 0))
            throw row.Fault($"\"{cell}\" is no text");
        return new PhraseText(parts[0], parts.ElementAtOrDefault(1) ?? Transliteration.OfCyrillic(parts[0]));
    }

    /// <summary>One phrase, or all of a topic. The keys of a video begin with the code of its own topic.</summary>
    private IEnumerable<Phrase> Borrow(string name, Topic borrower) => borrower.IsVideo && sections.TryGetValue(name, out var all)
        ? all.Select(phrase => phrase with { Key = borrower.Code + phrase.Key[name.Length..] })
        : [Find(name)];

    /// <summary>
    /// A key may occur in several sections; the first match is taken.
    /// </summary>
    private Phrase Find(string key) =>
        sections.Values.SelectMany(phrases => phrases).FirstOrDefault(phrase => phrase.Key == key)
            ?? throw new ContentFault($"topics.tsv: no topic has the phrase \"{key}\"");

    /// <summary>Games need enough phrases, and tell answers apart by their text, so none may stand in a topic twice.</summary>
    private void Check(string topic, IEnumerable<Language> languages)
    {
        if (!sections.TryGetValue(topic, out var phrases))
            throw new ContentFault($"phrases.txt: the topic {topic} is missing");
        if (phrases.Count < FewestPhrases)
            throw new ContentFault($"phrases.txt: {topic} has {phrases.Count} phrases, and games need at least {FewestPhrases}");
        // Without a repeated key FirstOrDefault gives an empty pair whose Key is null, so the
        // pattern does not match.
        if (phrases.CountBy(phrase => phrase.Key).FirstOrDefault(pair => pair.Value > 1).Key is { } key)
            throw new ContentFault($"phrases.txt: {topic} has the key {key} twice");
        foreach (var language in languages)
        {
            // Case is ignored, so "Tea" and "tea" count as the same text.
            var texts = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
            if (phrases.Find(phrase => !texts.Add(phrase.Texts[language].Text)) is { } twice)
                throw twice.Row.Fault($"\"{twice.Texts[language].Text}\" stands in {topic} twice");
        }
    }

    [GeneratedRegex("^[a-z0-9]+$")]
    private static partial Regex PlainKey();

    /// <summary>
    /// The underscores carry meaning: Phrase.IsDialogue takes a key with two of them, such as
    /// "cafe_01_1", for a line of a dialogue, and "cafe_01" for a single phrase.
    /// </summary>
    [GeneratedRegex("^[a-z0-9]+_[0-9]{2}(_[12])?$")]
    private static partial Regex VideoKey();
}
