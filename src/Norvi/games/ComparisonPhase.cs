namespace Norvi.app.activities.game;

/// <summary>How far a <see cref="Comparison"/> is.</summary>
public enum ComparisonPhase
{
    /// <summary>It has not begun, or the game has gone on.</summary>
    None,

    /// <summary>The recording and then the model are heard for the first time. Nothing can be used.</summary>
    Listening,

    /// <summary>The learner marks the attempt, or asks for a side again.</summary>
    Marking,

    /// <summary>A side is heard again.</summary>
    Replaying,
}
