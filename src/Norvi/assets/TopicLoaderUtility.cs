namespace Norvi.app.assetmanagement;

/// <summary>The media that this application plays.</summary>
public static class TopicLoaderUtility
{
    public static eAudioFormat GetSupportedAudioFormat() => eAudioFormat.mp3;

    public static eVideoFormat GetSupportedVideoFormat() => eVideoFormat.mp4;

    /// <summary>The format of the language bundles of topics of a type, as their keys name it.</summary>
    public static string GetSupportedFormat(eActivityType activityType) => ActivityTypeUtility.HasVideoMedia(activityType)
        ? GetSupportedVideoFormat().ToString()
        : GetSupportedAudioFormat().ToString();
}
