namespace Norvi.app.user;

/// <summary>Work of which one run is under way at a time. Calls made meanwhile lead to one more run, which they share.</summary>
internal sealed class SharedRun<T>
{
    private Task<T>? running;
    private Task<T>? next;

    public Task<T> Run(Func<Task<T>> work)
    {
        if (next is not null) return next;
        if (running is { IsCompleted: false }) return next = RunAfter(running, work);
        return running = work();
    }

    private async Task<T> RunAfter(Task<T> earlier, Func<Task<T>> work)
    {
        await earlier.WhenEnded();
        (running, next) = (next, null);
        return await work();
    }
}
