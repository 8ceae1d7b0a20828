using System.Collections;
using System.ComponentModel;
using System.Diagnostics;
using Microsoft.Win32;

namespace Norvi.app.system;

/// <summary>
/// Looks for a newer version at the start, unless the learner has switched that off: on Windows by the installer's updater, on macOS
/// by its update library. Elsewhere only the switch is kept.
/// </summary>
public static class AutoUpdateChecker
{
    public const string PrefName = "AutoUpdate";
    public const string MacPrefName = "SUEnableAutomaticChecks";

    private const string Updater = "Norvi Updater.exe";
    private const string RegistryPath = $@"Software\{Product.Company}\{Product.Name}";

    private static readonly PerRun<Checker> State = new();

    /// <summary>The switch. Windows has it in the installer's registry key, and without that key among the preferences, like all others.</summary>
    public static bool Enabled
    {
        get => (AskRegistry() ?? Preferences.GetInt(Preference, 1)) == 1;
        set
        {
            var number = value ? 1 : 0;
            if (AskRegistry(newValue: number) is null) Preferences.Set(Preference, number);
            if (State.Value.SparkleInitialized) SparklePlugin.AutoUpdate = value;
        }
    }

    /// <summary>Whether there is anything to switch on or off.</summary>
    public static bool IsAvailable => Platform is DevicePlatform.Windows or DevicePlatform.MacOS;

    private static DevicePlatform Platform => Device.Facts.Platform;

    private static string Preference => Platform == DevicePlatform.MacOS ? MacPrefName : PrefName;

    public static IEnumerator Init()
    {
        var events = State.Value.EventRegistry = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<AutoUpdateChangedEvent>(change => Enabled = change.AutoUpdateEnabled);
        if (Platform == DevicePlatform.MacOS) CheckSparkle();
        if (Platform != DevicePlatform.Windows) yield break;
        if (Enabled) yield return CheckWindows();
        else Log.Message("skipping autoupdate check, disabled by user prefs");
    }

    public static void Shutdown()
    {
        if (State.Value.SparkleInitialized) SparklePlugin.Stop();
        State.Value.EventRegistry?.Dispose();
    }

    private static void CheckSparkle()
    {
        if (State.Value.SparkleInitialized) return;
        try
        {
            State.Value.SparkleInitialized = SparklePlugin.Start(checkForUpdates: Enabled);
            if (!State.Value.SparkleInitialized) Log.Warning($"Sparkle failed to initialize: {SparklePlugin.LastError}");
        }
        catch (Exception fault)
        {
            Log.Warning($"Failed to load Sparkle plugin (only supported on OSX 64-bit builds)\n{fault}");
        }
    }

    private static IEnumerator CheckWindows() => RunUpdater("/justcheck", code =>
    {
        Log.Message($"return code {code} from update check");
        return code == 0 ? AdvancedInstallerCheckNow() : null;
    });

    /// <summary>The application goes on meanwhile; the updater does the rest.</summary>
    private static IEnumerator AdvancedInstallerCheckNow()
    {
        const string argument = "/checknow";
        Log.Message("quitting to attempt auto update");
        return RunUpdater(argument, code =>
        {
            if (code != 0) Log.Warning($"failed to launch update process [{Updater} {argument}]: code {code}");
            return null;
        });
    }

    /// <param name="ended">Gets the exit code, and gives the routine that follows, if one does.</param>
    private static IEnumerator RunUpdater(string argument, Func<int, IEnumerator?> ended)
    {
        // The working folder may be any that a link was opened in, with anybody's programs in it.
        using var process = new Process { StartInfo = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, Updater), argument) };
        if (!TryStart(process)) yield break;
        using (Clock.Busy())
        {
            while (!process.HasExited) yield return null;
        }
        yield return ended(process.ExitCode);
    }

    private static bool TryStart(Process process)
    {
        try
        {
            return process.Start();
        }
        catch (Win32Exception fault)
        {
            Log.Warning($"failed to launch process [{Updater} {process.StartInfo.Arguments}], {fault.GetType().Name}: {fault.Message}");
            return false;
        }
    }

    /// <summary>The switch as the registry has it, after writing it if there is a new value; null where the registry is of no use.</summary>
    private static int? AskRegistry(int? newValue = null)
    {
        if (Platform != DevicePlatform.Windows) return null;
        try
        {
            if (!OperatingSystem.IsWindows()) throw new PlatformNotSupportedException("There is no registry.");
            using var key = Registry.CurrentUser.OpenSubKey(RegistryPath, writable: true)
                ?? throw new KeyNotFoundException($"There is no registry key {RegistryPath}.");
            if (newValue is { } number) key.SetValue(PrefName, number, RegistryValueKind.DWord);
            return (int)key.GetValue(PrefName, 0);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, nameof(AutoUpdateChecker));
            return null;
        }
    }

    private sealed class Checker
    {
        public bool SparkleInitialized { get; set; }
        public IDisposableEventRegister? EventRegistry { get; set; }
    }
}
