namespace Norvi.util.language;

/// <summary>The spacing marks of several fonts. All of them apply to a text, whatever font shows it.</summary>
public sealed class FontSpacingMarksList(params IEnumerable<FontSpacingMarks> fonts)
{
    public IReadOnlyList<FontSpacingMarks> Fonts { get; } = [.. fonts];

    /// <summary>Each replacement works on what those before it have made.</summary>
    public string Apply(string text) => Fonts.SelectMany(font => font.CharacterReplacements)
        .Aggregate(text, (result, pair) => result.Replace(pair.Character, pair.Replacement, StringComparison.Ordinal));
}
