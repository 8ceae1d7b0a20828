/*
 * Carries the chosen cut through the text block: Shaper attaches an instance to each stretch it
 * adds, then casts the finished run's style back to read cut and size.
 */
using SkiaSharp;
using Topten.RichTextKit;

namespace Norvi.Engine;

/// <summary>What the shaper has to know about a run: its cut and size. Colour and decoration come with painting.</summary>
internal sealed class RunStyle(FontCut cut, float size) : IStyle
{
    public FontCut Cut => cut;
    public string FontFamily => "";
    public float FontSize => size;
    /// <summary>
    /// Says nothing about the run: Shaper has already picked the cut by weight and italics.
    /// </summary>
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
    /// <summary>
    /// Leaves the direction to the block, whose base direction Shaper sets for each piece.
    /// </summary>
    public TextDirection TextDirection => TextDirection.Auto;
    public char ReplacementCharacter => '\0';
}
