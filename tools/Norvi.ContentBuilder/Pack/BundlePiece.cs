using System.IO.Compression;
using System.Text.Json.Nodes;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Pack;

/// <summary>One zip of a topic: what all languages share, or what one language adds.</summary>
/// <param name="language">Its number, or null for what they share.</param>
public abstract class BundlePiece(Topic topic, string title, int? language, string format) : PackPiece
{
    private const int SchemaVersion = 1;

    public override string Name => $"{topic.Type}-{topic.Code}-{(language is null ? format : $"{language:D3}-{format}")}";

    public Topic Topic => topic;

    public int? Language => language;

    /// <summary>The phrases that have no recording, so that the speech program speaks them.</summary>
    public virtual IEnumerable<string> Unrecorded => [];

    public override IEnumerable<string> Files(int version) => [$"Content/{Name}-{version}.zip"];

    public override async Task Make(int version, string folder)
    {
        var entries = new SortedDictionary<string, byte[]>(await Entries(), StringComparer.Ordinal)
        {
            ["info.json"] = JsonText.Bytes(Info(version)),
        };
        using var file = new MemoryStream();
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, bytes) in entries)
            {
                var isPacked = Path.GetExtension(name) is ".jpg" or ".mp3" or ".mp4";
                var level = isPacked ? CompressionLevel.NoCompression : CompressionLevel.SmallestSize;
                var entry = zip.CreateEntry($"{Name}-{version}/{name}", level);
                entry.LastWriteTime = new DateTimeOffset(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using var stream = entry.Open();
                stream.Write(bytes);
            }
        }

        Write(folder, Files(version).Single(), file.ToArray());
    }

    /// <summary>What the application reads about the bundle before it has it.</summary>
    public JsonObject ManifestItem(int version, long size) => new()
    {
        ["fileSize"] = size,
        ["topicCode"] = topic.Code,
        ["activityType"] = topic.IsVideo ? 3 : 1,
        ["language"] = language ?? 0,
        ["mediaFormat"] = format,
        ["version"] = version,
    };

    /// <summary>The files of the bundle besides its "info.json", by their paths in it.</summary>
    protected abstract Task<Dictionary<string, byte[]>> Entries();

    private JsonObject Info(int version)
    {
        var info = new JsonObject
        {
            ["topicCode"] = topic.Code,
            ["topicName"] = title,
            ["language"] = language,
            ["bundleVersion"] = version,
            ["dbVersion"] = SchemaVersion,
            ["productionDate"] = JsonText.Date(JsonText.ProductionDate),
            ["activityType"] = topic.Type,
            ["bundleType"] = language is null ? "common" : "language",
        };
        if (language is not null)
            info[topic.IsVideo ? "videoFormat" : "audioFormat"] = format;
        return info;
    }
}
