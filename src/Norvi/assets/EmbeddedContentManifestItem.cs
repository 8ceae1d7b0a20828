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
    public static EmbeddedContentManifestItem FromFile(string path)
    {
        var (type, topic, language, format, version) = Path.GetFileNameWithoutExtension(path).Split('-') switch
        {
            [var first, var second, "common", var last, ..] => (first, second, Language.Unknown, "common", last),
            [var first, var second, var third, var fourth, var last, ..] =>
                (first, second, Languages.GetLanguage(third), fourth, last),
            _ => throw new ArgumentException("bad bundle filename: " + path),
        };
        var number = int.Parse(version, CultureInfo.InvariantCulture);
        return new EmbeddedContentManifestItem(GetSize(path), topic, ActivityTypeUtility.Parse(type), language, format, number);
    }

    public string GetBundleKey() => BundleNames.GetKey(ActivityType.ToString(), TopicCode, Language, MediaFormat, Version);

    /// <summary>The path of its zip.</summary>
    public string GetShippedContentURL() => $"{Folders.Shipped}/Content/{GetBundleKey()}.zip";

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
