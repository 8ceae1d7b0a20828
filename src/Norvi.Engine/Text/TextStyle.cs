namespace Norvi.Engine;

/// <summary>Everything about a text, beside its characters, that its layout depends on.</summary>
internal readonly record struct TextStyle(
    FontFace Face,
    float Size,
    int Weight = 400,
    bool Italic = false,
    float LineHeight = 1.35f,
    ReadingDirection Direction = ReadingDirection.Auto);
