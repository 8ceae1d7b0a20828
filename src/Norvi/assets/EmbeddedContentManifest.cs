/*
 * Keeps the list of shipped bundles and finds the common or the language bundle of a topic in it.
 * EmbeddedContentAssetDataSource enumerates it to match an item by its key.
 */
using System.Collections;
using System.Text.Json.Serialization;

namespace Norvi.app.assetmanagement;

/// <summary>The index of the bundles that are shipped with the application.</summary>
public sealed class EmbeddedContentManifest(IEnumerable<EmbeddedContentManifestItem>? items)
    : IEnumerable<EmbeddedContentManifestItem>
{
    /// <summary>
    /// On the right, items is the constructor's parameter; in the methods it is this field. The
    /// list is a copy, and null gives an empty one.
    /// </summary>
    private readonly List<EmbeddedContentManifestItem> items = [.. items ?? []];

    public EmbeddedContentManifest() : this([]) { }

    /// <summary>
    /// The first match in list order wins, and the version isn't looked at; null when there is
    /// none.
    /// </summary>
    public EmbeddedContentManifestItem? GetCommonBundle(string topicCode, eActivityType activityType) =>
        items.Find(item => item.ActivityType == activityType && item.MediaFormat == "common" && item.TopicCode == topicCode);

    public EmbeddedContentManifestItem? GetLanguageBundle(string topicCode, eActivityType activityType, Language language)
    {
        // The activity type decides the format, so a bundle in another format isn't found even if
        // its language and topic match.
        var format = TopicLoaderUtility.GetSupportedFormat(activityType);
        return items.Find(item =>
            item.Language == language && item.ActivityType == activityType
            && item.MediaFormat == format && item.TopicCode == topicCode);
    }

    /// <summary>
    /// A topic needs both: with a common bundle but none for the language, this is false.
    /// </summary>
    public bool HasBundles(string topicCode, eActivityType activityType, Language language) =>
        GetCommonBundle(topicCode, activityType) is not null && GetLanguageBundle(topicCode, activityType, language) is not null;

    public IEnumerator<EmbeddedContentManifestItem> GetEnumerator() => items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>The manifest as its file has it.</summary>
    internal sealed record Document([property: JsonPropertyName("items")] List<EmbeddedContentManifestItem>? Items);
}
