using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.ui.activities;

/// <summary>The state of the kiosk: the lesson of a managed session, or its end.</summary>
public sealed class TopicKioskLayout : ForcedLayout, IActivityLayout
{
    /// <summary>The end of a session.</summary>
    public TopicKioskLayout() { }

    /// <param name="goBack">How games and their score screens come back to the kiosk.</param>
    public TopicKioskLayout(IForcedFunction? goBack, ManagedSession session, Language language, Topic topic) : base(goBack) =>
        (Session, Language, Topic) = (session, language, topic);

    public ManagedSession? Session { get; }

    /// <summary>The language that is learned.</summary>
    public Language Language { get; }

    public Topic? Topic { get; }

    public bool IsInEndState => Session is null;

    /// <summary>What was reached in this session, whatever the learner has reached elsewhere.</summary>
    public float GetScore(GameType gameType) => Session is not null && Session.TryGetScore(gameType, out var score) ? score : 0;

    public void Initialise(ActivityPage.ePage page) { }
}
