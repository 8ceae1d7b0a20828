/*
 * Lends out workers, each with a Host routine that was started once on the context. Run pops an
 * idle worker, or makes one, and loads the routine into it; Host finds it on its next pass, steps
 * it to the end and hands the worker back through TakeBack.
 */
using System.Collections;

namespace Norvi.util.tasks;

/// <summary>
/// Runs routines on a few long-lived host routines. It never queues: when all workers are busy it makes another, and after the
/// burst it shrinks back to <c>maxStackSize</c> idle ones.
/// </summary>
public sealed class CoroutinePool : ITaskScheduler
{
    private readonly ICoroutineContext context;
    private readonly object? idleYield;
    private readonly int maxStackSize;
    private readonly Stack<WorkerRoutine> workerRoutines = new();

    public CoroutinePool(ICoroutineContext context, int maxStackSize) : this(context, EndOfFrame.Instance, maxStackSize) { }

    public CoroutinePool(ICoroutineContext context, object? idleYield, int maxStackSize)
    {
        this.context = context;
        this.idleYield = idleYield;
        this.maxStackSize = maxStackSize;
        for (var index = 0; index < maxStackSize; index++) workerRoutines.Push(new WorkerRoutine(this));
    }

    /// <summary>Workers that wait for a routine.</summary>
    public int IdleCount => workerRoutines.Count;

    public Task Run(IEnumerator routine)
    {
        if (!workerRoutines.TryPop(out var worker))
        {
            PlatformDebug.VerboseWarning("Creating new WorkerRoutine");
            worker = new WorkerRoutine(this);
        }
        return worker.Load(routine);
    }

    /// <summary>
    /// With maxStackSize 2 and three workers busy, the first two to finish are pushed back and the
    /// third finds the stack full and is disposed.
    /// </summary>
    private void TakeBack(WorkerRoutine worker)
    {
        if (workerRoutines.Count < maxStackSize)
        {
            workerRoutines.Push(worker);
            return;
        }
        PlatformDebug.VerboseWarning("Disposing WorkerRoutine");
        worker.Dispose();
    }

    private sealed class WorkerRoutine : IDisposable
    {
        private readonly CoroutinePool pool;
        private IEnumerator? routine;
        private bool continueWork = true;

        public WorkerRoutine(CoroutinePool pool)
        {
            this.pool = pool;
            pool.context.StartCoroutine(Host());
        }

        /// <summary>
        /// The wrapper reports the end or the fault to the promise instead of throwing into Host,
        /// so a failing routine does not take its worker down.
        /// </summary>
        public Task Load(IEnumerator newRoutine)
        {
            var promise = new TaskCompletionSource<int>();
            routine = TaskUtility.RunCoroutine(newRoutine, promise);
            return promise.Task;
        }

        /// <summary>
        /// Only clears the flag; Host ends when it next checks its loop condition.
        /// </summary>
        public void Dispose() => continueWork = false;

        private IEnumerator Host()
        {
            while (continueWork)
            {
                if (routine is null)
                {
                    yield return pool.idleYield;
                    continue;
                }
                yield return routine;
                // Cleared before the worker goes back on the stack, so that a worker popped by Run
                // is empty and a newly loaded routine is not wiped.
                routine = null;
                pool.TakeBack(this);
            }
        }
    }
}
