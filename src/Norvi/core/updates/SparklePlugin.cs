using System.Runtime.InteropServices;

namespace Norvi.app.system;

/// <summary>The bridge to the update library that the macOS installer brings. On other systems it does nothing.</summary>
public static class SparklePlugin
{
    private const string Library = "SparklePlugin";

    /// <summary>The library calls it for as long as it runs, so it must not be collected.</summary>
    private static readonly LogCallback Logger = OnLog;

    private delegate void LogCallback([MarshalAs(UnmanagedType.LPUTF8Str)] string text);

    public static string? LastError => HasLibrary ? Marshal.PtrToStringAnsi(Native.GetLastError()) : null;

    public static bool IsWaiting => HasLibrary && Native.IsWaiting();

    /// <summary>Whether the library looks for updates by itself.</summary>
    public static bool AutoUpdate
    {
        get => HasLibrary && Native.IsAutoUpdateEnabled();
        set
        {
            if (HasLibrary) Native.SetAutoUpdateEnabled(value);
        }
    }

    private static bool HasLibrary => Device.Facts.Platform == DevicePlatform.MacOS;

    /// <exception cref="DllNotFoundException">The library is not installed.</exception>
    public static bool Start(bool checkForUpdates)
    {
        Log.Message($"Sparkle: starting plugin for assembly location {typeof(SparklePlugin).Assembly.Location}");
        return HasLibrary && Native.Start(Logger, checkForUpdates);
    }

    public static void Stop()
    {
        if (HasLibrary) Native.Stop();
    }

    private static void OnLog(string text) => Log.Message($"Sparkle: {text}");

    private static class Native
    {
        [DllImport(Library)]
        [return: MarshalAs(UnmanagedType.U1)]
        public static extern bool Start(LogCallback log, [MarshalAs(UnmanagedType.U1)] bool checkForUpdates);

        [DllImport(Library)]
        public static extern void Stop();

        [DllImport(Library)]
        [return: MarshalAs(UnmanagedType.U1)]
        public static extern bool IsWaiting();

        [DllImport(Library)]
        public static extern nint GetLastError();

        [DllImport(Library)]
        [return: MarshalAs(UnmanagedType.U1)]
        public static extern bool IsAutoUpdateEnabled();

        [DllImport(Library)]
        public static extern void SetAutoUpdateEnabled([MarshalAs(UnmanagedType.U1)] bool enabled);
    }
}
