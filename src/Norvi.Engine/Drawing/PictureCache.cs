using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Pictures that were made for drawing and are kept while there is room; those not drawn for the longest time go first.</summary>
internal sealed class PictureCache<TKey>(long mostBytes) : IDisposable where TKey : struct, IEquatable<TKey>
{
    private readonly Dictionary<TKey, Entry> entries = [];
    private long bytes;

    public SKImage Get(TKey key, Func<TKey, SKImage> make)
    {
        if (!entries.TryGetValue(key, out var entry))
        {
            if (bytes > mostBytes) TrimTo(mostBytes / 2);
            entry = new Entry(make(key));
            bytes += entry.Bytes;
            entries[key] = entry;
        }
        entry.LastFrame = Clock.FrameCount;
        return entry.Picture;
    }

    /// <summary>Drops the pictures that nobody can ask for any more.</summary>
    public void Forget(Predicate<TKey> gone)
    {
        foreach (var (key, entry) in entries.Where(entry => gone(entry.Key)).ToArray()) Remove(key, entry);
    }

    public void Dispose()
    {
        foreach (var entry in entries.Values) entry.Picture.Dispose();
        entries.Clear();
        bytes = 0;
    }

    /// <summary>Those of the present frame stay, however large they are.</summary>
    public void TrimTo(long wanted)
    {
        foreach (var (key, entry) in entries.OrderBy(entry => entry.Value.LastFrame).ToArray())
        {
            if (bytes <= wanted || entry.LastFrame == Clock.FrameCount) return;
            Remove(key, entry);
        }
    }

    private void Remove(TKey key, Entry entry)
    {
        entries.Remove(key);
        bytes -= entry.Bytes;
        entry.Picture.Dispose();
    }

    private sealed class Entry(SKImage picture)
    {
        public SKImage Picture => picture;
        public long Bytes { get; } = picture.Info.BytesSize64;
        public long LastFrame { get; set; }
    }
}
