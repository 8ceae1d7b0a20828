namespace Norvi.util.timer;

/// <summary>Runs the pending timers on every fixed step of the engine.</summary>
public sealed class FunctionTimerManager
{
    private static readonly PerRun<Holder> State = new();

    private readonly List<FunctionTimer> mFunctionTimers = [];
    private bool mCleared;

    /// <summary>The first manager of a run stays the one that everybody uses.</summary>
    public FunctionTimerManager() => State.Value.Instance ??= this;

    public static FunctionTimerManager? Instance => State.Value.Instance;

    public int PendingCount => mFunctionTimers.Count;

    public void AddTimer(FunctionTimer timer) => mFunctionTimers.Add(timer);

    /// <summary>Drops all timers; their callbacks are never called.</summary>
    public void ClearTimers()
    {
        mFunctionTimers.Clear();
        mCleared = true;
    }

    public void Update()
    {
        for (var index = mFunctionTimers.Count - 1; index >= 0; index--)
        {
            mFunctionTimers[index].Update();
            if (mCleared)
            {
                // The timer's callback threw the list away, with a change of screen for instance: nothing of it may fire.
                mCleared = false;
                return;
            }
            if (mFunctionTimers[index].IsDone) mFunctionTimers.RemoveAt(index);
        }
    }

    private sealed class Holder
    {
        public FunctionTimerManager? Instance;
    }
}
