using static Norvi.util.video.VideoPhraseTool;

namespace Norvi.util.video;

/// <summary>All that a review has found. There are no tables that were not read from their files, so none can be saved over them.</summary>
internal sealed class ReviewTables
{
    private const string LANG_MARKED = "languagesMarked.txt";
    private const string TOPIC_MARKED = "topicsMarked.txt";
    private const string RESULTS = "results.txt";

    /// <summary>Reads the files. One that is missing or damaged gives an empty table.</summary>
    public ReviewTables()
    {
        TopicsMarkedInLang = Load<VideoPhraseTool.Tuple<Language, Language>, Progress>(LANG_MARKED);
        PhrasesMarkedInTopic = Load<VideoPhraseTool.Tuple<Language, Language, string>, Progress>(TOPIC_MARKED);
        Results = Load<PhraseInfo, PhraseResults>(RESULTS);
    }

    /// <summary>By target and source language: the topics whose phrases are all marked.</summary>
    public Dictionary<VideoPhraseTool.Tuple<Language, Language>, Progress> TopicsMarkedInLang { get; }

    /// <summary>By target language, source language and topic: the phrases that are marked.</summary>
    public Dictionary<VideoPhraseTool.Tuple<Language, Language, string>, Progress> PhrasesMarkedInTopic { get; }

    public Dictionary<PhraseInfo, PhraseResults> Results { get; }

    /// <summary>The files that could not be read. A copy of each lies beside it.</summary>
    public List<string> Damaged { get; } = [];

    /// <summary>Whether all three files were written. One that fails does not keep the others from it.</summary>
    public bool Save() =>
        LocalDataHelper.StoreLocalData(LANG_MARKED, TopicsMarkedInLang)
        & LocalDataHelper.StoreLocalData(TOPIC_MARKED, PhrasesMarkedInTopic)
        & LocalDataHelper.StoreLocalData(RESULTS, Results);

    /// <summary>Counts a phrase that has got its first mark, and its topic when that is complete by it.</summary>
    public void CountMark(PhraseInfo phrase, int phrasesInTopic, int topicsInLanguage)
    {
        var language = Count(TopicsMarkedInLang, new(phrase.Language, phrase.SourceLangauge), topicsInLanguage);
        var topic = Count(PhrasesMarkedInTopic, new(phrase.Language, phrase.SourceLangauge, phrase.TopicCode), phrasesInTopic);
        if (topic.Complete) return;
        topic.Increment();
        if (topic.Complete) language.Increment();
    }

    private static Progress Count<TKey>(Dictionary<TKey, Progress> table, TKey key, int total) where TKey : notnull =>
        table.TryGetValue(key, out var count) ? count : table[key] = new Progress(0, total);

    private Dictionary<TKey, TValue> Load<TKey, TValue>(string file) where TKey : notnull
    {
        if (!LocalDataHelper.HasLocalData(file)) return [];
        if (!LocalDataHelper.LoadLocalData(file, out Dictionary<TKey, TValue>? table)) Damaged.Add(file);
        return table?.Where(entry => entry.Value is not null).ToDictionary() ?? [];
    }
}
