/*
 * Keeps one language's phrases by key, with optional video timings and dialogue timings attached
 * to the same entry. PhraseDatabase fills it, and AddPhrase has to come before AddVideoData or
 * AddVideoDialogueData for a key, because those two attach to an existing entry and throw without
 * one. Exclusions stand apart in a set and may name keys that have no phrase.
 */
namespace Norvi.app.database;

/// <summary>The phrases of one language, in the order in which their keys came first.</summary>
public sealed class LanguageDictionary(Language language)
{
    private readonly OrderedDictionary<string, PhraseItems> phrases = [];
    private readonly HashSet<string> phraseExclusions = [];

    public Language Language { get; } = language;

    /// <summary>
    /// Exclusions are not counted, so a language known by exclusions alone has 0.
    /// </summary>
    public int Count => phrases.Count;

    /// <summary>Texts that come later for the same key take the place of the earlier ones.</summary>
    public void AddPhrase(string key, string? scriptSource, string? scriptTarget, string? transliteration)
    {
        var data = new PhraseData(scriptSource, scriptTarget, transliteration);
        // Replacing the texts keeps the key's place in the order and the video data already
        // attached to it.
        if (phrases.TryGetValue(key, out var items)) items.PhraseData = data;
        else phrases.Add(key, new PhraseItems(data));
    }

    public void AddPhraseExclusion(string key) => phraseExclusions.Add(key);

    public void AddVideoData(string key, VideoPhraseData data)
    {
        if (!phrases.TryGetValue(key, out var items))
            throw new InvalidOperationException("can't add video phrase data for a phrase which isn't in the database already");
        items.VideoPhraseData = data;
    }

    public void AddVideoDialogueData(string key, VideoDialogueData data)
    {
        if (!phrases.TryGetValue(key, out var items))
            throw new InvalidOperationException("can't add dialogue phrase data for a phrase which isn't in the database already");
        items.VideoDialogueData = data;
    }

    public bool HasPhrase(string key) => phrases.ContainsKey(key);

    /// <summary>
    /// A copy, so phrases may be added while a caller goes through it. PhraseDatabase takes the
    /// first key as its pattern when it corrects prefixes.
    /// </summary>
    public List<string> GetPhraseKeys() => [.. phrases.Keys];

    public PhraseData? GetPhraseData(string key) => phrases.GetValueOrDefault(key)?.PhraseData;

    public VideoPhraseData? GetVideoPhraseData(string key) => phrases.GetValueOrDefault(key)?.VideoPhraseData;

    /// <summary>The dialogue in which the phrase is the question or the answer.</summary>
    public VideoDialogueData? GetVideoDialogueData(string key) =>
        GetAllVideoDialogueData().Values.FirstOrDefault(dialogue => dialogue.QuestionKey == key || dialogue.ResponseKey == key);

    public OrderedDictionary<string, PhraseData> GetAllPhraseData() => Collect(items => items.PhraseData);

    public OrderedDictionary<string, VideoPhraseData> GetAllVideoData() => Collect(items => items.VideoPhraseData);

    /// <summary>
    /// GetVideoDialogueData builds this dictionary on each call, so one lookup costs a pass over
    /// the whole language.
    /// </summary>
    public OrderedDictionary<string, VideoDialogueData> GetAllVideoDialogueData() => Collect(items => items.VideoDialogueData);

    public bool GetPhraseExclusion(string key) => phraseExclusions.Contains(key);

    /// <summary>
    /// Keeps the phrase order and leaves out keys for which the selector gives null. The items are
    /// the held objects themselves, not copies.
    /// </summary>
    private OrderedDictionary<string, T> Collect<T>(Func<PhraseItems, T?> select) where T : class
    {
        var found = new OrderedDictionary<string, T>();
        foreach (var (key, items) in phrases)
        {
            if (select(items) is { } item) found.Add(key, item);
        }
        return found;
    }

    /// <summary>What is known about one phrase.</summary>
    private sealed class PhraseItems(PhraseData phraseData)
    {
        public PhraseData PhraseData { get; set; } = phraseData;
        public VideoPhraseData? VideoPhraseData { get; set; }
        public VideoDialogueData? VideoDialogueData { get; set; }
    }
}
