namespace Norvi.app.assetmanagement;

/// <summary>Brings the content of a topic. So far it only knows which.</summary>
public sealed class TopicLoader(IActivityContext context)
{
    public IActivityContext Context { get; } = context;
}
