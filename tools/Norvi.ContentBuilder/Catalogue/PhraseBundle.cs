using Norvi.ContentBuilder.Pack;
using Norvi.ContentBuilder.Pictures;
using Norvi.ContentBuilder.Tables;
using Norvi.ContentBuilder.Video;

namespace Norvi.ContentBuilder.Catalogue;

/// <summary>What all languages of a topic share: the phrases in every language, and their pictures or the times of the videos.</summary>
public sealed class PhraseBundle(Topic topic, SourceTables tables, SpriteDrawer drawer, VideoPlanner planner)
    : BundlePiece(topic, tables.TitleOf(topic), null, "common")
{
    private const string Recipe = "1";
    private const int PictureSize = 512;

    private readonly string ground = tables.GroundOf(topic);

    private IReadOnlyList<Phrase> Phrases => tables.Phrases[Topic];

    public override IEnumerable<string> Inputs =>
    [
        Recipe, ground,
        .. Phrases.SelectMany(phrase => (string[])[phrase.Key, phrase.Picture, .. tables.Languages.SelectMany(language => Texts(phrase, language))]),
        .. Topic.IsVideo ? tables.Languages.SelectMany(language => planner.Inputs(Topic, language)) : [],
    ];

    protected override async Task<Dictionary<string, byte[]>> Entries()
    {
        var entries = new Dictionary<string, byte[]> { ["phraseDB.sqlite"] = await Database() };
        if (!Topic.IsVideo)
        {
            foreach (var phrase in Phrases)
                entries[$"img/{phrase.Key}.jpg"] = Picture(phrase);
        }

        return entries;
    }

    private static string[] Texts(Phrase phrase, Language language) =>
        [$"{language.Number}", phrase.Texts[language].Text, phrase.Texts[language].Transliteration ?? ""];

    private byte[] Picture(Phrase phrase)
    {
        try
        {
            using var picture = drawer.Card("fluent-emoji-flat:" + phrase.Picture, ground, PictureSize, PictureSize * 0.76f);
            return PictureFile.ToJpeg(picture, 82);
        }
        catch (ContentFault fault)
        {
            throw phrase.Row.Fault(fault.Message);
        }
    }

    private async Task<byte[]> Database()
    {
        using var database = new PhraseFile();
        database.Run("CREATE TABLE categories_phrases(id INTEGER PRIMARY KEY, category TEXT NOT NULL, sortorder INTEGER NOT NULL, phrase TEXT NOT NULL)");
        database.Add("categories", Topic.Code, 1);
        for (var i = 0; i < Phrases.Count; i++)
        {
            database.Add("categories_phrases", Topic.Code, i + 1, Phrases[i].Key);
            database.Add("phrase_keys", Phrases[i].Key);
            foreach (var language in tables.Languages)
                database.Add("phrases", i + 1, language.Number, Phrases[i].Texts[language].Text, null, Phrases[i].Texts[language].Transliteration);
        }

        if (Topic.IsVideo)
            await AddTimes(database);
        return database.Finish();
    }

    private async Task AddTimes(PhraseFile database)
    {
        database.Run("CREATE TABLE phrase_videodata(id INTEGER PRIMARY KEY, phrase_key TEXT NOT NULL, language_id INTEGER NOT NULL, start INTEGER NOT NULL, actor_start INTEGER NOT NULL, actor_end INTEGER NOT NULL)");
        database.Run("CREATE TABLE dialogue_videodata(id INTEGER PRIMARY KEY, phrase_key TEXT NOT NULL, language_id INTEGER NOT NULL, start INTEGER NOT NULL, actor1_start INTEGER NOT NULL, actor1_end INTEGER NOT NULL, actor2_start INTEGER NOT NULL, actor2_end INTEGER NOT NULL)");
        foreach (var language in tables.Languages)
        {
            foreach (var scene in (await planner.Plan(Topic, language, VideoKind.Phrase)).Scenes)
                database.Add("phrase_videodata", scene.Key, language.Number, scene.Start, scene.Lines[0].Start, scene.Lines[0].End);
            foreach (var scene in (await planner.Plan(Topic, language, VideoKind.Dialogue)).Scenes)
                database.Add("dialogue_videodata", scene.Key, language.Number, scene.Start, scene.Lines[0].Start, scene.Lines[0].End, scene.Lines[1].Start, scene.Lines[1].End);
        }
    }
}
