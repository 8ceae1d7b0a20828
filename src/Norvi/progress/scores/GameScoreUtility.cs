namespace Norvi.app.user;

/// <summary>Turns scores into points: what each game of a topic can earn.</summary>
public static class GameScoreUtility
{
    public const int MAX_QUIZ_SCORE = 100;

    private static readonly Dictionary<GameType, int> vaScoreMax = new()
    {
        [GameType.EasyGame] = 30,
        [GameType.HardGame] = 50,
        [GameType.SpeakingGame] = 60,
        [GameType.MemoryGame] = 100,
        [GameType.RecallGame] = 90,
    };

    private static readonly Dictionary<GameType, int> vpaScoreMax = new()
    {
        [GameType.EasyVideoGame] = 30,
        [GameType.HardVideoGame] = 50,
        [GameType.RecallVideoGame] = 90,
    };

    /// <summary>The points of a perfect game, by activity type and game. The quiz stands apart.</summary>
    public static IReadOnlyDictionary<eActivityType, IReadOnlyDictionary<GameType, int>> Rewards { get; } =
        new Dictionary<eActivityType, IReadOnlyDictionary<GameType, int>>
        {
            [eActivityType.va] = vaScoreMax,
            [eActivityType.vpa] = vpaScoreMax,
        };

    /// <param name="score">A fraction from 0 to 1.</param>
    public static int GameScoreToPointScore(this GameType game, float score)
    {
        if (game == GameType.QuizGame) return (int)MathF.Ceiling(score * MAX_QUIZ_SCORE);
        var maximum = Rewards.Values.Select(games => games.GetValueOrDefault(game)).FirstOrDefault(points => points > 0);
        return (int)(maximum * score);
    }

    /// <summary>The points of a topic whose games were all played perfectly.</summary>
    public static int GetMaxScore(this eActivityType activityType) =>
        Rewards.TryGetValue(activityType, out var games) ? games.Values.Sum() : 0;
}
