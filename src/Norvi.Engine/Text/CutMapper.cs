using SkiaSharp;
using Topten.RichTextKit;

namespace Norvi.Engine;

/// <summary>Hands the shaper the cut that a run was given, in place of the mappers that search the system's fonts at every missing letter.</summary>
internal sealed class CutMapper : FontMapper, ICharacterMatcher
{
    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => ((RunStyle)style).Cut.Typeface;

    /// <summary>Text is parted by face before it is shaped: what a run's face lacks no shipped face has.</summary>
    public SKTypeface? MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character) => null;
}
