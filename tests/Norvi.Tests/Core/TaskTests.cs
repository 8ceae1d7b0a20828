/*
 * Checks the helpers that connect coroutines with tasks, and the cache for fetched values. The
 * class is itself the coroutine context, so pooled routines run on the Routines of the TestRun and
 * advance only when a test lets frames or time pass. Most tests therefore fix a state, move on by
 * a known step and look again. The cache tests hold the fetches open by hand to decide when they
 * end.
 */
using System.Collections;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.tasks;

namespace Norvi.Tests.Core;

[Collection(ApplicationTests.Name)]
public sealed class TaskTests : IDisposable, ICoroutineContext
{
    private readonly TestRun run = new();

    public void Dispose() => run.Dispose();

    public Routine StartCoroutine(IEnumerator routine) => Routines.Run(routine);

    /// <summary>
    /// Waits the given number of frames and then throws the fault, if there is one; with 0 it ends
    /// at its first step.
    /// </summary>
    private static IEnumerator Steps(int count, Exception? fault = null)
    {
        for (var step = 0; step < count; step++) yield return null;
        if (fault is not null) throw fault;
    }

    private static IEnumerator Nest(IEnumerator inner)
    {
        yield return inner;
    }

    [Fact]
    public void The_pool_serves_everybody_and_shrinks_back()
    {
        var pool = new CoroutinePool(this, 7);
        run.NextFrame();
        // One routine more than the pool has workers, so an eighth worker is created and later
        // disposed, each logged once.
        var tasks = Enumerable.Range(0, 8).Select(_ => pool.Run(Steps(0))).ToArray();
        // Even a routine without steps needs the next frame to complete its task.
        Assert.DoesNotContain(tasks, task => task.IsCompleted);
        run.NextFrame();
        Assert.All(tasks, task => Assert.True(task.IsCompletedSuccessfully));
        run.Frames(2);
        Assert.Equal(7, pool.IdleCount);
        Assert.Equal(["Creating new WorkerRoutine", "Disposing WorkerRoutine"], run.Entries.Select(entry => entry.Message));
    }

    [Fact]
    public void A_fault_deep_inside_a_routine_fails_its_task_and_frees_the_worker()
    {
        var pool = new CoroutinePool(this, 1);
        var fault = new InvalidOperationException("inner");
        // The fault has to pass through two enclosing routines to reach the task.
        var failed = pool.Run(Nest(Nest(Steps(2, fault))));
        run.Until(() => failed.IsCompleted);
        Assert.Same(fault, failed.Exception!.InnerException);

        // A failed task that a routine yields fails the routine in the same way.
        var failedTask = pool.Run(Wait(Task.FromException(fault)));
        run.Until(() => failedTask.IsCompleted);
        Assert.Same(fault, failedTask.Exception!.InnerException);

        run.Await(pool.Run(Steps(3)));
        run.NextFrame();
        // Two faults and a success later, the single worker is idle again and none has been added.
        Assert.Equal(1, pool.IdleCount);

        static IEnumerator Wait(Task task)
        {
            yield return task;
        }
    }

    [Fact]
    public void Delays_follow_the_clock_and_faults_nobody_awaits_are_logged_once()
    {
        var delay = TaskUtility.Delay(200);
        run.Pass(0.19);
        Assert.False(delay.IsCompleted);
        // Together 0.21 seconds have passed, just beyond the 200 milliseconds of the delay.
        run.Pass(0.02);
        Assert.True(delay.IsCompleted);

        LoseSomething().RunWithoutAwait();
        // A cancelled task is no fault: the single entry expected below comes from LoseSomething.
        Task.FromCanceled(new CancellationToken(true)).RunWithoutAwait();
        run.Frames(2);
        Assert.Contains("lost", Assert.Single(run.Faults));
        Assert.Contains(nameof(LoseSomething), run.Entries.Single(entry => entry.Kind == LogKind.Exception).StackTrace);

        static async Task LoseSomething()
        {
            await Task.Yield();
            throw new InvalidOperationException("lost");
        }
    }

    [Fact]
    public void A_cancelled_wait_ends_though_the_work_goes_on()
    {
        var work = new TaskCompletionSource<int>();
        using var source = new CancellationTokenSource();
        var waits = work.Task.OrCancellation(source.Token);
        // Without a result to hand over, the wait only tells that the work has ended, so it
        // succeeds although the task has failed.
        var ended = Task.FromException(new InvalidOperationException()).OrCancellation(source.Token);
        run.NextFrame();
        Assert.True(ended.IsCompletedSuccessfully);
        source.Cancel();
        run.NextFrame();
        Assert.True(waits.IsCanceled);
        // A token cancelled beforehand wins even over a finished task.
        Assert.True(Task.FromResult(1).OrCancellation(source.Token).IsCanceled);
    }

    [Fact]
    public async Task A_cache_fetches_once_for_all_who_ask_meanwhile()
    {
        var fetches = new List<TaskCompletionSource<string>>();
        // Each fetch adds a source to the list, so its length counts the fetches and the test
        // settles each one itself.
        var cache = new CompletionCache<string?>(
            () =>
            {
                fetches.Add(new TaskCompletionSource<string>());
                return fetches[^1].Task!;
            },
            held => Task.FromResult(held is not null));
        var both = new[] { cache.GetCompletion(), cache.GetCompletion() };
        // Single shows that both callers share one fetch; both then get its exception.
        fetches.Single().SetException(new IOException());
        await Assert.ThrowsAsync<IOException>(() => both[0]);
        await Assert.ThrowsAsync<IOException>(() => both[1]);

        // A failed fetch is not kept, so asking again starts the second one.
        var again = cache.GetCompletion();
        fetches[1].SetResult("item");
        Assert.Equal("item", await again);
        Assert.Equal("item", await cache.GetCompletion());
        // The last call was answered from the held value, without a third fetch.
        Assert.Equal(2, fetches.Count);
    }

    [Fact]
    public void Whoever_has_shared_a_fetch_can_ask_anew()
    {
        var fetches = new List<TaskCompletionSource<int>>();
        var cache = new CompletionCache<int>(() =>
        {
            fetches.Add(new TaskCompletionSource<int>());
            return fetches[^1].Task;
        });
        _ = cache.GetCompletion();
        var twice = AskTwice();
        fetches[0].SetResult(1);
        // The second question is asked in the continuation of the first fetch. If that fetch still
        // counted as under way, no second one would start and this would run into its limit.
        run.Until(() => fetches.Count == 2, withinSeconds: 1);
        fetches[1].SetResult(2);
        Assert.Equal((1, 2), run.Await(twice));

        // The operands are evaluated from left to right, so the second call is made only after the
        // first has its result.
        async Task<(int, int)> AskTwice() => (await cache.GetCompletion(), await cache.GetCompletion());
    }
}
