/*
 * Names a topic by language, activity type and long code, with audio fixed to mp3 and video to
 * mp4, while clip type and voice gender stay settable.
 */
using Norvi.app.assetmanagement;
using Norvi.shared.models;

namespace Norvi.Tests.Assets;

/// <summary>A topic to load, as a game names it.</summary>
public sealed record TopicContext(Language Language, eActivityType ActivityType, string TopicLongCode) : IActivityContext
{
    public eAudioFormat AudioFormat => eAudioFormat.mp3;
    public eVideoFormat VideoFormat => eVideoFormat.mp4;
    public eVideoClipType VideoClipType { get; set; }
    public eAudioGender AudioGender { get; set; } = eAudioGender.female;
}
