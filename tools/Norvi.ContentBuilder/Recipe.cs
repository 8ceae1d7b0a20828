using Norvi.ContentBuilder.Catalogue;
using Norvi.ContentBuilder.Pack;
using Norvi.ContentBuilder.Pictures;
using Norvi.ContentBuilder.Sound;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder;

/// <summary>Reads the sources and names every piece of the pack.</summary>
public static class Recipe
{
    public static List<PackPiece> Pieces(Workplace place)
    {
        var languages = Language.ReadAll(place);
        var topics = Topic.ReadAll(place);
        var texts = new InterfaceTexts(place, languages);
        foreach (var topic in topics)
        {
            texts.Require(topic.Category, "the category");
            texts.Require(topic.PhraseCode, "the topic");
        }

        var drawer = new SpriteDrawer(place, new IconPackages(place));
        return
        [
            new PicturePiece(place, drawer, Sprite.ReadAll(place), languages.Select(language => $"{language.Number}").ToHashSet()),
            new SoundPiece(place),
            new TextPiece(texts),
            new CataloguePiece(languages, topics),
        ];
    }
}
