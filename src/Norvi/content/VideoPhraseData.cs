using System.Globalization;

namespace Norvi.app.database;

/// <summary>Where a phrase stands in its topic's video, in seconds. Its clip is a frame shorter at both ends, so that no neighbour shows.</summary>
public sealed class VideoPhraseData(float start, float actorStart, float actorEnd)
{
    public const float PhraseStartEndOffset = 1f / 30f;

    public float Start { get; } = start + PhraseStartEndOffset;

    /// <summary>Where the actor begins to speak.</summary>
    public float ActorStart { get; } = actorStart;

    public float ActorEnd { get; } = actorEnd - PhraseStartEndOffset;

    public float ActorDuration => ActorEnd - ActorStart;

    public float TotalDuration => ActorEnd - Start;

    public float OffsetFromStart(float offset) => Hold(Start + offset, Start, ActorEnd);

    public float OffsetFromActorStart(float offset) => Hold(ActorStart + offset, ActorStart, ActorEnd);

    /// <summary>Hours, minutes, seconds and hundredths.</summary>
    public static string FormatTime(float time) => time < 0
        ? "--:--:--:--"
        : new DateTime((long)(time * TimeSpan.TicksPerSecond)).ToString("HH:mm:ss:ff", CultureInfo.InvariantCulture);

    public override string ToString() => $"{FormatTime(Start)} - {FormatTime(ActorStart)} - {FormatTime(ActorEnd)}";

    /// <summary>Keeps a time between two others; the first decides where damaged data has them the wrong way round.</summary>
    internal static float Hold(float time, float first, float last) => time < first ? first : time > last ? last : time;
}
