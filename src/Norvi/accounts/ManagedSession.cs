using Topic = Norvi.app.topics.Topic;

namespace Norvi.util.aicc;

/// <summary>The session that a learning-management system follows. None can be opened so far.</summary>
public sealed class ManagedSession
{
    private ManagedSession() { }

    /// <summary>The system has sent the learner to a topic.</summary>
    public event Action<Language, Topic> OnSwitchToTopic { add { } remove { } }

    public static ManagedSession? Current => null;
}
