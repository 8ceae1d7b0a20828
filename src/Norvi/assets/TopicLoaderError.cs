namespace Norvi.app.assetmanagement;

/// <summary>The type under which a loader reports that a topic can't be had: never made, only named.</summary>
public sealed class TopicLoaderError
{
    private TopicLoaderError() { }
}
