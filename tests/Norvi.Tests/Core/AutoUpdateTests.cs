/*
 * Starts the whole application on a pretended platform and checks when it runs the updater and
 * whether the update switch survives a restart. A shell script plays the updater and writes down
 * its arguments, and the log entries tell which way the check went. Preferences and the script's
 * notes lie in a temporary folder.
 */
using Norvi.app.activities.browse;
using Norvi.app.events.userpreferences;
using Norvi.app.system;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Core;

/// <summary>
/// The working directory, the device facts and the updater's place beside the program belong to the
/// whole process, so these tests must not run alongside others that start the application.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class AutoUpdateTests : IDisposable
{
    private const string Updater = "Norvi Updater.exe";

    private readonly TemporaryFolder folder = new();
    private readonly string workingFolder = Environment.CurrentDirectory;

    public void Dispose()
    {
        // The working directory has to leave the temporary folder before that is deleted.
        Environment.CurrentDirectory = workingFolder;
        File.Delete(Path.Combine(AppContext.BaseDirectory, Updater));
        folder.Dispose();
    }

    /// <summary>
    /// Exit code 0 from /justcheck leads to a second call with /checknow, and 1 ends it there. In
    /// the last case the updater lies only in the working directory and must not be found.
    /// </summary>
    [Theory]
    [InlineData(true, 0, true, "/justcheck /checknow", "quitting to attempt auto update")]
    [InlineData(true, 1, true, "/justcheck", "return code 1 from update check")]
    [InlineData(true, 0, false, "", "skipping autoupdate check, disabled by user prefs")]
    [InlineData(false, 0, true, "", "failed to launch process [Norvi Updater.exe /justcheck], Win32Exception")]
    public void Only_the_updater_beside_the_program_is_started(bool isInstalled, int exitCode, bool isOn, string calls, string line)
    {
        if (OperatingSystem.IsWindows()) Assert.Skip("A shell script plays the updater.");
        else
        {
            var updater = Path.Combine(isInstalled ? AppContext.BaseDirectory : folder.Path, Updater);
            File.WriteAllText(updater, $"#!/bin/sh\necho \"$1\" >> '{folder["calls"]}'\nexit {exitCode}\n");
            File.SetUnixFileMode(updater, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        }
        // Created empty, so that it can be read even when no updater runs.
        File.WriteAllText(folder["calls"], "");
        File.WriteAllText(folder["preferences.json"], $$"""{"AutoUpdate":"{{(isOn ? 1 : 0)}}"}""");
        Environment.CurrentDirectory = folder.Path;

        using var app = Start(DevicePlatform.Windows);
        app.Pass(1);
        Assert.Equal(calls, string.Join(' ', File.ReadAllLines(folder["calls"])));
        Assert.Contains(app.Entries, entry => entry.Message.StartsWith(line));
    }

    [Theory]
    [InlineData(DevicePlatform.Linux, "AutoUpdate", null)]
    [InlineData(DevicePlatform.Windows, "AutoUpdate", "AutoUpdateChecker: ")]
    [InlineData(DevicePlatform.MacOS, "SUEnableAutomaticChecks", "Failed to load Sparkle plugin")]
    public void The_switch_is_kept_also_without_what_an_installer_brings(DevicePlatform platform, string preference, string? line)
    {
        using (var app = Start(platform))
        {
            Assert.True(AutoUpdateChecker.Enabled);
            EventQueue.SendEvent(new AutoUpdateChangedEvent(false));
            if (line is null) Assert.Empty(app.Faults);
            else Assert.Contains(app.Entries, entry => entry.Message.StartsWith(line));
        }
        using var next = Start(platform);
        // The default of 1 would show if nothing had been saved, so 0 proves that the switch was
        // written.
        Assert.Equal((false, 0), (AutoUpdateChecker.Enabled, Preferences.GetInt(preference, 1)));
    }

    private TestApp Start(DevicePlatform platform)
    {
        // The platform has to be set before the application starts, as the choice of updater
        // depends on it.
        var app = new TestApp(folder.Path, beforeStart: () => Device.Facts = Device.Facts with { Platform = platform });
        app.UntilShown<BrowseActivity>();
        return app;
    }
}
