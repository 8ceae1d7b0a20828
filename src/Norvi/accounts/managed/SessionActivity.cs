using Topic = Norvi.app.topics.Topic;

namespace Norvi.util.aicc;

/// <summary>The lesson that a launch asks for.</summary>
/// <param name="Source">The language of the interface; unknown when the launch names none.</param>
/// <param name="Destination">The language to learn.</param>
public readonly record struct SessionActivity(eActivityType Activity, Language Source, Language Destination, Topic Topic)
{
    /// <summary>Reads "topic|activity type|language to learn|language of the interface". Null when the catalogue has no such lesson.</summary>
    public static SessionActivity? Parse(string destination)
    {
        var parts = destination.Split('|');
        Log.Message($"Destination value: {parts.Length} parts");
        if (parts is not [var code, var type, var learned, ..]) return null;
        var (activity, language) = (ActivityTypeUtility.Parse(type), ReadLanguage(learned));
        if (activity == eActivityType.unknown || language == Language.Unknown || TopicManager.GetTopic(code, activity) is not { } topic) return null;
        return new SessionActivity(activity, ReadLanguage(parts.ElementAtOrDefault(3)), language, topic);
    }

    /// <summary>Whether a game is one of this lesson.</summary>
    public bool Covers(IActivityKey game) => (game.Language, game.ActivityType, game.TopicLongCode) == (Destination, Activity, Topic.TopicCode);

    private static Language ReadLanguage(string? text) =>
        Languages.GetLanguage(text?.Trim()) is var language && Enum.IsDefined(language) ? language : Language.Unknown;
}
