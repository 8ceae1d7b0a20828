namespace Norvi.util.tasks;

/// <summary>Runs the application's own work off the main thread: one entry at a time, in the order in which they were added.</summary>
public interface IBackgroundQueue
{
    Task Add(Action action);

    Task<T> Add<T>(Func<T> function);

    /// <summary>Nothing added and not yet finished.</summary>
    bool IsIdle { get; }

    /// <summary>Stops the queue. Entries not yet begun are cancelled.</summary>
    void Destroy();
}
