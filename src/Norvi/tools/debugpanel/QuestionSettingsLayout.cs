namespace Norvi.app.activities.debug;

/// <summary>The games that have rounds, and how few and how many they can have.</summary>
public sealed class QuestionSettingsLayout : IActivityLayout
{
    public IReadOnlyList<GameDefault> GameDefaults { get; } =
    [
        new(GameType.EasyGame, 1, 10),
        new(GameType.SpeakingGame, 2, 5),
        new(GameType.HardGame, 1, 5),
        new(GameType.MemoryGame, 1, 10),
        new(GameType.RecallGame, 1, 40),
        new(GameType.QuizGame, 1, 10),
        new(GameType.EasyVideoGame, 1, 10),
        new(GameType.HardVideoGame, 1, 10),
        new(GameType.RecallVideoGame, 1, 40),
    ];

    public void Initialise(ActivityPage.ePage page) { }

    /// <param name="GameType">The game.</param>
    /// <param name="MinRounds">What it can still be played with.</param>
    /// <param name="MaxRounds">Also shown while no number is set.</param>
    public sealed record GameDefault(GameType GameType, int MinRounds, int MaxRounds);
}
