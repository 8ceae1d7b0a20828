/*
 * Holds the times of one question and answer within a video and turns offsets into positions
 * there. The constructor shifts only the two outer bounds, by PhraseStartEndOffset, and the
 * durations and positions are worked out from these shifted values.
 */
using static Norvi.app.database.VideoPhraseData;

namespace Norvi.app.database;

/// <summary>Where a question and its answer by two actors stand in their topic's video, in seconds.</summary>
public sealed class VideoDialogueData(
    float start, float actor1Start, float actor1End, float actor2Start, float actor2End, string qKey, string rKey)
{
    public string QuestionKey { get; } = qKey;
    public string ResponseKey { get; } = rKey;

    public float Start { get; } = start + PhraseStartEndOffset;
    public float Actor1Start { get; } = actor1Start;
    public float Actor1End { get; } = actor1End;
    public float Actor2Start { get; } = actor2Start;
    public float Actor2End { get; } = actor2End - PhraseStartEndOffset;

    public float ActorsDuration => Actor2End - Actor1Start;

    /// <summary>
    /// Twice PhraseStartEndOffset less than the span passed in, because both bounds were shifted.
    /// </summary>
    public float TotalDuration => Actor2End - Start;

    public float OffsetFromStart(float offset) => Hold(Start + offset, Start, Actor2End);

    /// <summary>
    /// Counts from the first actor's start: with Actor1Start 12, an offset of 3 asks Hold for 15,
    /// with Actor1Start and Actor2End as its bounds.
    /// </summary>
    public float OffsetFromActorStart(float offset) => Hold(Actor1Start + offset, Actor1Start, Actor2End);

    public override string ToString() =>
        $"{FormatTime(Start)} [{FormatTime(Actor1Start)} - {FormatTime(Actor1End)}] [{FormatTime(Actor2Start)} - {FormatTime(Actor2End)}]";
}
