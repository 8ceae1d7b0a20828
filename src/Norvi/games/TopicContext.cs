namespace Norvi.app.activities.game;

/// <summary>A topic in a language, as a game, its loader and its score screen work on it.</summary>
public sealed class TopicContext : IActivityContext
{
    public TopicContext(eActivityType zActivityType, string zTopicLongCode, Language zLang)
    {
        (ActivityType, TopicLongCode, Language) = (zActivityType, zTopicLongCode, zLang);
        if (ActivityTypeUtility.HasVideoMedia(zActivityType)) VideoFormat = TopicLoaderUtility.GetSupportedVideoFormat();
        else (AudioFormat, AudioGender) = (TopicLoaderUtility.GetSupportedAudioFormat(), eAudioGender.female);
    }

    public eActivityType ActivityType { get; }
    public string TopicLongCode { get; }
    public Language Language { get; }
    public eAudioFormat AudioFormat { get; }
    public eVideoFormat VideoFormat { get; }

    /// <summary>Each video game sets it before the topic is loaded.</summary>
    public eVideoClipType VideoClipType { get; set; }

    /// <summary>The voice of every recording that is asked for from now on.</summary>
    public eAudioGender AudioGender { get; set; }

    public override string ToString()
    {
        var format = ActivityType == eActivityType.vpa ? VideoFormat.ToString() : AudioFormat.ToString();
        return $"{ActivityType}-{TopicLongCode}-common/{(int)Language:D3}-{format}";
    }
}
