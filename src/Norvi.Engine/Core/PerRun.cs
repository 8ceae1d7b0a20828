namespace Norvi.Engine;

/// <summary>
/// State of a static service for one run of the application: made on first use, dropped when the run ends.
/// Static classes keep exactly one field, of this type, so that the application can start many times in one process.
/// </summary>
public sealed class PerRun<T>(Func<T> create) : IPerRun where T : class
{
    private readonly Lock gate = new();
    private T? value;

    public PerRun() : this(Activator.CreateInstance<T>) { }

    /// <summary>The state of the present run.</summary>
    public T Value => Volatile.Read(ref value) ?? Make();

    /// <summary>Whether this run has used the state yet. Asking does not make it.</summary>
    public bool Exists => Volatile.Read(ref value) is not null;

    private T Make()
    {
        lock (gate)
        {
            if (value is not null) return value;
            var made = create();
            Volatile.Write(ref value, made);
            RunState.Register(this);
            return made;
        }
    }

    void IPerRun.Drop()
    {
        T? dropped;
        lock (gate)
        {
            dropped = value;
            Volatile.Write(ref value, null);
        }
        (dropped as IDisposable)?.Dispose();
    }
}

internal interface IPerRun
{
    void Drop();
}

/// <summary>Knows every <see cref="PerRun{T}"/> that the present run has used, and drops them when it ends.</summary>
public static class RunState
{
    private static readonly Lock Gate = new();
    private static readonly List<IPerRun> Used = [];

    internal static void Register(IPerRun state)
    {
        lock (Gate) Used.Add(state);
    }

    /// <summary>Drops all state, newest first. What a dropped state makes anew while it is disposed is dropped too.</summary>
    public static void End()
    {
        while (true)
        {
            IPerRun newest;
            lock (Gate)
            {
                if (Used.Count == 0) return;
                newest = Used[^1];
                Used.RemoveAt(Used.Count - 1);
            }
            try
            {
                newest.Drop();
            }
            catch (Exception fault)
            {
                StandardError.WriteLine($"A service failed while it was dropped: {fault}");
            }
        }
    }
}
