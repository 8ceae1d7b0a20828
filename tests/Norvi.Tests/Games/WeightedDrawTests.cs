/*
 * Checks the draw that decides which phrase comes next: how given weights are shifted, how often
 * each phrase comes, and what a filter does. Each test builds its draw with the helper, which uses
 * the position of a weight as the phrase key, so results can be read as indexes.
 */
using Norvi.app.activities.game;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Games;

[Collection(ApplicationTests.Name)]
public sealed class WeightedDrawTests : IDisposable
{
    private readonly TestRun run = new();

    public void Dispose() => run.Dispose();

    [Theory]
    [InlineData(new[] { 0, 0, 0 }, new[] { 1, 1, 1 })]
    [InlineData(new[] { 2, -4 }, new[] { 7, 1 })]
    [InlineData(new[] { 0, 3 }, new[] { 1, 4 })]
    public void Even_the_lightest_phrase_can_come(int[] given, int[] weights) => Assert.Equal(weights, Draw(given).Weights);

    [Fact]
    public void A_phrase_comes_as_often_as_its_weight_says()
    {
        // A fixed seed makes the counts the same at each run.
        Dice.Seed(7);
        var times = new int[3];
        // A new draw each time, since a phrase that was taken does not return. The weights become
        // 1, 2 and 3 of 6, so about 1000, 2000 and 3000 of the 6000 draws are expected.
        for (var draw = 0; draw < 6000; draw++) times[int.Parse(Draw(0, 1, 2).Take(_ => true)!.PhraseKey)]++;
        Assert.InRange(times[0], 900, 1100);
        Assert.InRange(times[1], 1850, 2150);
        Assert.InRange(times[2], 2850, 3150);
    }

    [Fact]
    public void A_draw_takes_only_what_it_may_and_nothing_twice()
    {
        var draw = Draw(5, 0, 5, 0);
        var taken = Enumerable.Range(0, 3).Select(_ => draw.Take(card => card.PhraseKey != "2")?.PhraseKey).ToList();
        Assert.Equal(["0", "1", "3"], taken.Order());
        // Phrase 2 is all that is left and the filter refuses it, so the result is null. Being
        // refused does not remove it, as the next line shows.
        Assert.Null(draw.Take(card => card.PhraseKey != "2"));
        Assert.Equal("2", draw.Take(_ => true)?.PhraseKey);
        Assert.Null(new WeightedDraw([]).Take(_ => true));
    }

    private static WeightedDraw Draw(params int[] weights) => new(weights.Select((weight, index) => ($"{index}", $"text {index}", weight)));
}
