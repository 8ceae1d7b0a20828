using Norvi.util.diagnostics;

/// <summary>Facts about each game.</summary>
public static class GameTypeUtility
{
    private static readonly Dictionary<GameType, int> Rounds = new()
    {
        [GameType.EasyGame] = 10,
        [GameType.SpeakingGame] = 5,
        [GameType.HardGame] = 5,
        [GameType.MemoryGame] = 10,
        [GameType.EasyVideoGame] = 10,
        [GameType.HardVideoGame] = 10,
        [GameType.QuizGame] = 10,
    };

    public static eActivityType GetActivityType(GameType gameType) => IsVideoGame(gameType) ? eActivityType.vpa : eActivityType.va;

    public static bool IsQuiz(GameType gameType) => gameType == GameType.QuizGame;

    public static bool IsVideoGame(GameType gameType) => gameType is >= GameType.PhrasePracticeVideo and <= GameType.RecallVideoGame;

    public static bool IsPractice(GameType gameType) =>
        gameType is GameType.PhrasePractice or GameType.PhrasePracticeVideo or GameType.DialoguePracticeVideo;

    public static bool RequiresMicrophone(GameType gameType) =>
        gameType is not (GameType.EasyGame or GameType.HardGame or GameType.MemoryGame or GameType.QuizGame);

    /// <summary>Rounds of a game, or 0 where their number is not fixed. The debug panel can set another number.</summary>
    public static int RoundCount(GameType gameType)
    {
        var wanted = DebugSettingsManager.EnableDebugPanel ? DebugSettingsManager.Instance!.GetGameRoundCount(gameType) : 0;
        return wanted > 0 ? wanted : Rounds.GetValueOrDefault(gameType);
    }
}
