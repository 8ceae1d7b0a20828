/*
 * Keeps three running counts and derives the total and the score from them, so these can't fall
 * out of step. The score is the correct share of the answers given so far, skipped ones included.
 */
namespace Norvi.app.activities.game;

/// <summary>Counts the answers of a game that is being played.</summary>
public sealed class AnswerCounter : IScoreSheet
{
    public AnswerCounter() { }

    public AnswerCounter(int correctAnswers, int incorrectAnswers, int skippedAnswers = 0)
    {
        CorrectAnswers = NotNegative(correctAnswers, "Correct");
        IncorrectAnswers = NotNegative(incorrectAnswers, "Incorrect");
        SkippedAnswers = NotNegative(skippedAnswers, "Skipped");
    }

    public int CorrectAnswers { get; private set; }
    public int IncorrectAnswers { get; private set; }
    public int SkippedAnswers { get; private set; }
    public int TotalAnswers => CorrectAnswers + IncorrectAnswers + SkippedAnswers;

    float IScoreSheet.Score => GetCorrectAnswerPercentage();

    public void AddCorrectAnswer() => CorrectAnswers++;

    public void AddIncorrectAnswer() => IncorrectAnswers++;

    public void AddSkippedAnswer() => SkippedAnswers++;

    /// <summary>
    /// Zero or less throws before anything is assigned, so the count stays as it was.
    /// </summary>
    public void AddSkippedAnswer(int count) =>
        SkippedAnswers += count > 0 ? count : throw new ArgumentException("Skipped answers requires an integer greater than zero.");

    public void Reset() => CorrectAnswers = IncorrectAnswers = SkippedAnswers = 0;

    /// <summary>The share of the correct answers when a game asks so many questions; a fraction, despite the name.</summary>
    public float GetCorrectAnswerPercentageFromTotal(int totalQuestions)
    {
        // With 3 correct, 1 incorrect and 1 skipped, 10 questions give 0.3, while 4 questions
        // throw.
        if (TotalAnswers > totalQuestions) throw new ArgumentException("Current answered questions exceeds total");
        // Zero questions get here only without answers. The cast keeps the fraction that integer
        // division would drop.
        return totalQuestions == 0 ? 0 : (float)CorrectAnswers / totalQuestions;
    }

    public float GetCorrectAnswerPercentage() => GetCorrectAnswerPercentageFromTotal(TotalAnswers);

    /// <summary>
    /// Zero is accepted; only a count below it throws.
    /// </summary>
    private static int NotNegative(int count, string kind) =>
        count >= 0 ? count : throw new ArgumentException($"{kind} answers must be initialized with a positive integer");
}
