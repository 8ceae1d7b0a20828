/*
 * Copies the start script and its setup script into an empty folder and runs them with small shell
 * scripts in place of the system's programs. The run must end with code 1, ask for the password
 * once and name the missing packages in its last line.
 */
using System.Diagnostics;
using Norvi.Tests.Hosting;
using Norvi.Walks;

namespace Norvi.Tests.Application;

/// <summary><c>./run</c> on a machine that lacks everything, with stand-ins for the programs that tell so.</summary>
public sealed class FirstStartTests
{
    [Fact]
    public void Whoever_may_install_nothing_is_asked_once_and_told_what_is_missing()
    {
        // Needs bash and Unix file modes, so on Windows the test passes without checking anything.
        if (OperatingSystem.IsWindows()) return;
        using var checkout = new TemporaryFolder();
        Directory.CreateDirectory(checkout["scripts"]);
        foreach (var script in (string[])["run", "scripts/setup.sh"]) File.Copy(Path.Combine(Checkout.Root, script), checkout[script]);
        // The user is not root, no library is listed, a package manager exists, and sudo asks and
        // then refuses.
        foreach (var (name, does) in new[] { ("id", "echo 1000"), ("ldconfig", "true"), ("apt-get", "true"), ("sudo", "echo 'Password?' >&2; exit 1") })
        {
            File.WriteAllText(checkout[name], $"#!/bin/sh\n{does}\n");
            File.SetUnixFileMode(checkout[name], UnixFileMode.UserRead | UnixFileMode.UserExecute);
        }
        var start = new ProcessStartInfo("bash", [checkout["run"]]) { RedirectStandardError = true };
        // The folder comes first in the path, so its programs hide the real ones, while all others
        // are still found.
        start.Environment["PATH"] = $"{checkout.Path}:{start.Environment["PATH"]}";
        start.Environment["HOME"] = checkout.Path;
        using var run = Process.Start(start)!;

        // The text ends only when nothing that was started is left.
        var said = run.StandardError.ReadToEnd().TrimEnd().Split('\n');
        run.WaitForExit();
        Assert.Equal(1, run.ExitCode);
        Assert.Single(said, "Password?");
        Assert.Matches("^Please install these first .*: [a-z0-9 -]*libx11-6 [a-z0-9 -]*$", said[^1]);
    }
}
