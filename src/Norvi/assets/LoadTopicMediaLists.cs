using System.Diagnostics.CodeAnalysis;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.assetmanagement;

/// <summary>Finds out where the bundles of a topic can be downloaded. So far they can't be: there are no media lists.</summary>
public sealed class LoadTopicMediaLists(IActivityContext context)
{
    /// <summary>Cancels the question to the service.</summary>
    public CancellationToken CancellationToken { get; } = new();

    /// <summary>Bytes to download.</summary>
    public float TotalDownloadSize => 0;

    /// <summary>The local file that tells which bundles the topic was last played from.</summary>
    public static string GetBundleInfoPath(IActivityContext context) => Path.Combine(
        "topicMediaLists",
        $"{context.ActivityType}-{context.TopicLongCode}-{(int)context.Language}-{context.AudioFormat}",
        "bundleInfo.txt");

    /// <summary>The list that the service gave earlier.</summary>
    public static bool LoadStoredTopicMediaList(
        IActivityContext context, [NotNullWhen(true)] out List<TopicMediaListResponse>? topicMediaList, bool ignoreExpiry)
    {
        topicMediaList = null;
        return false;
    }

    /// <summary>The common and the language bundle.</summary>
    public Task<List<TopicMediaListResponse>> GetTopicMediaList() => Task.FromException<List<TopicMediaListResponse>>(
        new InvalidOperationException($"The media list of {context.AsString()} is not available."));
}
