/*
 * Loads resources by type and path: Kinds gives each type its extensions, its reader and whether
 * results are kept. Load reads on the calling thread and LoadAsync on the pool; for kept kinds
 * both go through Keep, which holds one task per type and path, so that simultaneous callers share
 * one read. Read turns missing files and I/O or JSON faults into null with a warning. The lock
 * gate guards kept and warned.
 */
using System.Text;
using System.Text.Json;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Finds, reads and keeps the resources of one run.</summary>
internal sealed class ResourceStore : IDisposable
{
    private const string AtlasFolder = "Atlases";

    /// <summary>Room for the single pictures of the last few screens.</summary>
    internal const long MostBytesOfSprites = 6 << 20;

    /// <summary>
    /// Extensions are tried in order, and an empty one takes the path as it stands. Read gets the
    /// resource path first, then the file.
    /// </summary>
    private sealed record Kind(string[] Extensions, bool Kept, Func<string, string, object?> Read);

    private static readonly Dictionary<Type, Kind> Kinds = new()
    {
        [typeof(Sprite)] = new([".png", ".jpg"], Kept: true, ReadSprite),
        [typeof(SpriteAtlas)] = new([".tsv"], Kept: true, ReadAtlas),
        [typeof(AudioClip)] = new([".wav", ".mp3"], Kept: false, static (path, file) => AudioClip.Open(file, path)),
        [typeof(AudioMixer)] = new([".json"], Kept: true, static (_, file) => AudioMixer.Parse(File.ReadAllText(file, Encoding.UTF8))),
        [typeof(string)] = new([".json", ".txt", ".tsv", ""], Kept: false, static (_, file) => File.ReadAllText(file, Encoding.UTF8)),
        [typeof(byte[])] = new(["", ".bytes", ".png", ".jpg", ".json", ".wav"], Kept: false, static (_, file) => File.ReadAllBytes(file)),
    };

    private readonly Lock gate = new();
    /// <summary>
    /// A null result is kept as well: a missing sprite or atlas is not looked for again until
    /// Release.
    /// </summary>
    private readonly Dictionary<(Type, string), Task<object?>> kept = [];
    private readonly HashSet<string> warned = [];

    /// <summary>
    /// Has to be a full path without a separator at its end, because Find compares it as text.
    /// </summary>
    public string Folder { get; set; } = Path.Combine(Folders.Shipped, "Resources");

    public object? Load(Type type, string path)
    {
        // If Keep finds a known task, the start action is not used and this only waits for the
        // result.
        var kind = KindOf(type);
        // Where another thread already decodes the picture, its result is waited for: it needs nothing of this thread.
        return kind.Kept ? Keep(type, path, kind, static read => read.RunSynchronously()).GetAwaiter().GetResult() : Read(type, path, kind);
    }

    public Task<object?> LoadAsync(Type type, string path)
    {
        var kind = KindOf(type);
        return kind.Kept ? Keep(type, path, kind, static read => read.Start(TaskScheduler.Default)) : Task.Run(() => Read(type, path, kind));
    }

