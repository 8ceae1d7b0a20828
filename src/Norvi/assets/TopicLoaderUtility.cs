namespace Norvi.app.assetmanagement;

/// <summary>The media that this application plays, and what a context must name before anything is loaded for it.</summary>
public static class TopicLoaderUtility
{
    public static eAudioFormat GetSupportedAudioFormat() => eAudioFormat.mp3;

    public static eVideoFormat GetSupportedVideoFormat() => eVideoFormat.mp4;

    /// <summary>The engine's name for the supported audio format.</summary>
    public static AudioType GetSupportedAudioType() => AudioType.Mpeg;

    /// <summary>The format of the language bundles of topics of a type, as their keys name it.</summary>
    public static string GetSupportedFormat(eActivityType activityType) => ActivityTypeUtility.HasVideoMedia(activityType)
        ? GetSupportedVideoFormat().ToString()
        : GetSupportedAudioFormat().ToString();

    /// <summary>Gives the context back.</summary>
    /// <exception cref="ArgumentException">It does not say enough to load a topic.</exception>
    public static IActivityContext Validate(IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(context);
        if (FindFault(context) is { } fault) throw new ArgumentException(fault, nameof(context));
        return context;
    }

    private static string? FindFault(IActivityContext context) => context switch
    {
        { ActivityType: eActivityType.unknown } => "ActivityType cannot be eActivityType.unknown",
        { TopicLongCode: null or "" } => "TopicLongCode cannot be null or empty",
        { Language: Language.Unknown } => "Language cannot be 0",
        { ActivityType: eActivityType.va, AudioFormat: eAudioFormat.unknown } =>
            "AudioFormat cannot be eAudioFormat.unknown when ActivityType is eActivityType.va",
        { ActivityType: eActivityType.va, AudioGender: eAudioGender.unknown } =>
            "AudioGender cannot be eAudioGender.unknown when ActivityType is eActivityType.va",
        { ActivityType: eActivityType.vpa, VideoFormat: eVideoFormat.unknown } =>
            "VideoFormat cannot be eVideoFormat.unknown when ActivityType is eActivityType.vpa",
        _ => null,
    };
}
