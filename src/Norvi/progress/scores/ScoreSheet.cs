namespace Norvi.app.activities.game;

/// <summary>The result of a game.</summary>
public interface IScoreSheet
{
    int CorrectAnswers { get; }
    int IncorrectAnswers { get; }
    int SkippedAnswers { get; }

    /// <summary>A fraction from 0 to 1.</summary>
    float Score { get; }
}

/// <summary>A result that does not change any more, from games that count no answers.</summary>
public sealed class ScoreSheet : IScoreSheet
{
    private ScoreSheet(int correctAnswers, int incorrectAnswers, int missedAnswers, float score) =>
        (CorrectAnswers, IncorrectAnswers, SkippedAnswers, Score) = (correctAnswers, incorrectAnswers, missedAnswers, score);

    public static IScoreSheet Empty { get; } = GetSheet(0);

    public int CorrectAnswers { get; }
    public int IncorrectAnswers { get; }
    public int SkippedAnswers { get; }
    public float Score { get; }

    public static IScoreSheet GetSheet(float score) => new ScoreSheet(0, 0, 0, score);
}
