using System.Collections;

namespace Norvi.util.tasks;

/// <summary>Something whose object steps routines.</summary>
public interface ICoroutineContext
{
    Routine StartCoroutine(IEnumerator routine);
}

public interface ITaskScheduler
{
    /// <summary>Runs a routine from the end of this frame on; the task tells when it has ended, or with what fault.</summary>
    Task Run(IEnumerator routine);
}

public interface ICoroutineScheduler : ICoroutineContext, ITaskScheduler;

public static class CoroutineSchedulerUtility
{
    /// <summary>A task that completes in the frame in which the operation is seen to be done.</summary>
    public static Task AwaitRequest(this ITaskScheduler scheduler, IWaitable operation)
    {
        return scheduler.Run(Wait());

        IEnumerator Wait()
        {
            while (!operation.IsDone) yield return null;
        }
    }
}
