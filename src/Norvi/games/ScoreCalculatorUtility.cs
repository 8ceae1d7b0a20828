namespace Norvi.app.activities.game;

/// <summary>Completes the score sheets of card games that are left early, and sizes their rounds.</summary>
public static class ScoreCalculatorUtility
{
    /// <summary>Counts every round that was not played as skipped. To be asked once, at the end of the game.</summary>
    public static IScoreSheet GetScoreSheet(this ICardGame cardGame)
    {
        for (var round = cardGame.Round; round < GameTypeUtility.RoundCount(cardGame.GameActivityType); round++)
            cardGame.AnswerCounter.AddSkippedAnswer();
        return cardGame.AnswerCounter;
    }

    /// <summary>Counts every answer that was not given as skipped. To be asked once, at the end of the game.</summary>
    public static IScoreSheet GetScoreSheet(this ICardGameSubRound cardGame)
    {
        var left = cardGame.GetCardCountOnRound(cardGame.Round) - cardGame.SubRound - 2;
        if (left > 0) cardGame.AnswerCounter.AddSkippedAnswer(left);
        for (var round = cardGame.Round + 1; round < GameTypeUtility.RoundCount(cardGame.GameActivityType); round++)
            AddSkippedAnswersOnRound(cardGame, round);
        return cardGame.AnswerCounter;
    }

    /// <summary>A size that grows with the rounds up to a limit.</summary>
    public static int LinearRange(int offset, int initial, int maxCount) => Math.Min(offset + initial, maxCount);

    /// <summary>A size that grows ever more slowly: 2 twice, 3 three times, 4 four times and so on, up to a limit.</summary>
    public static int ConcatenateNNTimesPlusTwoCapped(int offset, int maxCount) =>
        Math.Min(maxCount, (int)Math.Floor(Math.Sqrt(2 * (offset + 2)) + 0.5));

    /// <summary>A round has an answer less than cards.</summary>
    private static void AddSkippedAnswersOnRound(ICardGame cardGame, int round) =>
        cardGame.AnswerCounter.AddSkippedAnswer(cardGame.GetCardCountOnRound(round) - 1);
}
