namespace Norvi.app.system;

/// <summary>
/// What the whole application needs of the object that hosts it: somewhere to run routines, and the background queue. Whichever
/// root starts, the application's or a tool's, fills it.
/// </summary>
public static class RootServices
{
    private static readonly PerRun<Services> State = new();

    public static IBackgroundQueue BackgroundActions
    {
        get => State.Value.BackgroundActions ??= BackgroundActionQueueFactory.Create();
        set => State.Value.BackgroundActions = value;
    }

    public static ICoroutineScheduler Scheduler
    {
        get => State.Value.Scheduler ?? throw new InvalidOperationException("No root object has started yet.");
        set => State.Value.Scheduler = value;
    }

    private sealed class Services : IDisposable
    {
        public IBackgroundQueue? BackgroundActions;
        public ICoroutineScheduler? Scheduler;

        public void Dispose() => BackgroundActions?.Destroy();
    }
}
