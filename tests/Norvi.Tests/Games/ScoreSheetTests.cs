/*
 * Checks how answers become a score, first on a bare AnswerCounter and then on the sheet of a game
 * that stops at a given round. The second test uses a minimal game record with an empty counter,
 * so the skipped answers follow from its round and sub round alone.
 */
using Norvi.app.activities.game;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Games;

[Collection(ApplicationTests.Name)]
public sealed class ScoreSheetTests
{
    [Fact]
    public void The_score_is_the_share_of_correct_answers()
    {
        // Three correct answers out of five give 0.6, and out of a stated total of ten 0.3. A
        // total of four is refused because five answers were already given.
        var counter = new AnswerCounter(3, 1, 1);
        Assert.Equal((5, 0.6f), (counter.TotalAnswers, counter.GetCorrectAnswerPercentage()));
        Assert.Equal(0.3f, counter.GetCorrectAnswerPercentageFromTotal(10));
        Assert.Throws<ArgumentException>(() => counter.GetCorrectAnswerPercentageFromTotal(4));
        Assert.Throws<ArgumentException>(() => counter.AddSkippedAnswer(0));
        counter.Reset();
        // With no answers the share would be 0/0; the score must be 0 instead.
        Assert.Equal(0, ((IScoreSheet)counter).Score);
    }

    /// <summary>Each unplayed answer is a skipped one; a game that was played to its end has none.</summary>
    [Theory]
    [InlineData(GameType.EasyGame, 3, 0, 7)]
    [InlineData(GameType.EasyGame, 10, 0, 0)]
    [InlineData(GameType.HardGame, 1, 2, 23)]
    [InlineData(GameType.HardGame, 4, 7, 0)]
    public void A_game_that_is_left_early_has_skipped_the_rest(GameType gameType, int round, int subRound, int skipped)
    {
        using var run = new TestRun();
        var game = new Game(gameType, round, subRound);
        // The static type picks the overload. Without the cast the easy game would be counted with
        // sub rounds, which it does not have; its ten rounds leave 7 after round 3.
        var sheet = gameType == GameType.EasyGame ? ((ICardGame)game).GetScoreSheet() : game.GetScoreSheet();
        Assert.Equal(skipped, sheet.SkippedAnswers);
    }

    private sealed record Game(GameType GameActivityType, int Round, int SubRound) : ICardGameSubRound
    {
        public AnswerCounter AnswerCounter { get; } = new();

        public int GetCardCountOnRound(int round) => ScoreCalculatorUtility.LinearRange(round, 5, 9);
    }
}
