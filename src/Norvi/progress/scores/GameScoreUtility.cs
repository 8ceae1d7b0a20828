namespace Norvi.app.user;

/// <summary>Turns scores into points: what each game of a topic can earn.</summary>
public static class GameScoreUtility
{
    public const int MAX_QUIZ_SCORE = 100;

    /// <summary>The points of a perfect game, by activity type and game. The quiz stands apart.</summary>
    public static IReadOnlyDictionary<eActivityType, IReadOnlyDictionary<GameType, int>> Rewards { get; } =
        new[] { eActivityType.va, eActivityType.vpa }.ToDictionary(activityType => activityType, RewardsOf);

    /// <param name="score">A fraction from 0 to 1.</param>
    public static int GameScoreToPointScore(this GameType game, float score)
    {
        // 33 right answers of 55 are 60 points, though their fraction lies just above that in single precision.
        if (game == GameType.QuizGame) return (int)Math.Ceiling(Math.Round((double)score * MAX_QUIZ_SCORE, 4));
        return (int)(GameTypeUtility.MostPoints(game) * score);
    }

    /// <summary>The points of a topic whose games were all played perfectly.</summary>
    public static int GetMaxScore(this eActivityType activityType) =>
        Rewards.TryGetValue(activityType, out var games) ? games.Values.Sum() : 0;

    private static IReadOnlyDictionary<GameType, int> RewardsOf(eActivityType activityType) =>
        GameTypeUtility.GamesOf(activityType, isQuiz: false).Where(game => !GameTypeUtility.IsPractice(game))
            .ToDictionary(game => game, GameTypeUtility.MostPoints);
}
