/*
 * Turns a pressed button into a call on a practice, so that one mapping serves both practices. It
 * keeps no state: the button, IsMarking and the key decide the call, and the practice does the
 * work.
 */
using static Norvi.app.events.game.VideoActivityButtonEvent;

namespace Norvi.app.activities.game;

/// <summary>What the buttons of the two practices on video do.</summary>
internal static class VideoPractice
{
    /// <param name="key">The phrase that the event names.</param>
    public static void Press<T, U>(this Practice<T, U> practice, VideoActivityButtonEvent pressed, string? key)
        where T : PracticeLayout
        where U : PracticeUI<T>
    {
        switch (pressed.ID)
        {
            case eButtonID.StartGame:
                practice.Begin(practice.PlayCurrentPhrase);
                break;
            // Outside marking the button chooses the named phrase, and a null key is ignored.
            // During marking the guard fails, and the next case replays the current phrase.
            case eButtonID.PlayPhrase when !practice.IsMarking:
                if (key is not null) practice.Choose(key);
                break;
            case eButtonID.PlayPhrase or eButtonID.RepeatPhrase:
                practice.PlayCurrentPhrase();
                break;
            // Accepted without action, as the default case would throw.
            case eButtonID.RecordPhrase:
                break;
            case eButtonID.PlayRecording:
                practice.ReplayRecording();
                break;
            case eButtonID.ScoreGood or eButtonID.ScoreBad:
                practice.Mark(pressed.ID == eButtonID.ScoreGood);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(pressed), pressed.ID, "No practice has this button.");
        }
    }
}
