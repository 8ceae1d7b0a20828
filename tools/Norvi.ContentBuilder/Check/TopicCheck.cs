/*
 * Compares a topic's bundles with the sources. Problems first looks at each bundle's info.json and
 * at the phrases in the common database, then at times and films for a video topic, or at pictures
 * and clips for the others. The dictionary must hold 0 and each language of the topic; a missing
 * one throws, and PackCheck reports it.
 */
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Check;

/// <summary>Looks whether a topic can be played in each of its languages.</summary>
/// <param name="bundles">Its bundles by the number of their language, 0 for the common one.</param>
public sealed class TopicCheck(Topic topic, SourceTables tables, IReadOnlyDictionary<int, BundleFile> bundles)
{
    /// <summary>Games show 11 phrases in their last round.</summary>
    private const int FewestPhrases = 11;

    /// <summary>
    /// The kind is part of both the table's and the film's name. The columns stand in playing
    /// order, which the test for rising times relies on.
    /// </summary>
    private static readonly (string Kind, string Columns)[] VideoTimes =
        [("phrase", "start, actor_start, actor_end"), ("dialogue", "start, actor1_start, actor1_end, actor2_start, actor2_end")];

    private BundleFile Common => bundles[0];

    public IEnumerable<string> Problems() => [.. Infos(), .. Phrases(), .. topic.IsVideo ? Videos() : Clips()];

    /// <summary>
    /// Puts the bundle's name together from its info.json: type "va", topic "tea", language 7,
    /// format "mp3" and version 2 must give "va-tea-007-mp3-2". The common bundle has a null
    /// language, so its type stands in that place.
    /// </summary>
    private IEnumerable<string> Infos() =>
        from bundle in bundles
        let info = bundle.Value.Info
        let language = $"{(int?)info["language"]:D3}-{info["audioFormat"] ?? info["videoFormat"]}"
        let part = bundle.Key == 0 ? $"{info["bundleType"]}" : language
        let told = $"{info["activityType"]}-{info["topicCode"]}-{part}-{info["bundleVersion"]}"
        where told != bundle.Value.Name
        select $"{bundle.Value.Name}: its info.json tells of {told}";

    /// <summary>
    /// Keys, texts and order must all equal the sources. The joins drop a phrase that lacks its key
    /// or text, which then shows as a difference. Ten phrases are reported even if they match, as a
    /// game needs 11.
    /// </summary>
    private IEnumerable<string> Phrases() =>
        from language in tables.LanguagesOf(topic)
        let found = Common.Query($"""
            SELECT k.phrase_key, p.source FROM categories_phrases c JOIN phrase_keys k ON k.phrase_key = c.phrase
            JOIN phrases p ON p.key_id = k.id WHERE p.language_id = {language.Number} ORDER BY c.sortorder
            """).Select(row => ((string)row[0], (string)row[1])).ToList()
        let written = tables.Phrases[topic].Select(phrase => (phrase.Key, phrase.Texts[language].Text))
        where found.Count < FewestPhrases || !found.SequenceEqual(written)
        select $"{Common.Name}: the phrases in {language.Member} are not those of the sources";

    private IEnumerable<string> Clips()
    {
        foreach (var phrase in tables.Phrases[topic])
        {
            if (!Common.Has($"img/{phrase.Key}.jpg"))
                yield return $"{Common.Name}: {phrase.Key} has no picture";
        }

        foreach (var language in tables.LanguagesOf(topic))
        {
            var bundle = bundles[language.Number];
            // Each phrase needs four clips: "tea" gives f/tea, m/tea, f/tea-slow and m/tea-slow.
            // Feedback phrases need only the first two. For language 7 the first lies at
            // 007/audio/f/tea.mp3, and an empty file counts as missing.
            var clips = tables.Phrases[topic].SelectMany(phrase => new[] { phrase.Key, phrase.Key + "-slow" })
                .Concat(tables.Phrases.Feedback.Select(phrase => phrase.Key))
                .SelectMany(clip => new[] { $"f/{clip}", $"m/{clip}" });
            foreach (var clip in clips.Where(clip => !bundle.Has($"{language.Number:D3}/audio/{clip}.mp3")))
                yield return $"{bundle.Name}: the clip {clip} is missing";
        }
    }

    /// <summary>The times of each video rise and lie within it.</summary>
    private IEnumerable<string> Videos()
    {
        foreach (var language in tables.LanguagesOf(topic))
        {
            foreach (var (kind, columns) in VideoTimes)
            {
                var film = bundles[language.Number].Read($"{language.Number:D3}/video/{topic.Code}_{kind}.mp4");
                var ofLanguage = $"WHERE language_id = {language.Number} ORDER BY id";
                var rows = Common.Query($"SELECT {columns} FROM {kind}_videodata {ofLanguage}");
                // All rows become one series, so times must rise from scene to scene too. Rows 0,
                // 400, 900 and 1200, 1500, 2000 pass; a second row that starts at 900 fails, as
                // equal neighbours do not rise.
                var times = rows.SelectMany(row => row).Select(Convert.ToInt32).ToList();
                var rise = times.Zip(times.Skip(1)).All(pair => pair.First < pair.Second);
                // The count comes first because an empty list has no last element. In a rising
                // series the last time is the greatest, so it alone is held against the film's
                // length in milliseconds.
                if (times.Count == 0 || !rise || times[^1] > FilmLength.Of(film))
                    yield return $"{topic.Code}: the times of the {kind} video in {language.Member} do not fit it";
            }
        }
    }
}
