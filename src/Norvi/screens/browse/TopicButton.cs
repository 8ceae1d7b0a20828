using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.activities.browse;

/// <summary>A topic's icon on the page of a language.</summary>
public readonly record struct TopicButton(Topic Topic, BrowserIconTopic Button);
