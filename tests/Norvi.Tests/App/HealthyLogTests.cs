/*
 * Plays the beginning of a game without a working service and reads the log afterwards. There must
 * be no faults, and the warnings must be short and name no exception.
 */
using Norvi.Engine;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Application;

/// <summary>Whoever reads the log shall find in it what is wrong, and nothing that only looks so.</summary>
[Collection(ApplicationTests.Name)]
public sealed class HealthyLogTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_start_and_a_game_without_a_service_write_no_error_and_name_no_exception(bool isConfigured)
    {
        var stopped = new ScriptedService();
        // One case has a service that knows no answer, the other has no service at all.
        stopped.Answers.Clear();
        using var run = new GameRun(new TestApp(service: isConfigured ? stopped : null));
        run.Start();
        run.PressStart();
        run.PickRight();

        Assert.Empty(run.App.Faults);
        var warnings = run.App.Entries.Where(entry => entry.Kind == LogKind.Warning).Select(entry => entry.Message).ToList();
        // The line break in the pattern also keeps out stack traces.
        Assert.All(warnings, warning => Assert.DoesNotMatch("Exception|\n", warning));
        // The one failed version check leaves two warnings, one from the check and one from the
        // request beneath it.
        Assert.Single(warnings, warning => warning.StartsWith("version check failed: "));
        Assert.Single(warnings, warning => warning.StartsWith("Request failed: ") && warning.Contains("versionCheck/check"));
    }
}
