using static Norvi.app.activities.game.SpeakingGameActivity;
using static Norvi.app.activities.game.SpeakingGameActivity.eGameState;

namespace Norvi.app.activities.game;

/// <summary>What is shown and what can be used in each state of the speaking game.</summary>
public static class SpeakingGameStates
{
    /// <summary>The first phase, in which the learner records the phrases.</summary>
    public static bool IsRecording(this eGameState state) => state < SelectionEnabled;

    /// <summary>The second, in which they find the pictures of their recordings.</summary>
    public static bool IsSelection(this eGameState state) => state >= SelectionEnabled;

    public static bool EnableAudioButton(this eGameState state) => state is RecordingEnabled or RecordingInProgress or ReRecrodingEnabled;

    public static bool EnableRepeatButton(this eGameState state) => state is RecordingEnabled or ReRecrodingEnabled;

    public static bool EnableRepeatUserButton(this eGameState state) => state is ReRecrodingEnabled or SelectionEnabled;

    public static bool ActivateImageBoxes(this eGameState state) => state is SelectionEnabled or SelectionDisabled;

    public static bool EnableImageBoxes(this eGameState state) => state.EnableNexStageButton() || state == SelectionEnabled;

    /// <summary>The chosen card lies on the large one, and never in the row.</summary>
    public static bool EnableSelectedButton(this eGameState _) => false;

    public static bool EnableNexStageButton(this eGameState state) => state is RecordingEnabled or ReRecrodingEnabled or RecordingDefault;

    public static bool AnswerCardActive(this eGameState state) => state.EnableAudioButton() || state == RecordingDisabled;

    public static bool AnswerCardEnabled(this eGameState state) => state.EnableRepeatButton();
}
