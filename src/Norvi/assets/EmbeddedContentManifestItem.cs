using System.Globalization;
using System.Text.Json.Serialization;

namespace Norvi.app.assetmanagement;

/// <summary>A bundle that is shipped with the application. The common bundle of a topic has no language.</summary>
public sealed record EmbeddedContentManifestItem(
    [property: JsonPropertyName("fileSize")] long FileSize,
    [property: JsonPropertyName("topicCode")] string TopicCode,
    [property: JsonPropertyName("activityType")] eActivityType ActivityType,
    [property: JsonPropertyName("language")] Language Language,
    [property: JsonPropertyName("mediaFormat")] string MediaFormat,
    [property: JsonPropertyName("version")] int Version)
{
    /// <summary>For building a manifest from a folder of bundles: reads everything out of the zip's name.</summary>
    /// <exception cref="ArgumentException">The name is none of a bundle.</exception>
    public static EmbeddedContentManifestItem FromFile(string path) => Path.GetFileNameWithoutExtension(path).Split('-') switch
    {
        [var type, var topic, "common", var version, ..] => new(
            GetSize(path), topic, ActivityTypeUtility.Parse(type), Language.Unknown, "common", ParseVersion(version)),
        [var type, var topic, var language, var format, var version, ..] => new(
            GetSize(path), topic, ActivityTypeUtility.Parse(type), Languages.GetLanguage(language.TrimStart('0')), format, ParseVersion(version)),
        _ => throw new ArgumentException("bad bundle filename: " + path),
    };

    public string GetBundleKey() => Language == Language.Unknown
        ? $"{ActivityType}-{TopicCode}-common-{Version}"
        : $"{ActivityType}-{TopicCode}-{(int)Language:D3}-{MediaFormat}-{Version}";

    /// <summary>The path of its zip.</summary>
    public string GetShippedContentURL() => $"{Folders.Shipped}/Content/{GetBundleKey()}.zip";

    private static int ParseVersion(string version) => int.Parse(version, CultureInfo.InvariantCulture);

    private static long GetSize(string path)
    {
        try
        {
            return new FileInfo(path).Length;
        }
        catch (IOException fault)
        {
            Log.Exception(fault);
            return 0;
        }
    }
}
