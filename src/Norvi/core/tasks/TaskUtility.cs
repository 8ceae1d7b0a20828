using System.Collections;
using System.Runtime.CompilerServices;

namespace Norvi.util.tasks;

/// <summary>The glue between tasks, routines and operations with a done flag. For the main thread only.</summary>
public static class TaskUtility
{
    /// <summary>
    /// A routine that steps another one, with the runner's timing, and reports its end: 0, or the fault, also that of a routine
    /// nested in it.
    /// </summary>
    public static IEnumerator RunCoroutine(IEnumerator routine, TaskCompletionSource<int> completionSource)
    {
        var nested = new Stack<IEnumerator>();
        nested.Push(routine);
        try
        {
            while (nested.TryPeek(out var current))
            {
                object? instruction;
                try
                {
                    if (!current.MoveNext())
                    {
                        nested.Pop();
                        (current as IDisposable)?.Dispose();
                        continue;
                    }
                    instruction = current.Current;
                }
                catch (Exception fault)
                {
                    completionSource.TrySetException(fault);
                    yield break;
                }
                if (instruction is IEnumerator inner)
                {
                    nested.Push(inner);
                    continue;
                }
                var outcome = instruction is Task or Routine ? new Outcome(instruction) : null;
                yield return outcome ?? instruction;
                if (outcome?.Fault is not { } failure) continue;
                completionSource.TrySetException(failure);
                yield break;
            }
            completionSource.TrySetResult(0);
        }
        finally
        {
            // Reached with the source open only when the routine was stopped from outside.
            while (nested.TryPop(out var left)) (left as IDisposable)?.Dispose();
            completionSource.TrySetCanceled();
        }
    }

    public static Task StartCoroutine(this ICoroutineContext context, IEnumerator routine)
    {
        var completionSource = new TaskCompletionSource<int>();
        context.StartCoroutine(RunCoroutine(routine, completionSource));
        return completionSource.Task;
    }

    /// <summary>A routine that waits for a task, looking once a frame. Its fault is logged, and with THROW fails the routine too.</summary>
    public static IEnumerator RunTask(Task task, ExceptionHandling exceptionHandling)
    {
        while (!HasFinishedExecution(task)) yield return null;
        if (task.IsFaulted && exceptionHandling == ExceptionHandling.THROW) throw task.Exception!;
    }

    public static Task ToTask(this IWaitable operation) => WaitUntil(() => operation.IsDone);

    /// <summary>Completes when the predicate is true. It is asked now and then once a frame, without a time limit.</summary>
    public static async Task WaitUntil(Func<bool> predicate)
    {
        while (!predicate()) await Task.Yield();
    }

    public static Task Delay(int milliseconds) =>
        milliseconds == 0 ? Task.CompletedTask : Task.Delay(TimeSpan.FromMilliseconds(milliseconds), Clock.Provider);

    /// <summary>The way to start work that nobody awaits: a fault is logged, success and cancellation are silent.</summary>
    public static void RunWithoutAwait(this Task task) =>
        task.ContinueWith(
            static ended => Log.Exception(ended.Exception!),
            CancellationToken.None,
            TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously,
            TaskScheduler.FromCurrentSynchronizationContext());

    /// <summary>For whoever only waits for the end of work that others answer for: <c>await task.WhenEnded()</c> never throws.</summary>
    public static ConfiguredTaskAwaitable WhenEnded(this Task? task) =>
        task.SuccessWhenNull().ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);

    public static Task SuccessWhenNull(this Task? task) => task ?? Task.CompletedTask;

    /// <summary>Whether the task has ended in any way. A fault is logged each time this is asked.</summary>
    public static bool HasFinishedExecution(this Task task)
    {
        if (task.IsFaulted) Log.Exception(task.Exception!);
        return task.IsCompleted;
    }

    public static bool HasFinishedExecutionOrNull(this Task? task) => task is null || task.HasFinishedExecution();

    /// <summary>The work's outcome, unless the token fires first: then the result is cancelled, and the work goes on unheeded.</summary>
    public static async Task<T> OrCancellation<T>(this Task<T> work, CancellationToken token)
    {
        var cancelSignal = new TaskCompletionSource<T>();
        using var registration = token.Register(() => cancelSignal.TrySetCanceled(token));
        return await await Task.WhenAny(cancelSignal.Task, work);
    }

    /// <summary>Waits for the task to end in any way, unless the token fires first.</summary>
    public static Task OrCancellation(this Task task, CancellationToken token)
    {
        var ended = task.ContinueWith(
            static _ => true,
            CancellationToken.None,
            TaskContinuationOptions.ExecuteSynchronously,
            TaskScheduler.FromCurrentSynchronizationContext());
        return ended.OrCancellation(token);
    }

    /// <summary>Waits like the task or routine it stands for, and keeps the fault for whoever asks instead of throwing it at the runner.</summary>
    private sealed class Outcome(object instruction) : IWaitable
    {
        public bool IsDone => instruction is Task task ? task.IsCompleted : ((Routine)instruction).IsDone;

        public Exception? Fault => instruction switch
        {
            Task { IsCanceled: true } task => new TaskCanceledException(task),
            Task task => task.Exception?.InnerException,
            Routine routine => routine.Fault,
            _ => null,
        };
    }
}
