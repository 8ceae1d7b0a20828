/*
 * Checks how ThrottleTask hands out scopes, one at a time and by priority, and when it makes the
 * next one wait for another frame. Disposing a scope lets the next one begin, and the clock of the
 * TestRun stands for the time that work takes.
 */
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.tasks;

namespace Norvi.Tests.Core;

[Collection(ApplicationTests.Name)]
public sealed class ThrottleTaskTests : IDisposable
{
    private readonly TestRun run = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void The_more_urgent_step_comes_first()
    {
        var served = new List<ThrottleTaskPriority>();
        var open = ThrottleTask.BeginScope(ThrottleTaskPriority.Medium);
        Assert.True(open.IsCompleted);
        // Each step runs as far as its await and queues behind the open scope, in an order other
        // than the expected one.
        foreach (var priority in new[] { ThrottleTaskPriority.Low, ThrottleTaskPriority.High, ThrottleTaskPriority.Medium }) _ = Step(priority);
        Assert.Empty(served);
        run.Await(open).Dispose();

        Assert.Equal([ThrottleTaskPriority.High, ThrottleTaskPriority.Medium, ThrottleTaskPriority.Low], served);

        async Task Step(ThrottleTaskPriority priority)
        {
            using var scope = await ThrottleTask.BeginScope(priority);
            served.Add(priority);
        }
    }

    /// <summary>
    /// After 0.0645 a High scope still begins in the same frame, after 0.0655 it does not; for Low
    /// even 0.0095 is too much.
    /// </summary>
    [Theory]
    [InlineData(ThrottleTaskPriority.High, 0.0645, true)]
    [InlineData(ThrottleTaskPriority.High, 0.0655, false)]
    [InlineData(ThrottleTaskPriority.Low, 0.0095, false)]
    public void A_frame_is_given_back_when_its_time_is_used_up(ThrottleTaskPriority priority, double used, bool sameFrame)
    {
        using (run.Await(ThrottleTask.BeginScope(ThrottleTaskPriority.High))) Clock.Advance(used);

        var next = ThrottleTask.BeginScope(priority);
        Assert.Equal(sameFrame, next.IsCompleted);
        run.Await(next).Dispose();
        // Once a new frame has begun, the used time no longer counts and even Low begins at once.
        Assert.True(ThrottleTask.BeginScope(sameFrame ? priority : ThrottleTaskPriority.Low).IsCompleted);
    }
}
