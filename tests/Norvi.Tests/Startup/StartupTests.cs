/*
 * Starts a TestApp, waits at most three seconds for BrowseActivity to be shown, then checks that
 * no log entry is an exception.
 */
using Norvi.app.activities.browse;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Startup;

[Collection(ApplicationTests.Name)]
public sealed class StartupTests
{
    [Fact]
    public void An_empty_data_folder_without_a_service_leads_home_in_three_seconds()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>(withinSeconds: 3);
        Assert.DoesNotContain(app.Entries, entry => entry.Kind == LogKind.Exception);
    }
}
