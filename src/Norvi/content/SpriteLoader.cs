namespace Norvi.app.ui;

/// <summary>
/// Loads large pictures that stand in no atlas. Each call makes a sprite of its own, named after its path; it belongs to the
/// caller, who disposes it.
/// </summary>
public static class SpriteLoader
{
    public static Sprite? LoadImageBytes(string? path) =>
        path is not null && Resources.Load<byte[]>(path) is { } bytes ? CreateTextureFromBytes(path, bytes) : null;

    /// <summary>The same, read and decoded on another thread.</summary>
    public static async Task<Sprite?> LoadImageBytesAsync(string? path)
    {
        if (path is null || await Resources.LoadAsync<byte[]>(path) is not { } bytes) return null;
        using var busy = Clock.Busy();
        return await Task.Run(() => CreateTextureFromBytes(path, bytes));
    }

    public static Sprite? CreateTextureFromBytes(string name, byte[] bytes) => Sprite.Decode(name, bytes);
}
