namespace Norvi.app.ui;

/// <summary>Calls that a widget has planned for later. They wait while the widget is hidden, and end with it.</summary>
internal sealed class DelayedCalls
{
    private readonly List<(double Time, Action Call)> planned = [];

    public bool Any => planned.Count > 0;

    public void Add(double secondsFromNow, Action call) => planned.Add((Clock.FrameTime + secondsFromNow, call));

    public void Clear() => planned.Clear();

    /// <summary>Makes the calls that are due, in the order of their times. To be called in each frame.</summary>
    public void MakeDue()
    {
        if (planned.Count == 0) return;
        var due = planned.Where(plan => plan.Time <= Clock.FrameTime).OrderBy(plan => plan.Time).ToArray();
        foreach (var plan in due)
        {
            // One of them may have cancelled the rest.
            if (planned.Remove(plan)) plan.Call();
        }
    }
}
