/*
 * Checks a BackgroundActionQueue from outside, through the tasks that Add returns and through
 * variables the queued actions share with the test.
 */
using Norvi.util.tasks;

namespace Norvi.Tests.Core;

public sealed class BackgroundQueueTests
{
    [Fact]
    public async Task Entries_run_one_by_one_in_order_and_a_fault_stays_with_its_own()
    {
        var queue = new BackgroundActionQueue("test");
        var order = new List<int>();
        var running = 0;
        var tasks = Enumerable.Range(0, 50).Select(number => queue.Add(() =>
        {
            // An overlap makes this throw before the number is added, so it shows in the list
            // compared below although only two of the tasks are awaited.
            Assert.Equal(1, Interlocked.Increment(ref running));
            order.Add(number);
            Interlocked.Decrement(ref running);
            // Thrown after the decrement, so that entry 8 still finds the counter at 0.
            if (number == 7) throw new InvalidDataException();
            return number;
        })).ToArray();
        await Assert.ThrowsAsync<InvalidDataException>(() => tasks[7]);
        Assert.Equal(49, await tasks[49]);
        Assert.Equal(Enumerable.Range(0, 50), order);
        Assert.True(queue.IsIdle);
        queue.Destroy();
    }

    [Fact]
    public async Task Destroying_cancels_what_has_not_begun_and_lets_the_rest_finish()
    {
        var queue = new BackgroundActionQueue("test");
        using var begun = new ManualResetEventSlim();
        using var mayEnd = new ManualResetEventSlim();
        var running = queue.Add(() =>
        {
            begun.Set();
            mayEnd.Wait(TimeSpan.FromSeconds(10));
        });
        // Without this wait Destroy could come before the first entry has begun and cancel it too.
        begun.Wait(TimeSpan.FromSeconds(10));
        var waiting = queue.Add(() => { });
        queue.Destroy();
        // Adding to a destroyed queue does not throw; the returned task is cancelled instead.
        var late = queue.Add(() => { });
        mayEnd.Set();
        await running;
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => waiting);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => late);
        Assert.True(queue.IsIdle);
    }
}
