namespace Norvi.util.timer;

public delegate void TimerCompletionCallback();

/// <summary>A one-shot timer, run by the <see cref="FunctionTimerManager"/> and thrown away with the screen. New waits use tasks.</summary>
public sealed class FunctionTimer(int milliseconds, TimerCompletionCallback? completionCallback)
{
    private readonly double begun = Clock.Now;
    // Without files and lines: finding those takes longer than everything else that a timer does.
    private readonly System.Diagnostics.StackTrace trace = new(fNeedFileInfo: false);

    public bool IsDone { get; private set; }

    public void Update()
    {
        // Steps and clock count in seconds: a timer is due at its millisecond, not a rounding error later.
        if (IsDone || (Clock.Now - begun) * 1000 < milliseconds - 1e-6) return;
        IsDone = true;
        try
        {
            completionCallback?.Invoke();
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseError($"Exception in function timer:\n{fault}\n\n Origin: {trace}");
        }
    }
}
