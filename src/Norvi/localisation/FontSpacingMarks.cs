namespace Norvi.util.language;

/// <summary>What a font needs to show its script well: texts to put in place of others, and facts about its characters.</summary>
public sealed class FontSpacingMarks
{
    /// <exception cref="ArgumentException">A replacement has nothing to look for.</exception>
    public FontSpacingMarks(FontFace font, params IEnumerable<CharacterReplacement> characterReplacements)
    {
        this.font = font;
        CharacterReplacements = [.. characterReplacements];
        if (CharacterReplacements.Any(pair => string.IsNullOrEmpty(pair.Character)))
            throw new ArgumentException($"A replacement of the font {font} has no text to look for.", nameof(characterReplacements));
    }

    public FontFace font { get; }
    public IReadOnlyList<CharacterData> characterData { get; init; } = [];
    public IReadOnlyList<uint> ignoredCharacters { get; init; } = [];
    public IReadOnlyList<CharacterReplacement> CharacterReplacements { get; }

    public readonly record struct CharacterData(uint Index, float Width);

    public readonly record struct CharacterReplacement(string Character, string Replacement)
    {
        public CharacterReplacement(char character, string replacement) : this(character.ToString(), replacement) { }
    }
}
