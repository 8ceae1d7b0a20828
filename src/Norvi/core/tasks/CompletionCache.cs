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
        var production = activeTask = Produce();
        try
        {
            return await production;
        }
        finally
        {
            // Whoever shared the production goes on after this, and may ask anew.
            activeTask = null;
        }
    }

    private async Task<T> Produce()
    {
        if (!await validateCache(cachedItem)) cachedItem = await retrieveItem();
        return cachedItem!;
    }
}
