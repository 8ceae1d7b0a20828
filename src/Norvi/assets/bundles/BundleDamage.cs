using System.Buffers.Binary;

namespace Norvi.app.assetmanagement;

/// <summary>Finds pictures and videos that have been damaged on the disk since their bundle was extracted. May run on any thread.</summary>
internal static class BundleDamage
{
    private static readonly Dictionary<string, Func<string, bool>> Checks = new(StringComparer.OrdinalIgnoreCase)
    {
        [".jpg"] = IsWholePicture,
        [".png"] = IsWholePicture,
        [".mp4"] = IsWholeVideo,
    };

    public static List<BundleItem> Find(IEnumerable<BundleItem> items) =>
    [
        .. items.AsParallel().Where(item => Checks.TryGetValue(Path.GetExtension(item.FileName), out var isWhole) && !IsWhole(item.FileName, isWhole)),
    ];

    /// <summary>What the disk no longer gives back is damaged too.</summary>
    private static bool IsWhole(string path, Func<string, bool> check)
    {
        try
        {
            return check(path);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private static bool IsWholePicture(string path) => Sprite.CanDecode(path, File.ReadAllBytes(path));

    /// <summary>Such a file is a row of boxes, each of which begins with its length and its name. Their contents are not looked at.</summary>
    private static bool IsWholeVideo(string path)
    {
        using var file = File.OpenRead(path);
        Span<byte> head = stackalloc byte[16];
        var hasIndex = false;
        for (long start = 0, length; start < file.Length; start += length)
        {
            file.Position = start;
            var read = file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false);
            if (read < 8) return false;
            length = BinaryPrimitives.ReadUInt32BigEndian(head);
            if (length == 1 && read == head.Length) length = BinaryPrimitives.ReadInt64BigEndian(head[8..]);
            else if (length == 0) length = file.Length - start;
            if (length < 8 || length > file.Length - start) return false;
            hasIndex |= head[4..8].SequenceEqual("moov"u8);
        }
        return hasIndex;
    }
}
