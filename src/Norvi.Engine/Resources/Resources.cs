namespace Norvi.Engine;

/// <summary>
/// What is shipped with the program, by path: "NAME" is the file NAME.png, .jpg, .json, .wav or .mp3 in the resource folder.
/// A missing or damaged file gives null and one log line. Pictures are decoded once and kept until they are released.
/// </summary>
public static class Resources
{
    private static readonly PerRun<ResourceStore> State = new();

    /// <summary>The resource folder: content/Resources beside the program, unless somebody names another.</summary>
    public static string Folder
    {
        get => State.Value.Folder;
        set => State.Value.Folder = Path.GetFullPath(value);
    }

    /// <summary>
    /// Loads a <see cref="Sprite"/>, a <see cref="SpriteAtlas"/>, an <see cref="AudioClip"/>, an <see cref="AudioMixer"/>, a text
    /// (string) or the file's bytes (byte[]).
    /// </summary>
    public static T? Load<T>(string path) where T : class => State.Value.Load(typeof(T), path) as T;

    /// <summary>The same, read and decoded on another thread.</summary>
    public static async Task<T?> LoadAsync<T>(string path) where T : class
    {
        using var busy = Clock.Busy();
        return await State.Value.LoadAsync(typeof(T), path) as T;
    }

    /// <summary>Whether a file of this kind lies behind the path.</summary>
    public static bool Exists<T>(string path) where T : class => State.Value.Find(typeof(T), path) is not null;

    /// <summary>Drops the picture or atlas of this path and its pixels; the next load reads the file again.</summary>
    public static void Release(string path) => State.Value.Release(path);

    /// <summary>
    /// Frees the pixels of single pictures, but for a fixed number of bytes of those drawn last. Whoever still holds such a sprite
    /// notices nothing: it reads its file again when it is drawn.
    /// </summary>
    public static void ReleaseUnused() => KeepSprites(ResourceStore.MostBytesOfSprites);

    /// <summary>Like <see cref="ReleaseUnused"/>, but keeps none: for who is about to need much memory, and few pictures.</summary>
    public static void MakeRoom() => KeepSprites(0);

    private static void KeepSprites(long mostBytes)
    {
        State.Value.KeepSprites(mostBytes);
        PixelPictures.Trim();
        if (App.Internals.Host is WindowHost) NativeHeap.GiveBack();
    }
}
