namespace Norvi.app.activities.debug;

/// <summary>The menu of the tools that a launch link with "debug_panel" brings into the navigation bar.</summary>
public sealed class DebugPanelActivity : DebugActivity<DebugPanelLayout, DebugPanelUI>
{
    public static void Open() => ActivityManager.SwitchToActivity<DebugPanelActivity, DebugPanelLayout>(new DebugPanelLayout(), null).RunWithoutAwait();

    public override void GoBack() => ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>().RunWithoutAwait();
}

/// <summary>The menu has no state.</summary>
public sealed class DebugPanelLayout : IActivityLayout
{
    public void Initialise(ActivityPage.ePage page) { }
}
