namespace Norvi.app.assetmanagement;

/// <summary>Chooses among the bundles that the service names for a topic.</summary>
public interface ITopicMediaFilter
{
    IEnumerable<TopicMediaListResponse> Filter(IEnumerable<TopicMediaListResponse> topicMediaList);
}
