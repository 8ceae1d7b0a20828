/*
 * Checks that a warning from the shared library, which parsing a bad activity type causes, arrives
 * among the log entries of the running application.
 */
using System.Runtime.CompilerServices;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Core;

[Collection(ApplicationTests.Name)]
public class SharedLogTests
{
    [Fact]
    public void The_shared_library_writes_to_the_log_of_the_application()
    {
        using var run = new TestRun();
        // Runs the module initialiser of the application's assembly if nothing has done so yet, so
        // the result does not depend on which tests ran before.
        RuntimeHelpers.RunModuleConstructor(typeof(EventQueue).Module.ModuleHandle);

        ActivityTypeUtility.Parse("{0} VA");

        var entry = Assert.Single(run.Entries);
        Assert.Equal((LogKind.Warning, "bad value for activity type enum: {0} VA"), (entry.Kind, entry.Message));
    }
}
