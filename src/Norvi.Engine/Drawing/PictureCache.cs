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
            if (bytes > mostBytes) MakeRoom();
            entry = new Entry(make(key));
            bytes += entry.Bytes;
            entries[key] = entry;
        }
        entry.LastFrame = Clock.FrameCount;
        return entry.Picture;
    }

    public void Dispose()
    {
        foreach (var entry in entries.Values) entry.Picture.Dispose();
        entries.Clear();
        bytes = 0;
    }

    private void MakeRoom()
    {
        foreach (var (key, entry) in entries.OrderBy(entry => entry.Value.LastFrame).ToArray())
        {
            if (bytes <= mostBytes / 2 || entry.LastFrame == Clock.FrameCount) return;
            entries.Remove(key);
            bytes -= entry.Bytes;
            entry.Picture.Dispose();
        }
    }

    private sealed class Entry(SKImage picture)
    {
        public SKImage Picture => picture;
        public long Bytes { get; } = picture.Info.BytesSize64;
        public long LastFrame { get; set; }
    }
}
