namespace Norvi.Engine;

/// <summary>
/// Where files lie. The data folder is the user's own one, unless the option <c>--data=FOLDER</c> or the environment variable
/// NORVI_DATA names another.
/// </summary>
public static class Folders
{
    private const string Application = "norvi";

    private static readonly PerRun<FolderSet> State = new(Choose);

    /// <summary>What must outlive the program: the learner's files and settings.</summary>
    public static string Persistent => State.Value.Persistent;

    /// <summary>What can be fetched or made again.</summary>
    public static string Cache => State.Value.Cache;

    /// <summary>What came with the program; never written to.</summary>
    public static string Shipped
    {
        get => State.Value.Shipped;
        set => State.Value.Shipped = value;
    }

    /// <summary>Where the user looks for what is handed out; the home folder on a system that has no desktop folder.</summary>
    public static string Desktop
    {
        get => State.Value.Desktop ??= Environment.GetFolderPath(Environment.SpecialFolder.DesktopDirectory) is { Length: > 0 } desktop
            ? desktop
            : Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        set => State.Value.Desktop = value;
    }

    /// <summary>Keeps everything that this run writes below one folder.</summary>
    public static void Use(string folder) => State.Value.Place(folder, Path.Combine(folder, "cache"));

    private static FolderSet Choose()
    {
        var chosen = new FolderSet { Shipped = Path.Combine(AppContext.BaseDirectory, "content") };
        var named = Launch.Option("data") is { Length: > 0 } option ? option : Environment.GetEnvironmentVariable("NORVI_DATA");
        if (!string.IsNullOrEmpty(named))
        {
            chosen.Place(named, Path.Combine(named, "cache"));
            return chosen;
        }
        var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        // A system account may have no home: its files then lie beside the program.
        if (home.Length == 0) home = AppContext.BaseDirectory;
        var data = Path.Combine(home, Application);
        chosen.Place(data, CacheBeside(data));
        return chosen;
    }

    private static string CacheBeside(string data)
    {
        var user = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify);
        if (user.Length == 0 || OperatingSystem.IsWindows()) return Path.Combine(data, "cache");
        if (OperatingSystem.IsMacOS()) return Path.Combine(user, "Library", "Caches", Application);
        var named = Environment.GetEnvironmentVariable("XDG_CACHE_HOME");
        return Path.Combine(Path.IsPathRooted(named) ? named : Path.Combine(user, ".cache"), Application);
    }

    private sealed class FolderSet
    {
        public string Persistent { get; private set; } = "";
        public string Cache { get; private set; } = "";
        public required string Shipped { get; set; }
        public string? Desktop { get; set; }

        public void Place(string persistent, string cache)
        {
            Persistent = Make(persistent);
            Cache = Make(cache);
        }

        /// <summary>A folder that can't be made is no reason not to start: what is written there fails by itself.</summary>
        private static string Make(string folder)
        {
            folder = Path.GetFullPath(folder);
            try
            {
                Directory.CreateDirectory(folder);
            }
            catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"The folder {folder} can't be made, so nothing is kept there: {fault.Message}");
            }
            return folder;
        }
    }
}
