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
    public string GetBundleKey() => Language == Language.Unknown
        ? $"{ActivityType}-{TopicCode}-common-{Version}"
        : $"{ActivityType}-{TopicCode}-{(int)Language:D3}-{MediaFormat}-{Version}";

    /// <summary>The path of its zip.</summary>
    public string GetShippedContentURL() => $"{Folders.Shipped}/Content/{GetBundleKey()}.zip";
}
