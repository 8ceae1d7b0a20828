namespace Norvi.util.fonts;

/// <summary>A face of the languages with the font that draws it.</summary>
/// <param name="mFontSizeModifier">Points that a text in this face is larger than one in Latin script, to look as large.</param>
public sealed record FontPair(FontFace mFace, Norvi.Engine.FontFace mFont, string mFontFamily, string mFontTTFFileName, int mFontSizeModifier);

/// <summary>The fonts that the application ships.</summary>
public sealed class FontPairList
{
    public IReadOnlyList<FontPair> FontPairs { get; } =
        [.. Enum.GetValues<FontFace>().Where(face => face != FontFace.Unused).Select(CreatePair)];

    private static FontPair CreatePair(FontFace face) =>
        new(face, (Norvi.Engine.FontFace)face, face.ToString(), face + ".ttf", SizeModifier(face));

    private static int SizeModifier(FontFace face) => face switch
    {
        FontFace.NotoNaskhArabic or FontFace.NotoSansHebrew => 2,
        FontFace.NotoSansSC or FontFace.NotoSansJP or FontFace.NotoSansKR => 3,
        _ => 0,
    };
}

/// <summary>The scene's table of fonts.</summary>
public sealed class FontManager : SceneSingleton<FontManager>
{
    private readonly FontPairList fontPairList = new();

    /// <summary>The fonts of the languages that need a text rendering of their own, once for each language that uses them.</summary>
    public IEnumerable<FontPair> NonEngineFontAssets =>
        Enum.GetValues<Language>()
            .Where(language => !Languages.UsesEngineTextRender(language))
            .Append(Language.British_English)
            .SelectMany(language => fontPairList.FontPairs.Where(pair => pair.mFace == Languages.GetFontFace(language)));

    public FontPair GetFont(FontFace face) =>
        fontPairList.FontPairs.FirstOrDefault(pair => pair.mFace == face) ?? throw new KeyNotFoundException("No font-pair found");

    public FontPair GetFont(string fontFamily) =>
        fontPairList.FontPairs.FirstOrDefault(pair => pair.mFontFamily == fontFamily) ?? throw new KeyNotFoundException("No font-family found");
}
