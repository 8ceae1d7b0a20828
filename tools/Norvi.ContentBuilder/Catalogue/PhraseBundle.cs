/*
 * Builds the bundle that a topic's languages have in common: a phrase database and, unless the
 * topic has videos, a JPEG for each phrase. For a video topic the database gets two tables of
 * scene times instead. The base class calls Entries, adds info.json and zips the result. Texts are
 * tied to their phrases by position, so the order of Phrases matters throughout.
 */
using Norvi.ContentBuilder.Pack;
using Norvi.ContentBuilder.Pictures;
using Norvi.ContentBuilder.Tables;
using Norvi.ContentBuilder.Video;

namespace Norvi.ContentBuilder.Catalogue;

/// <summary>What all languages of a topic share: the phrases in each, and their pictures or the times of the videos.</summary>
public sealed class PhraseBundle(Topic topic, SourceTables tables, SpriteDrawer drawer, VideoPlanner planner)
    : BundlePiece(topic, tables.TitleOf(topic), null, "common")
{
    /// <summary>
    /// Picture size and JPEG quality are not among the inputs, so after a change to them, or to the
    /// layout of the database, this value must change too. Otherwise the builder keeps the bundle
    /// it has.
    /// </summary>
    private const string Recipe = "1";
    private const int PictureSize = 512;

    private readonly string ground = tables.GroundOf(topic);

    private IReadOnlyList<Phrase> Phrases => tables.Phrases[Topic];

    /// <summary>
    /// Everything from the sources that shapes the bundle must appear here, or a change to it goes
    /// unnoticed. A missing transliteration counts as an empty text, and a video topic adds what
    /// the planner depends on.
    /// </summary>
    public override IEnumerable<string> Inputs =>
    [
        Recipe, ground,
        .. from phrase in Phrases
           let texts = tables.LanguagesOf(Topic).SelectMany(language => Texts(phrase, language))
           from input in (string[])[phrase.Key, phrase.Picture, .. texts]
           select input,
        .. Topic.IsVideo ? tables.LanguagesOf(Topic).SelectMany(language => planner.Inputs(Topic, language)) : [],
    ];

    protected override async Task<Dictionary<string, byte[]>> Entries()
    {
        var entries = new Dictionary<string, byte[]> { ["phraseDB.sqlite"] = await Database() };
        if (!Topic.IsVideo)
        {
            // The key names the file, and the check later looks for the picture under this same
            // path.
            foreach (var phrase in Phrases)
                entries[$"img/{phrase.Key}.jpg"] = Picture(phrase);
        }

        return entries;
    }

    private static string[] Texts(Phrase phrase, Language language) =>
        [$"{language.Number}", phrase.Texts[language].Text, phrase.Texts[language].Transliteration ?? ""];

    private byte[] Picture(Phrase phrase) => phrase.Row.Do(() =>
    {
        using var picture = drawer.Card("fluent-emoji-flat:" + phrase.Picture, ground, PictureSize, PictureSize * 0.76f);
        return PictureFile.ToJpeg(picture, 82);
    });

    private async Task<byte[]> Database()
    {
        using var database = new PhraseFile();
        database.Create("categories_phrases", "category TEXT NOT NULL, sortorder INTEGER NOT NULL, phrase TEXT NOT NULL");
        database.Add("categories", Topic.Code, 1);
        // The position i + 1 has two uses: it is the sort order within the category and the number
        // by which a text refers to its key. The keys must therefore be added in this same loop,
        // one for each phrase: the third phrase gets key row 3, and its texts carry 3 in every
        // language.
        for (var i = 0; i < Phrases.Count; i++)
        {
            database.Add("categories_phrases", Topic.Code, i + 1, Phrases[i].Key);
            database.Add("phrase_keys", Phrases[i].Key);
            foreach (var language in tables.LanguagesOf(Topic))
            {
                var (text, transliteration) = Phrases[i].Texts[language];
                database.Add("phrases", i + 1, language.Number, text, null, transliteration);
            }
        }

        if (Topic.IsVideo)
            await AddTimes(database);
        return database.Finish();
    }

    /// <summary>
    /// Adds one row for each scene: key, language and scene start, then start and end of each
    /// spoken line. The columns fix how many lines a scene may have: one line gives 3 + 2 = 5
    /// values for a phrase, two lines give 3 + 4 = 7 for a dialogue.
    /// </summary>
    private async Task AddTimes(PhraseFile database)
    {
        const string place = "phrase_key TEXT NOT NULL, language_id INTEGER NOT NULL, start INTEGER NOT NULL, ";
        database.Create("phrase_videodata", place + "actor_start INTEGER NOT NULL, actor_end INTEGER NOT NULL");
        database.Create("dialogue_videodata", place + "actor1_start INTEGER NOT NULL, actor1_end INTEGER NOT NULL, "
            + "actor2_start INTEGER NOT NULL, actor2_end INTEGER NOT NULL");
        foreach (var language in tables.LanguagesOf(Topic))
        {
            foreach (var kind in Enum.GetValues<VideoKind>())
            {
                var table = kind == VideoKind.Phrase ? "phrase_videodata" : "dialogue_videodata";
                // Rows go in as the plan lists the scenes. The check reads them back by id and
                // expects rising times, so this must be the order in which they play.
                foreach (var scene in (await planner.Plan(Topic, language, kind)).Scenes)
                {
                    var times = scene.Lines.SelectMany(line => new object[] { line.Start, line.End });
                    database.Add(table, [scene.Key, language.Number, scene.Start, .. times]);
                }
            }
        }
    }
}
