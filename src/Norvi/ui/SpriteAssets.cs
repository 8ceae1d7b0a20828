namespace Norvi.app.ui;

/// <summary>Many small pictures in one file, found by their names: the interface's symbols, the flags of languages, the patterns.</summary>
public sealed class SpriteAssets
{
    private const string UI = "UIAssetsAtlasSprites";
    private const string LanguageFlags = "LanguagesAtlasSprites";
    private const string Patterns = "PatternAtlasSprites";

    private readonly SpriteAtlas atlas;

    private SpriteAssets(SpriteAtlas atlas) => this.atlas = atlas;

    /// <summary>Null when the file is missing.</summary>
    public static SpriteAssets? UIAssets => Of(Resources.Load<SpriteAtlas>(UI));

    public static SpriteAssets? Languages => Of(Resources.Load<SpriteAtlas>(LanguageFlags));

    /// <summary>Reads the file on another thread, for screens that are about to show many of its pictures.</summary>
    public static Task<SpriteAssets?> LoadUIAsync() => LoadAsync(UI);

    public static Task<SpriteAssets?> LoadLanguagesAsync() => LoadAsync(LanguageFlags);

    public static Task<SpriteAssets?> LoadPatternsAsync() => LoadAsync(Patterns);

    /// <summary>The flags of all languages take 24 MB: who has shown them lets them go.</summary>
    public static void ReleaseLanguages() => Resources.Release(LanguageFlags);

    /// <summary>Null, with a warning, for a name that the file does not have.</summary>
    public Sprite? Find(string? path)
    {
        if (path is null) return null;
        var found = atlas.Find(path);
        if (found is null) Log.Warning($"sprite not found: {path}");
        return found;
    }

    private static SpriteAssets? Of(SpriteAtlas? atlas) => atlas is null ? null : new SpriteAssets(atlas);

    private static async Task<SpriteAssets?> LoadAsync(string name) => Of(await Resources.LoadAsync<SpriteAtlas>(name));
}
