/*
 * Draws the sprites, writes them as single files and gathers symbols, flags and patterns in three
 * atlases. Make first draws all images in parallel, then builds the atlases from them. Files and
 * Make both take their paths from Atlases and SingleFiles, so that the files announced are the
 * files written. Inputs lists the texts that shape the result, and a change in them is what tells
 * that the piece must be made again.
 */
using Norvi.ContentBuilder.Pack;
using Norvi.ContentBuilder.Tables;
using SkiaSharp;

namespace Norvi.ContentBuilder.Pictures;

/// <summary>Every picture that the application looks up by name: symbols, flags, patterns, topics, medals, banners.</summary>
public sealed class PicturePiece(
    Workplace place, SpriteDrawer drawer, IReadOnlyList<Sprite> sprites, IEnumerable<Language> languages) : PackPiece
{
    public static readonly string[] Atlases = ["LanguagesAtlasSprites", "PatternAtlasSprites", "UIAssetsAtlasSprites"];

    /// <summary>
    /// Raise this number when the drawing code changes, as the other inputs do not show such a
    /// change.
    /// </summary>
    private const string Recipe = "2";

    /// <summary>In their atlases, pictures that many screens show at once are as large as they are shown there.</summary>
    private const int PatternSize = 280, ShippedFlagSize = 256, OtherFlagSize = 144;

    private readonly HashSet<string> shippedLanguages = [.. languages.Select(language => $"{language.Number}")];

    public override string Name => "pictures";

    /// <summary>
    /// Only layers that are SVG files are read here. Icons from packages are covered by
    /// package.json, which names the packages.
    /// </summary>
    public override IEnumerable<string> Inputs =>
    [
        Recipe,
        File.ReadAllText(place.Source("pictures", "sprites.tsv")),
        File.ReadAllText(Path.Combine(place.Tool, "package.json")),
        string.Join(' ', shippedLanguages),
        .. sprites.SelectMany(sprite => sprite.Layers).Where(layer => layer.EndsWith(".svg")).Distinct()
            .Select(layer => File.ReadAllText(place.Source("pictures", layer))),
    ];

    /// <summary>
    /// The version plays no part in the paths, so a new version overwrites the old files.
    /// </summary>
    public override IEnumerable<string> Files(int version) =>
    [
        .. Atlases.SelectMany(atlas => new[] { $"Resources/Atlases/{atlas}.png", $"Resources/Atlases/{atlas}.tsv" }),
        .. sprites.SelectMany(SingleFiles),
    ];

    public override Task Make(int version, string folder)
    {
        var images = new SKImage[sprites.Count];
        // Each turn fills only its own slot, so no lock is needed. The loop returns when all slots
        // are filled, which the atlases below depend on.
        Parallel.For(0, sprites.Count, i =>
        {
            images[i] = drawer.Draw(sprites[i]);
            // The choice by kind must match the ending that SingleFiles gives: jpg for banners,
            // png for the rest.
            var bytes = sprites[i].Kind == "banner" ? PictureFile.ToJpeg(images[i], 85) : PictureFile.ToSmallPng(images[i]);
            foreach (var file in SingleFiles(sprites[i]))
                Write(folder, file, bytes);
        });

        var all = sprites.Zip(images).ToList();
        Parallel.ForEach(Atlases, atlas =>
        {
            // This query is lazy: the resizing happens when the Atlas constructor sorts the
            // pictures.
            var its = from pair in all
                      where AtlasOf(pair.First) == atlas
                      select (NameInAtlas(pair.First), SizeInAtlas(pair.First, pair.Second));
            var (png, list) = new Atlas(its).Build();
            Write(folder, $"Resources/Atlases/{atlas}.png", png);
            Write(folder, $"Resources/Atlases/{atlas}.tsv", list);
        });
        return Task.CompletedTask;
    }

    /// <summary>The atlas that has a picture too, if one has.</summary>
    public static string? AtlasOf(Sprite sprite) => sprite.Kind switch
    {
        "symbol" => "UIAssetsAtlasSprites",
        "flag" => "LanguagesAtlasSprites",
        "pattern" => "PatternAtlasSprites",
        _ => null,
    };

    /// <summary>
    /// Symbols are listed under their full name, flags and patterns under the bare one.
    /// </summary>
    public static string NameInAtlas(Sprite sprite) => sprite.Kind == "symbol" ? sprite.Name : sprite.BareName;

    /// <summary>The files that hold a picture alone.</summary>
    public static IEnumerable<string> SingleFiles(Sprite sprite)
    {
        // These pictures get no file of their own.
        if (sprite.Name.StartsWith("UIAtlas/"))
            return [];
        // Other kinds have one file under their full name. A topic with the bare name "food" gets
        // four: food.png and food###.png in both folders.
        if (sprite.Kind != "topic")
            return [$"Resources/{sprite.Name}.{(sprite.Kind == "banner" ? "jpg" : "png")}"];

        // A topic may come as sound or as video, and once for all languages or once for each ("###").
        return from folder in new[] { "TopicIcons", "VideoTopicIcons" }
               from ending in new[] { "", "###" }
               select $"Resources/{folder}/{sprite.BareName}{ending}.png";
    }

    /// <summary>
    /// Flags and patterns are drawn square, so one side is enough to resize them. Symbols may be
    /// wide and stay as they are.
    /// </summary>
    private SKImage SizeInAtlas(Sprite sprite, SKImage image) => sprite.Kind switch
    {
        "flag" => Resize(image, shippedLanguages.Contains(sprite.BareName) ? ShippedFlagSize : OtherFlagSize),
        "pattern" => Resize(image, PatternSize),
        _ => image,
    };

    private static SKImage Resize(SKImage image, int size)
    {
        // A shipped flag is already drawn at 256 and comes back as the same image; other flags
        // shrink to 144.
        if (image.Width == size)
            return image;
        using var drawing = new Drawing(size, size);
        // Mipmaps average the pixels when shrinking, as from 560 to 280, where plain linear
        // sampling would skip some.
        var smooth = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        drawing.Canvas.DrawImage(image, SKRect.Create(size, size), smooth, null);
        return drawing.Finish();
    }
}
