namespace Norvi.app.assetmanagement;

/// <summary>Keeps the newest of the common bundles, and after it all others in their order.</summary>
public sealed class TopicMediaListDownloadFilter : ITopicMediaFilter
{
    public IEnumerable<TopicMediaListResponse> Filter(IEnumerable<TopicMediaListResponse> topicMediaList)
    {
        var bundles = topicMediaList.ToLookup(IsCommon);
        return bundles[true].OrderByDescending(bundle => bundle.version_number).Take(1).Concat(bundles[false]);
    }

    internal static bool HasNoLanguage(TopicMediaListResponse bundle) => bundle.language_enum_code is null or (long)Language.Unknown;

    /// <summary>The name alone does not tell: a topic may have "common" in its code.</summary>
    private static bool IsCommon(TopicMediaListResponse bundle) =>
        HasNoLanguage(bundle) && bundle.name?.Contains("common", StringComparison.Ordinal) == true;
}
