using System.IO.Compression;
using System.Text;

namespace Norvi.Tests.Assets;

/// <summary>Makes small zips of bundles, whole or damaged.</summary>
internal static class BundleZip
{
    public const string CommonInfo = """
        {"topicCode":"food","topicName":"Food","language":null,"bundleVersion":3,"dbVersion":1,
         "productionDate":"2026-01-01T00:00:00.0000000Z","activityType":"va","bundleType":"common"}
        """;

    public const string LanguageInfo = """
        {"topicCode":"food","topicName":"Food","language":"003","bundleVersion":3,"dbVersion":1,
         "productionDate":"2026-01-01T00:00:00.0000000Z","activityType":"va","bundleType":"language","audioFormat":"mp3"}
        """;

    public static byte[] Make(params (string Name, string Content)[] entries)
    {
        using var file = new MemoryStream();
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create))
        {
            foreach (var (name, content) in entries)
            {
                using var entry = zip.CreateEntry(name, CompressionLevel.NoCompression).Open();
                entry.Write(Encoding.UTF8.GetBytes(content));
            }
        }
        return file.ToArray();
    }

    /// <summary>A bundle with so many zeros that take next to no room in it, and so many that do.</summary>
    public static byte[] Inflating(int packed, int plain = 0)
    {
        using var file = new MemoryStream();
        file.Write(Make(("info.json", CommonInfo), ("plain", new string('0', plain))));
        using (var zip = new ZipArchive(file, ZipArchiveMode.Update))
        using (var entry = zip.CreateEntry("packed").Open())
            entry.Write(new byte[packed]);
        return file.ToArray();
    }

    /// <summary>Changes a text where it stands in the zip, whose entries are not compressed. Its checksum stays.</summary>
    public static byte[] Damage(byte[] zip, string text)
    {
        var damaged = zip.ToArray();
        var place = damaged.AsSpan().IndexOf(Encoding.UTF8.GetBytes(text));
        damaged[place] ^= 1;
        return damaged;
    }
}
