/*
 * Checks that a new profile record takes its time from the application's clock.
 */
using System.Runtime.CompilerServices;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Core;

[Collection(ApplicationTests.Name)]
public class SharedRecordSetupTests
{
    [Fact]
    public void Records_of_the_application_follow_its_clock()
    {
        using var run = new TestRun();
        RuntimeHelpers.RunModuleConstructor(typeof(EventQueue).Module.ModuleHandle);
        // An hour ahead, the clock differs clearly from the system time, so a record that used the
        // latter would fail.
        Clock.Advance(3600);

        Assert.Equal(Clock.UtcNow, new UserProfileData(Language.French).TimeLastSeenNotifications);
    }
}
