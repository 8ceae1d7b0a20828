namespace Norvi.app.ui;

/// <summary>Covers a coloured field with the pattern of a language, faintly.</summary>
public sealed class FieldWallpaper : Component
{
    private const float TileSize = 140;
    private const float Alpha = .055f;

    private readonly Image tiles = new() { Kind = ImageKind.Tiled, Color = Color.White.WithAlpha(Alpha), TakesPointer = false };
    private Language? language;

    /// <summary>The language that is learned, unless another one is set.</summary>
    public Language Language
    {
        get => language ?? LanguageManager.SelectedLanguage;
        set
        {
            language = value;
            Show();
        }
    }

    protected override void OnCreate() => Object.Components.Add(tiles);

    protected override void OnEnable() => Show();

    private void Show()
    {
        if (LanguagePatternLoader.GetBackgroundPattern(Language) is not { } pattern) return;
        tiles.Sprite = pattern;
        tiles.PixelsPerUnit = pattern.Size.X / TileSize;
    }
}
