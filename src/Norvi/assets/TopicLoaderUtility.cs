namespace Norvi.app.assetmanagement;

/// <summary>The media that this application plays.</summary>
public static class TopicLoaderUtility
{
    public static eAudioFormat GetSupportedAudioFormat() => eAudioFormat.mp3;
}
