namespace Norvi.util.tasks;

/// <summary>
/// Holds one item that takes time to get. Whoever asks while it is being fetched shares that fetch; whoever asks later gets the
/// item held, if the validator still finds it good.
/// </summary>
public sealed class CompletionCache<T>(CompletionCache<T>.RetrieveItem retrieveItem, CompletionCache<T>.ValidateCache validateCache)
{
    public delegate Task<T> RetrieveItem();

    public delegate Task<bool> ValidateCache(T? cachedItem);

    private T? cachedItem;
    private Task<T>? activeTask;

    /// <summary>An item that is never reused, only shared.</summary>
    public CompletionCache(RetrieveItem retrieveItem) : this(retrieveItem, static _ => Task.FromResult(false)) { }

    public Task<T> GetCompletion() => activeTask ?? Request();

    private async Task<T> Request()
    {
        // Stored before anything is awaited, so that nobody starts a second fetch.
        var started = new TaskCompletionSource<T>();
        activeTask = started.Task;
        try
        {
            if (!await validateCache(cachedItem)) cachedItem = await retrieveItem();
            started.SetResult(cachedItem!);
            return cachedItem!;
        }
        catch (Exception fault)
        {
            started.SetException(fault);
            // Nobody may have shared the fetch: its fault is told to the caller in any case.
            _ = started.Task.Exception;
            throw;
        }
        finally
        {
            activeTask = null;
        }
    }
}
