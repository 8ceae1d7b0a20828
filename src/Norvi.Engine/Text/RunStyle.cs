using SkiaSharp;
using Topten.RichTextKit;

namespace Norvi.Engine;

/// <summary>What the shaper has to know about a run: its cut and size. Colour and decoration come with painting.</summary>
internal sealed class RunStyle(FontCut cut, float size) : IStyle
{
    public FontCut Cut => cut;
    public string FontFamily => "";
    public float FontSize => size;
    public int FontWeight => 400;
    public SKFontStyleWidth FontWidth => SKFontStyleWidth.Normal;
    public bool FontItalic => false;
    public UnderlineStyle Underline => UnderlineStyle.None;
    public StrikeThroughStyle StrikeThrough => StrikeThroughStyle.None;
    public float LineHeight => 1;
    public SKColor TextColor => SKColors.Black;
    public SKColor BackgroundColor => SKColor.Empty;
    public SKColor HaloColor => SKColor.Empty;
    public float HaloWidth => 0;
    public float HaloBlur => 0;
    public float LetterSpacing => 0;
    public FontVariant FontVariant => FontVariant.Normal;
    public TextDirection TextDirection => TextDirection.Auto;
    public char ReplacementCharacter => '\0';
}

/// <summary>Hands the shaper the cut that a run was given; it never asks the system for a font.</summary>
internal sealed class CutMapper : FontMapper, ICharacterMatcher
{
    private CutMapper() { }

    /// <summary>Puts the mapper in place of those that search the system's fonts.</summary>
    public static void Install()
    {
        if (Default is CutMapper) return;
        var mapper = new CutMapper();
        Default = mapper;
        FontFallback.CharacterMatcher = mapper;
    }

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) =>
        (style as RunStyle)?.Cut.Typeface ?? Fonts.Get(FontFace.NotoSans, style.FontWeight, style.FontItalic).Typeface;

    /// <summary>Runs are cut by face before they are shaped, so what a run's face lacks no shipped face has.</summary>
    public SKTypeface? MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character) => null;
}
