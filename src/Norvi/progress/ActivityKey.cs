namespace Norvi.app.user;

/// <summary>Names a topic of which only stored or received data tells.</summary>
public sealed record ActivityKey(Language Language, eActivityType ActivityType, string TopicLongCode) : IActivityKey;
