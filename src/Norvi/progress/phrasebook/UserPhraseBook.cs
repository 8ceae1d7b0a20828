namespace Norvi.app.user;

/// <summary>The phrases that one learner has saved: an ordered list for each language that is learned, with their texts.</summary>
public sealed partial class UserPhraseBook
{
    /// <summary>The interface languages in which phrases were saved.</summary>
    private readonly HashSet<Language> sourceLanguages = [];

    private readonly Dictionary<Language, Dictionary<string, PhraseData>> phraseDataPerLang = [];
    private Dictionary<Language, List<UserPhraseBookEntry>> entriesPerLang = [];

    /// <summary>The language that was listed last, which is the one that is searched.</summary>
    private Language currentTargetLang;

    /// <summary>Null when the book has changed since they were built.</summary>
    private Rows? cache;

    /// <summary>The stored book or the service's has arrived, and the entries are others than before.</summary>
    public event Action? Replaced;

    /// <summary>The minimum date while the book was never compared with the service's, whatever it holds.</summary>
    public DateTime LastModified { get; private set; }

    public bool Contains(Language language, string topicCode, string phraseCode) =>
        EntriesOf(language).Exists(entry => entry.Is(topicCode, phraseCode));

    /// <returns>Whether the phrase was added; one that the book held is removed.</returns>
    public bool AddOrRemoveFromPhraseBook(
        Language sourceLang, Language targetLang, string phraseCode, string topicCode, string activityType,
        string sourcePhrase, string targetPhrase, string? transliteration)
    {
        sourceLanguages.Add(sourceLang);
        var entries = entriesPerLang.GetOrAdd(targetLang);
        var isNew = entries.RemoveAll(entry => entry.Is(topicCode, phraseCode)) == 0;
        PlatformDebug.VerboseLog(isNew ? $"Add {phraseCode} to phrasebook" : $"Remove {phraseCode} from phrasebook");
        if (isNew)
        {
            entries.Add(new UserPhraseBookEntry(phraseCode, topicCode, activityType, Clock.UtcNow));
            AddPhraseData(sourceLang, phraseCode, new PhraseData(sourcePhrase, "", ""));
            AddPhraseData(targetLang, phraseCode, new PhraseData(targetPhrase, "", transliteration ?? ""));
        }
        SaveChange();
        return isNew;
    }

    /// <summary>Removes the phrase, from whichever topics it was saved.</summary>
    public void RemoveFromPhraseBook(Language targetLang, string phraseCode)
    {
        // A book that only seems changed would win over another device's.
        if (EntriesOf(targetLang).RemoveAll(entry => entry.PhraseCode == phraseCode) > 0) SaveChange();
    }

    /// <summary>Moves a row. The indexes count the rows that are shown, which entries without their texts are not.</summary>
    public void ReorderPhraseBookEntry(Language targetLang, int fromIndex, int toIndex)
    {
        if (!entriesPerLang.TryGetValue(targetLang, out var entries)) return;
        var shown = entries.FindAll(entry => CreateRow(entry, targetLang) is not null);
        if (Math.Min(fromIndex, toIndex) < 0 || Math.Max(fromIndex, toIndex) >= shown.Count)
        {
            PlatformDebug.VerboseError($"fromIndex {fromIndex}, toIndex {toIndex} out of range for phrasebook of size {shown.Count}");
            return;
        }
        if (fromIndex == toIndex) return;
        var place = entries.IndexOf(shown[toIndex]);
        entries.Remove(shown[fromIndex]);
        entries.Insert(place, shown[fromIndex]);
        SaveChange();
    }

    /// <summary>The rows of a language, in the learner's order. Later changes leave the list as it is.</summary>
    public IReadOnlyList<PhraseBookItem> GetPhraseBookForUser(Language targetLang) => RowsOf(currentTargetLang = targetLang).Items;

    /// <summary>Searches the language that was listed last, best rows first.</summary>
    public List<PhraseSearchResult> SearchPhrases(string query) =>
    [
        .. RowsOf(currentTargetLang).Search.Find(query).Select(row => new PhraseSearchResult
        {
            PhraseCode = row.PhraseCode,
            TopicCode = row.TopicCode,
            ActivityType = row.ActivityType,
            SourcePhrase = row.SourcePhrase,
            TargetPhrase = row.TargetPhrase,
            Transliteration = row.Transliteration,
        }),
    ];

    private void SaveChange()
    {
        cache = null;
        SyncWithServer().RunWithoutAwait();
    }

    private List<UserPhraseBookEntry> EntriesOf(Language language) => entriesPerLang.GetValueOrDefault(language) ?? [];

    /// <summary>The text that was stored first stays.</summary>
    private void AddPhraseData(Language language, string phraseCode, PhraseData text) =>
        phraseDataPerLang.GetOrAdd(language).TryAdd(phraseCode, text);

    private PhraseData? FindText(Language language, string phraseCode) =>
        phraseDataPerLang.GetValueOrDefault(language)?.GetValueOrDefault(phraseCode);

    private Rows RowsOf(Language target)
    {
        if (cache?.Target == target && cache.Source == GUILang.CurrentLanguage) return cache;
        return cache = new Rows(GUILang.CurrentLanguage, target, [.. EntriesOf(target).Select(entry => CreateRow(entry, target)).OfType<PhraseBookItem>()]);
    }

    /// <summary>A phrase that was saved in another interface language keeps that translation. Null without the texts to show.</summary>
    private PhraseBookItem? CreateRow(UserPhraseBookEntry entry, Language target)
    {
        var translation = sourceLanguages.Prepend(GUILang.CurrentLanguage)
            .Select(language => FindText(language, entry.PhraseCode)?.ScriptSource)
            .FirstOrDefault(text => !string.IsNullOrEmpty(text));
        if (translation is null || FindText(target, entry.PhraseCode) is not { } phrase) return null;
        return new PhraseBookItem(
            entry.PhraseCode, entry.TopicCode, entry.ActivityType, translation, phrase.ScriptSource ?? "", phrase.Transliteration ?? "", entry.DateAdded);
    }

    /// <summary>A saved phrase. When it was saved does not count for its equality.</summary>
    public sealed record UserPhraseBookEntry(string PhraseCode, string TopicCode, string ActivityType, DateTime DateAdded)
    {
        public bool Is(string topicCode, string phraseCode) => TopicCode == topicCode && PhraseCode == phraseCode;

        public bool Equals(UserPhraseBookEntry? other) => other is not null && Is(other.TopicCode, other.PhraseCode) && ActivityType == other.ActivityType;

        public override int GetHashCode() => HashCode.Combine(PhraseCode, TopicCode, ActivityType);
    }

    private sealed record Rows(Language Source, Language Target, PhraseBookItem[] Items)
    {
        public PhraseBookSearch Search => field ??= new PhraseBookSearch(Items, Source, Target);
    }
}
