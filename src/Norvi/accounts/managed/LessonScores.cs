using System.Globalization;

namespace Norvi.util.aicc;

/// <summary>The best score of each game of a lesson, from 0 to 1, and what the learning-management system is told of them.</summary>
internal sealed class LessonScores
{
    public const string GameStatusField = "core_lesson.game_status";

    private readonly OrderedDictionary<GameType, float> scores = new(6);
    private readonly int mostPoints;

    /// <param name="gameStatus">What an earlier launch of the session has reported.</param>
    public LessonScores(SessionActivity lesson, string gameStatus)
    {
        mostPoints = lesson.Topic.IsQuiz ? GameScoreUtility.MAX_QUIZ_SCORE : lesson.Activity.GetMaxScore();
        var stored = URLArguments.ParseQuery(gameStatus);
        foreach (var game in Enum.GetValues<GameType>().Where(game => game >= GameType.PhrasePractice))
        {
            if (GameTypeUtility.GetActivityType(game) != lesson.Activity || GameTypeUtility.IsQuiz(game) != lesson.Topic.IsQuiz) continue;
            stored.TryGetValue(NumberOf(game), out var text);
            // A stored score may have a decimal comma.
            Add(game, float.TryParse(text?.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture, out var score) ? score : 0);
        }
    }

    public bool TryGet(GameType game, out float score) => scores.TryGetValue(game, out score);

    public void Add(GameType game, float score)
    {
        var best = scores.GetValueOrDefault(game);
        scores[game] = float.IsFinite(score) ? Math.Clamp(score, best, 1) : best;
    }

    /// <summary>The fields of a report. It holds all scores, so it makes up for any that was lost.</summary>
    public KeyValuePair<string, string>[] Report()
    {
        var points = scores.Sum(game => game.Key.GameScoreToPointScore(game.Value));
        var games = scores.Select(game => KeyValuePair.Create(NumberOf(game.Key), game.Value.ToString("F6", CultureInfo.InvariantCulture)));
        return
        [
            new("core.lesson_location", ""),
            new("core.lesson_status", points == mostPoints ? "passed" : "incomplete"),
            new("core.score", (100.0 * points / mostPoints).ToString("F2", CultureInfo.InvariantCulture)),
            new("core.time", ""),
            new(GameStatusField, new URLArguments(games).ToString()),
        ];
    }

    private static string NumberOf(GameType game) => game.ToString("D");
}
