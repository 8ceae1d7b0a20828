/*
 * Checks the navigation bar inside an installed root layout: which buttons a mode shows, who
 * handles a press, and when a title has to give way. A press goes out as a ToolBarButtonEvent
 * first, and the bar acts on it only if no handler prevented the default. The constructor prepares
 * screen and layout anew for each test, and Dispose ends the screen.
 */
using Norvi.app.events.ui;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.diagnostics;
using Norvi.util.eventsystem;
using static Norvi.app.ui.ToolBarPanel;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class ToolBarTests : IDisposable
{
    private readonly TestScreen run = new();
    private readonly CorePanelLayout layout;

    public ToolBarTests()
    {
        layout = RootLayoutTests.Install(run);
        run.Await(DynamicUIManager.UpdateUIElements(true));
        run.Pass(1);
    }

    public void Dispose() => run.Dispose();

    [Fact]
    public void The_mode_chooses_the_buttons()
    {
        _ = new DebugSettingsManager(true);
        var buttons = new Dictionary<ToolBarMode, string[]>
        {
            [ToolBarMode.Home] = ["m_NorviLogo", "m_SettingsButton", "m_DebugPanelButton"],
            [ToolBarMode.Browser] = ["m_BackButton", "m_HomeButton", "m_SettingsButton", "m_DebugPanelButton"],
            [ToolBarMode.SingleScreen] = ["m_BackButton"],
            [ToolBarMode.Game] = ["m_BackButton"],
            [ToolBarMode.TitleOnly] = [],
        };
        // The candidates are the logo followed by the Browser list, together all five buttons in
        // order. Filtering them by what is visible makes the test fail for a surplus button as
        // well as for a missing one.
        foreach (var (mode, shown) in buttons)
        {
            layout.NavigationBar.SetToolbarMode(mode);
            Assert.Equal(shown, buttons[ToolBarMode.Home].Take(1).Concat(buttons[ToolBarMode.Browser]).Where(run.Shows));
        }
    }

    [Fact]
    public void A_press_is_the_bars_own_only_when_nobody_takes_it()
    {
        // The handler reads the captured variable at each press, so setting it to false later
        // hands the presses back to the bar.
        var (homes, takes) = (0, true);
        ToolBarDestinations.OpenHome = () => homes++;
        EventQueue.CreateEventRegistry().RegisterEventHandler<ToolBarButtonEvent>(press =>
        {
            if (takes) press.PreventDefault();
        });
        layout.NavigationBar.SetToolbarMode(ToolBarMode.Browser);
        run.NextFrame();
        run.Click("m_HomeButton");
        run.Click("m_BackButton");
        Assert.Equal(0, homes);
        takes = false;
        run.Click("m_HomeButton");
        run.Click("m_BackButton");
        // Both presses count, since Back also ends at home here.
        Assert.Equal(2, homes);
        // While loading is displayed, Back does nothing, so the count stays at 2.
        EventQueue.SendEvent(new DisplayLoadingEvent());
        layout.NavigationBar.Back();
        Assert.Equal(2, homes);
    }

    [Fact]
    public void A_title_that_would_touch_the_buttons_is_not_shown()
    {
        layout.NavigationBar.CenterTitle = "Browse All Languages";
        run.Frames(2);
        Assert.True(run.Sees("Browse All Languages"));
        // A hundred wide letters can't fit between the buttons, so the title object is hidden, not
        // cut. The short title afterwards shows that hiding isn't permanent.
        layout.NavigationBar.CenterTitle = new string('m', 100);
        run.Frames(2);
        Assert.False(run.Shows("text"));
        layout.NavigationBar.CenterTitle = "Back again";
        run.Frames(2);
        Assert.True(run.Sees("Back again"));
    }
}
