/*
 * Lists the pieces that Program hands to PackBuilder. The helpers are made first and shared among
 * the pieces, then come four fixed pieces and the bundles that follow from the tables.
 */
using Norvi.ContentBuilder.Catalogue;
using Norvi.ContentBuilder.Pack;
using Norvi.ContentBuilder.Pictures;
using Norvi.ContentBuilder.Sound;
using Norvi.ContentBuilder.Tables;
using Norvi.ContentBuilder.Video;

namespace Norvi.ContentBuilder;

/// <summary>Names every piece of the pack.</summary>
public static class Recipe
{
    public static List<PackPiece> Pieces(Workplace place, SourceTables tables)
    {
        // One instance serves all pieces, so that each icon package is parsed once.
        var icons = new IconPackages(place);
        var drawer = new SpriteDrawer(place, icons);
        var speech = new Speech(place);
        var planner = new VideoPlanner(tables.Phrases, speech);
        // Each topic gives a PhraseBundle, and each of its languages a video or speech bundle. Two
        // topics with three languages each make 4 + 2 + 6 = 12 pieces.
        return
        [
            new PicturePiece(place, drawer, tables.Sprites, tables.Languages),
            new SoundPiece(place),
            new TextPiece(tables.Texts, place.Release),
            new CataloguePiece(tables.Languages, [.. tables.Topics.Where(topic => topic.IsListed)]),
            .. tables.Topics.Select(topic => new PhraseBundle(topic, tables, drawer, planner)),
            .. from topic in tables.Topics
               from language in tables.LanguagesOf(topic)
               select topic.IsVideo
                   ? (PackPiece)new VideoBundle(topic, tables, language, planner, speech, icons)
                   : new SpeechBundle(topic, tables, language, speech),
        ];
    }
}
