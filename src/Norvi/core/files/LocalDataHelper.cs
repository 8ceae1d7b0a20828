using System.Collections;
using Norvi.util.webapi.platform;

namespace Norvi.util.json;

/// <summary>
/// The one place where the application keeps its small files. Those of a signed-in learner lie in a folder of their own and are
/// encrypted; those of nobody in particular lie beside it in the clear. Input and output errors are answers, not exceptions.
/// </summary>
public static class LocalDataHelper
{
    internal const string CacheFolder = "cacheRoot";
    internal const string TopicMediaListsFolder = "topicMediaLists";
    private const string LocalDataFolder = "localData";
    private const string UsersFolder = "users";

    /// <summary>Where downloaded and unpacked topics lie.</summary>
    internal static string CacheRoot => Path.Combine(Folders.Persistent, CacheFolder);

    private static string Root => Path.Combine(Folders.Persistent, LocalDataFolder);

    public static string GetLocalPath(string relativePath) => GetLocalPath(relativePath, Guid.Empty);

    /// <summary>The full path of a file of the user; the empty identifier means nobody. Makes the folder that will hold it.</summary>
    /// <exception cref="IOException">The path leads out of the folder, or the folder can't be made.</exception>
    public static string GetLocalPath(string relativePath, Guid userId)
    {
        var folder = FolderOf(userId);
        var path = Path.Combine(folder, relativePath);
        if (LeadsOutside(relativePath, folder, path)) throw new IOException($"'{relativePath}' is no name of a local file.");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }

    public static bool HasLocalData(string relativePath, Guid userId = default)
    {
        var path = Path.Combine(FolderOf(userId), relativePath);
        return !LeadsOutside(relativePath, FolderOf(userId), path) && File.Exists(path);
    }

    public static bool StoreLocalData(string relativePath, object? data, Guid userId = default) =>
        PrepareLocalData(relativePath, data, userId)();

    /// <summary>Takes the data as it is now. What is returned writes it, on any thread.</summary>
    public static Func<bool> PrepareLocalData(string relativePath, object? data, Guid userId = default) =>
        Prepare(relativePath, data, userId, encrypt: userId != Guid.Empty);

    public static Task<bool> StoreLocalDataAsync(string relativePath, object? data, Guid userId = default) =>
        RootServices.BackgroundActions.Add(() => StoreLocalData(relativePath, data, userId));

    /// <summary>Like <see cref="StoreLocalData"/>, but can encrypt a file of nobody too.</summary>
    public static bool StoreLocalDataEncrypted(string relativePath, object? data, Guid userId, bool encrypt) =>
        Prepare(relativePath, data, userId, encrypt || userId != Guid.Empty)();

    public static bool LoadLocalData<T>(string relativePath, out T? result, Guid userId = default) =>
        Load(relativePath, out result, userId, encrypted: userId != Guid.Empty, keepDamaged: true);

    /// <summary>Faults when there is nothing to give: callers test the task for that.</summary>
    public static Task<T> LoadLocalDataAsync<T>(string relativePath, Guid userId = default) =>
        OrFault(() => LoadLocalData(relativePath, out T? result, userId) ? result : default);

    /// <summary>Reads what <see cref="StoreLocalDataEncrypted"/> wrote. Callers who try an encrypted file as a plain one next need no copy of it.</summary>
    public static bool LoadLocalDataEncrypted<T>(string relativePath, out T? result, Guid userId, bool encrypt) =>
        Load(relativePath, out result, userId, encrypt || userId != Guid.Empty, keepDamaged: !encrypt);

    public static Task<bool> StoreBytesAsync(string filename, byte[] bytes, Guid userId = default) =>
        RootServices.BackgroundActions.Add(() =>
            Write(filename, userId, path => EncryptedFileHelper.WriteEncryptedBytes(path, bytes, userId != Guid.Empty)));

    /// <summary>No bytes for a missing file; a fault for one that can't be read.</summary>
    public static Task<byte[]> LoadBytesAsync(string filename, Guid userId = default) => OrFault(() =>
    {
        string? path = null;
        try
        {
            path = GetLocalPath(filename, userId);
            EncryptedFileHelper.ReadEncryptedBytes(path, out var bytes, userId != Guid.Empty);
            return bytes;
        }
        catch (Exception)
        {
            if (path is not null) SafeFile.KeepDamaged(path);
            return null;
        }
    });

    /// <summary>Whether a file was deleted.</summary>
    public static bool ClearLocalData(string relativePath, Guid userId = default)
    {
        var path = relativePath;
        try
        {
            path = GetLocalPath(relativePath, userId);
            if (!File.Exists(path)) return false;
            File.Delete(path);
            return true;
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseWarning($"{fault.GetType().Name} clearing local data file '{path}': {fault.Message}");
            return false;
        }
    }

    /// <summary>Deletes all files of the user; for nobody, everything that is kept for anybody.</summary>
    public static Task ClearUserData(Guid userId) => ClearCache(() => GetLocalPath("", userId));

