/*
 * Presses through the example screen as a learner would, and checks that the documentation shows
 * its source unchanged. The screen's code is in ExampleScreen.cs.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.ContentBuilder;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Application;

/// <summary>The screen that docs/screens.md shows to whoever adds one.</summary>
[Collection(ApplicationTests.Name)]
public sealed class ExampleScreenTests
{
    [Fact]
    public void It_counts_keeps_its_state_through_a_rebuild_and_leads_home()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        app.Await(ActivityManager.SwitchToActivity<CounterActivity, CounterLayout>(null, null));
        var screen = app.UntilShown<CounterActivity>();
        app.Click("countButton");
        app.Pass(1);
        // A full refresh and a resize lie between the two presses. A count kept in the widgets
        // would end at 1 and not at 2.
        app.Await(screen.RefreshComponentsAsync(fullLoad: true));
        app.Resize(800, 1200);
        app.Pass(1);
        app.Click("countButton");
        app.Pass(1);

        Assert.Equal(["2", "Continue", "Progress"], app.Texts);
        // Heights grow upwards: the number's lower edge must not lie below the button's top.
        Assert.True(app["number"].Rect.WorldRect.Y >= app["countButton"].Rect.WorldRect.Top, "The button lies on the text.");
        app.Click("m_BackButton");
        app.UntilShown<BrowseActivity>();
        Assert.Empty(app.Faults);
    }

    [Fact]
    public void The_page_shows_it_as_it_is()
    {
        var root = Workplace.Find().Repository;
        var code = File.ReadAllText(Path.Combine(root, "tests", "Norvi.Tests", "App", "ExampleScreen.cs"));
        // The page must hold the source character for character, so any change to
        // ExampleScreen.cs, even to a comment, has to be made in docs/screens.md too.
        Assert.Contains(code, File.ReadAllText(Path.Combine(root, "docs", "screens.md")));
    }
}
