using System.Collections;

namespace Norvi.util.tasks;

/// <summary>How much of a frame a piece of work may take: 8, 16 or 64 ms.</summary>
public enum ThrottleTaskPriority
{
    None = 0,
    Low = 1,
    Medium = 2,
    High = 3,
}

/// <summary>
/// Spreads long work of the main thread over frames. The work is cut into short steps, and each step runs inside a scope. One
/// scope is open at a time; the frame is given back when the scopes since the last time took longer than the priority allows.
/// </summary>
public static class ThrottleTask
{
    private static readonly PerRun<Budget> State = new();

    /// <summary>Waits until there is time for a step. Whoever gets the scope disposes it before asking for another.</summary>
    public static Task<ThrottleScope> BeginScope(ThrottleTaskPriority priority) => State.Value.Request(priority);

    /// <summary>Runs each step of a routine in a scope of its own. What the steps yield is not heeded.</summary>
    public static async Task Run(IEnumerator routine, ThrottleTaskPriority priority)
    {
        while (true)
        {
            using var scope = await BeginScope(priority);
            if (!routine.MoveNext()) return;
        }
    }

    /// <summary>The time for one step.</summary>
    public readonly struct ThrottleScope : IDisposable
    {
        private readonly TaskCompletionSource<double> ended;
        private readonly double begun;

        internal ThrottleScope(TaskCompletionSource<double> ended)
        {
            this.ended = ended;
            begun = Clock.Now;
        }

        public void Dispose() => ended.TrySetResult(Clock.Now - begun);
    }

    private sealed class Budget
    {
        private readonly List<(ThrottleTaskPriority Priority, TaskCompletionSource<ThrottleScope> Promise)> requests = [];
        private Task loop = Task.CompletedTask;
        private double secondsUsed;

        public Task<ThrottleScope> Request(ThrottleTaskPriority priority)
        {
            var promise = new TaskCompletionSource<ThrottleScope>();
            requests.Add((priority, promise));
            if (loop.IsCompleted) loop = Grant();
            return promise.Task;
        }

        private async Task Grant()
        {
            while (requests.Count > 0)
            {
                var next = requests.MaxBy(request => request.Priority);
                requests.Remove(next);
                if (Math.Floor(secondsUsed * 1000) > Milliseconds(next.Priority))
                {
                    await Frame.Next;
                    secondsUsed = 0;
                }

                // Whoever waits goes on inside SetResult, and this loop inside the scope's Dispose.
                var ended = new TaskCompletionSource<double>();
                next.Promise.SetResult(new ThrottleScope(ended));
                secondsUsed += await ended.Task;
            }
        }

        private static int Milliseconds(ThrottleTaskPriority priority)
        {
            switch (priority)
            {
                case ThrottleTaskPriority.Low: return 8;
                case ThrottleTaskPriority.Medium: return 16;
                case ThrottleTaskPriority.High: return 64;
                default:
                    Log.Error($"No timings for {priority}");
                    return 0;
            }
        }
    }
}