    public static IEnumerator ClearUserData()
    {
        yield return TaskUtility.RunTask(ClearUserData(Guid.Empty), ExceptionHandling.THROW);
    }

    /// <summary>Deletes the topics that were downloaded or unpacked, and their lists.</summary>
    public static IEnumerator ClearInstalledContent()
    {
        yield return TaskUtility.RunTask(ClearCache(() => CacheRoot), ExceptionHandling.THROW);
        yield return TaskUtility.RunTask(ClearCache(() => GetLocalPath(TopicMediaListsFolder)), ExceptionHandling.THROW);
    }

    /// <summary>Bytes of the files directly in the local folder, and of all files of the user; the empty identifier counts every user's.</summary>
    public static Task<long> CalculateLocalDataSize(Guid userId) => RootServices.BackgroundActions.Add(() =>
    {
        if (!Directory.Exists(Root)) return 0;
        var users = Path.Combine(Root, UsersFolder);
        var own = new DirectoryInfo(Root).EnumerateFiles().Sum(SizeOf);
        return own + Math.Max(0, CalculateDirectorySize(userId == Guid.Empty ? users : Path.Combine(users, userId.ToString())));
    });

    /// <summary>Bytes of all files in the folder and below it; -1 when there is no such folder.</summary>
    public static long CalculateDirectorySize(string path) =>
        Directory.Exists(path) ? new DirectoryInfo(path).EnumerateFiles("*", SearchOption.AllDirectories).Sum(SizeOf) : -1;

    /// <summary>A file that was listed may be gone by now: every save renames its temporary file.</summary>
    private static long SizeOf(FileInfo file) => file.Exists ? file.Length : 0;

    private static string FolderOf(Guid userId) => userId == Guid.Empty ? Root : Path.Combine(Root, UsersFolder, userId.ToString());

    private static Func<bool> Prepare(string relativePath, object? data, Guid userId, bool encrypt)
    {
        string text;
        try
        {
            text = new JsonSerializer().Serialize(data) ?? "";
        }
        catch (Exception fault)
        {
            ReportUnwritten(relativePath, fault);
            return () => false;
        }
        return () => Write(relativePath, userId, path =>
        {
            if (encrypt) EncryptedFileHelper.WriteEncrypted(path, text);
            else SafeFile.Write(path, System.Text.Encoding.UTF8.GetBytes(text));
        });
    }

    private static bool Write(string relativePath, Guid userId, Action<string> write)
    {
        var path = relativePath;
        try
        {
            path = GetLocalPath(relativePath, userId);
            write(path);
            return true;
        }
        catch (Exception fault)
        {
            ReportUnwritten(path, fault);
            return false;
        }
    }

    private static void ReportUnwritten(string path, Exception fault)
    {
        // A full disk fails every save until there is room: one line for each would fill the log, and the reports.
        if (!IsDiskFull(fault)) PlatformDebug.VerboseError($"{fault.GetType().Name} writing local file '{path}': {fault.Message}");
    }

    private static bool Load<T>(string relativePath, out T? result, Guid userId, bool encrypted, bool keepDamaged)
    {
        result = default;
        string? path = null;
        try
        {
            path = GetLocalPath(relativePath, userId);
            if (!File.Exists(path)) return false;
            var text = encrypted ? EncryptedFileHelper.ReadEncrypted(path) : File.ReadAllText(path);
            result = new JsonSerializer().Deserialize<T>(text);
            return true;
        }
        catch (Exception fault)
        {
            // Several owners delete a file that does not load: the copy is what is left of the learner's progress.
            if (keepDamaged && path is not null) SafeFile.KeepDamaged(path);
            PlatformDebug.VerboseError($"{fault.GetType().Name} occurred loading local data from '{path ?? relativePath}': {fault.Message}");
            return false;
        }
    }

    private static Task<T> OrFault<T>(Func<T?> load) =>
        RootServices.BackgroundActions.Add(() => load() ?? throw new ArgumentNullException(null, "Value cannot be null."));

    private static Task ClearCache(Func<string> path) => RootServices.BackgroundActions.Add(() =>
    {
        try
        {
            var cachePath = path();
            if (Directory.Exists(cachePath)) Directory.Delete(cachePath, recursive: true);
        }
        catch (Exception fault)
        {
            PlatformDebug.LogException(fault);
        }
    });

    /// <summary>Names can hold topic codes that came from a server, and links.</summary>
    private static bool LeadsOutside(string relativePath, string folder, string path)
    {
        if (Path.IsPathRooted(relativePath) || relativePath.Contains(':')) return true;
        if (relativePath.Split('/', '\\').Contains("..")) return true;
        return !Path.GetFullPath(path).StartsWith(Path.GetFullPath(folder), StringComparison.Ordinal);
    }

    private static bool IsDiskFull(Exception fault)
    {
        const int noSpaceOnUnix = 28;
        const int diskFullOnWindows = unchecked((int)0x80070070);
        return fault is IOException { HResult: noSpaceOnUnix or diskFullOnWindows } || fault.Message.Contains("Disk full");
    }
}
