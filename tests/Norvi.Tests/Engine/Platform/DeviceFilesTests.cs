/*
 * Checks what a run stores in its data folder, how it reads its start arguments and which
 * addresses it passes to the system. Each test works in a temporary folder, and calling StartRun
 * again plays a restart: it ends the current run, which writes pending preferences, and starts one
 * on the same folder. The log list gathers messages across these runs, so that a test can tell
 * whether a failure was reported.
 */
using System.Globalization;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

/// <summary>Folders, preferences and addresses: what a run keeps on this machine, and what it lets out.</summary>
[Collection(ApplicationTests.Name)]
public sealed class DeviceFilesTests : IDisposable
{
    private readonly TemporaryFolder folder = new();
    private readonly List<string> log = [];

    public DeviceFilesTests() => StartRun();

    public void Dispose()
    {
        // Ending the run may still write preferences, so the folder must go after it.
        RunState.End();
        folder.Dispose();
    }

    private void StartRun()
    {
        // State is static, so the old run has to end before the clock, the listener and the
        // arguments are set for the new one.
        RunState.End();
        Clock.UseVirtual(new DateTime(2026, 1, 2));
        Log.Written += entry => log.Add(entry.Message);
        Launch.Read([$"--data={folder.Path}", "norvi://open"]);
    }

    [Theory]
    [InlineData("th-TH")]
    [InlineData("de-DE")]
    public void Preferences_outlive_the_run_in_every_culture(string culture)
    {
        var before = CultureInfo.CurrentCulture;
        try
        {
            // German writes 0.25 with a comma, so a number stored in the culture's own form could
            // come back wrong or not at all.
            CultureInfo.CurrentCulture = new CultureInfo(culture);
            Preferences.Set("AutoUpdate", -1);
            Preferences.Set("Volume", 0.25f);
            Preferences.Set("Name", "ชื่อ \"x\"\n");
            Preferences.Set("Gone", 1);
            Preferences.Remove("Gone");
            // Nothing has called Save, so the values get to the file only because the run ends.
            StartRun();
            Assert.Equal(-1, Preferences.GetInt("AutoUpdate", 1));
            Assert.Equal(0.25f, Preferences.GetFloat("Volume"));
            Assert.Equal("ชื่อ \"x\"\n", Preferences.GetString("Name"));
            Assert.False(Preferences.Has("Gone"));
            // A stored text is no number, so the caller's default comes back instead of an
            // exception.
            Assert.Equal(7, Preferences.GetInt("Name", 7));
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void Damaged_preferences_are_kept_aside_and_start_anew()
    {
        File.WriteAllText(folder["preferences.json"], "{\"AutoUpdate\": ");
        Assert.Equal(1, Preferences.GetInt("AutoUpdate", 1));
        // The broken file is noticed at the first read, which gives the default and one log line.
        Assert.Single(log);
        Preferences.Set("AutoUpdate", 0);
        Preferences.Save();
        Assert.Equal("{\"AutoUpdate\": ", File.ReadAllText(folder["preferences.json.damaged"]));
        StartRun();
        Assert.Equal(0, Preferences.GetInt("AutoUpdate", 1));
    }

    [Fact]
    public void Preferences_that_could_not_be_written_are_tried_again_at_the_end()
    {
        // A folder under the name of the temporary file keeps the write from starting, whatever
        // rights the user has.
        var obstacle = Directory.CreateDirectory(folder["preferences.json.tmp"]);
        Preferences.Set("AutoUpdate", 0);
        Preferences.Save();
        Assert.Single(log);
        obstacle.Delete();
        // The failed save must leave the values marked as unsaved, or ending the run would write
        // nothing.
        StartRun();
        Assert.Equal(0, Preferences.GetInt("AutoUpdate", 1));
    }

    [Fact]
    public void A_start_without_a_system_library_names_it()
    {
        // The loader lists one line for each attempt. The line about libfont.so.1 names what is
        // really missing, while the libX.so line is just another place that was tried.
        const string advice = "Unable to load 'libX' or one of its dependencies. Consider:\nlibfont.so.1: no such file\n/a/libX.so: no such file";
        var fault = new TypeInitializationException("X", new DllNotFoundException(advice));
        Assert.EndsWith(" libfont.so.1: no such file.", MissingLibrary.Describe(fault));
        Assert.Null(MissingLibrary.Describe(new InvalidOperationException("", new IOException())));
    }

    [Fact]
    public void A_data_folder_that_cannot_be_made_costs_log_lines_only()
    {
        File.WriteAllText(folder["file"], "");
        // A file already has this name, so no folder can be made there. The preferences have to
        // live on in memory.
        Folders.Use(folder["file"]);
        Preferences.Set("AutoUpdate", 0);
        Preferences.Save();
        Assert.Equal(0, Preferences.GetInt("AutoUpdate", 1));
        Assert.All(log, line => Assert.Contains("kept", line));
        Assert.NotEmpty(log);
    }

    [Fact]
    public void Options_and_link_are_told_apart()
    {
        Assert.Equal("norvi://open", Launch.Link);
        Assert.Equal(folder.Path, Folders.Persistent);
        Assert.StartsWith(folder.Path, Folders.Cache);
    }

    [Theory]
    [InlineData("https://norvi.example/help?a=1&b=$(reboot)", true)]
    [InlineData("HTTP://norvi.example", true)]
    [InlineData("mailto:help@norvi.example", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("--help", false)]
    [InlineData("", false)]
    public void Only_pages_and_mail_addresses_reach_the_system(string address, bool opened)
    {
        var reached = new List<Uri>();
        // The replacement keeps a browser or mail program from starting and shows what would have
        // reached it. An address that is turned down must not get this far.
        OpenUrl.Opener = uri =>
        {
            reached.Add(uri);
            return true;
        };
        Assert.Equal(opened, OpenUrl.Open(address));
        Assert.Equal(opened ? 1 : 0, reached.Count);
    }
}
