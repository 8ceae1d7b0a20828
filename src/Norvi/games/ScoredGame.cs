namespace Norvi.app.activities.game;

/// <summary>The base of the states of card games that show how many answers were right and wrong.</summary>
public abstract class ScoredGame(IGameContext gameContext, IForcedLayout? forcedLayout) : GameLayout(gameContext, forcedLayout)
{
    public int CorrectAnswerCount { get; private set; }
    public int IncorrectAnswerCount { get; private set; }

    /// <summary>Each game decides which rounds it counts here.</summary>
    public int RoundCount { get; private set; }

    public void SetAnswerCounts(AnswerCounter answerCounter) =>
        (CorrectAnswerCount, IncorrectAnswerCount) = (answerCounter.CorrectAnswers, answerCounter.IncorrectAnswers);

    public void SetRoundCount(int roundCount) => RoundCount = roundCount;

    public void NextRound() => RoundCount++;
}
