namespace Norvi.app.assetmanagement;

/// <summary>Names a topic in a language, for everything that works on one.</summary>
public interface IActivityKey
{
    /// <summary>The language that is learned.</summary>
    Language Language { get; }

    eActivityType ActivityType { get; }

    /// <summary>The code as the catalogue gives it, perhaps with a language's number at its end.</summary>
    string TopicLongCode { get; }
}

/// <summary>A topic with the media to load for it.</summary>
public interface IActivityContext : IActivityKey
{
    eAudioFormat AudioFormat { get; }
    eVideoFormat VideoFormat { get; }
    eVideoClipType VideoClipType { get; set; }
    eAudioGender AudioGender { get; set; }
}