    /// <summary>The file behind the path, or null. A path never leads out of the resource folder.</summary>
    public string? Find(Type type, string path)
    {
        var folder = type == typeof(SpriteAtlas) ? Path.Combine(Folder, AtlasFolder) : Folder;
        if (path.Length == 0 || path.Contains('\0')) return null;
        var file = Path.GetFullPath(Path.Combine(folder, path));
        // GetFullPath has resolved any "..", so "../x" fails here. The added separator also keeps
        // out a neighbour such as "Resources2".
        if (!file.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal)) return null;
        return KindOf(type).Extensions.Select(extension => file + extension).FirstOrDefault(File.Exists);
    }

    public void Release(string path)
    {
        foreach (var type in (Type[])[typeof(Sprite), typeof(SpriteAtlas)])
        {
            Task<object?>? released;
            // Once it is out of the table, the next load reads the file afresh; disposal waits for
            // a read still under way.
            lock (gate) kept.Remove((type, path), out released);
            DisposeLater(released);
        }
    }

    public void KeepSprites(long mostBytes)
    {
        Sprite[] sprites;
        // Only finished reads are asked for their result, so nothing waits inside the lock.
        lock (gate) sprites = [.. kept.Values.Where(read => read.IsCompletedSuccessfully).Select(read => read.Result).OfType<Sprite>()];
        var bytes = 0L;
        foreach (var sprite in sprites.OrderByDescending(sprite => sprite.LastUsed))
        {
            bytes += sprite.Bytes;
            // The sum never shrinks: with room for 6 and sprites of 4, 3 and 1, latest use first,
            // it runs 4, 7, 8, and both the 3 and the 1 are unloaded.
            if (bytes > mostBytes) sprite.Unload();
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            foreach (var loaded in kept.Values) DisposeLater(loaded);
            kept.Clear();
        }
    }

    private static Kind KindOf(Type type) =>
        Kinds.TryGetValue(type, out var kind) ? kind : throw new NotSupportedException($"No resource is a {type.Name}.");

    private static void DisposeLater(Task<object?>? loaded) =>
        loaded?.ContinueWith(static done => (done.Result as IDisposable)?.Dispose(), TaskContinuationOptions.ExecuteSynchronously);

    private Task<object?> Keep(Type type, string path, Kind kind, Action<Task<object?>> start)
    {
        Task<object?> read;
        lock (gate)
        {
            var known = kept.GetValueOrDefault((type, path));
            // A sprite whose pixels were unloaded is filled again in place, so those who hold the
            // object keep the same one.
            if (known is { IsCompletedSuccessfully: true, Result: Sprite { Bytes: 0 } unloaded })
                read = new Task<object?>(() => unloaded.Restore() is null ? null : unloaded);
            else if (known is null)
                read = new Task<object?>(() => Read(type, path, kind));
            else
                return known;
            kept[(type, path)] = read;
        }
        // Only the caller that made the task starts it, and outside the lock: under Load the whole
        // decoding runs right here and would hold up the other threads.
        start(read);
        return read;
    }

    private object? Read(Type type, string path, Kind kind)
    {
        try
        {
            if (Find(type, path) is { } file) return kind.Read(path, file);
            WarnOnce(path, "there is no such file");
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or JsonException)
        {
            WarnOnce(path, fault.Message);
        }
        return null;
    }

    private void WarnOnce(string path, string reason)
    {
        lock (gate)
        {
            if (!warned.Add(path)) return;
        }
        Log.Warning(Missing(path, reason));
    }

    private static Sprite? ReadSprite(string path, string file) =>
        PictureDecoder.Decode(path, File.ReadAllBytes(file)) is { } picture ? new Sprite(path, picture) { ReadAgain = () => ReadAgain(path, file) } : null;

    /// <summary>
    /// Called later through the sprite and not through Read, so it catches file faults itself; it
    /// warns at each failure.
    /// </summary>
    private static SKImage? ReadAgain(string path, string file)
    {
        try
        {
            return PictureDecoder.Decode(path, File.ReadAllBytes(file));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warning(Missing(path, fault.Message));
            return null;
        }
    }

    private static string Missing(string path, string reason) => $"The resource \"{path}\" is missing: {reason}.";

    private static SpriteAtlas? ReadAtlas(string path, string listFile)
    {
        // The list "ui.tsv" goes with the picture "ui.png"; if that is missing, the exception ends
        // in Read. The sheet is disposed on return, so the atlas must have taken what it needs in
        // its constructor.
        using var sheet = PictureDecoder.Decode(path, File.ReadAllBytes(Path.ChangeExtension(listFile, ".png")));
        return sheet is null ? null : new SpriteAtlas(path, sheet, File.ReadAllText(listFile));
    }
}
