namespace Norvi.app.activities.debug;

/// <summary>The base of the debug panel's screens. Back leads to the panel.</summary>
public abstract class DebugActivity<T, U> : Activity<T, U>
    where T : class, IActivityLayout, new()
    where U : class, IActivityUI<T>, new()
{
    public override Task Initialise(T? layout)
    {
        (ActivityLayout, ActivityUI) = (layout ?? new T(), new U());
        return base.Initialise(layout);
    }

    public override void GoBack() => ActivityManager.SwitchToActivity<DebugPanelActivity, DebugPanelLayout>().RunWithoutAwait();
}
