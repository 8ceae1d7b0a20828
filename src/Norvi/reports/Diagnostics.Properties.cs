/*
 * Collects a snapshot of named values about the build, the runtime, the program, the screen and
 * the system, for the log and the service. Five methods return lists of keys paired with
 * delegates, and GetProperties joins the lists, runs the delegates one after the other and puts
 * the results into a dictionary that keeps their order. Building a list reads nothing, so a value
 * that throws does so inside the loop, where it costs only its own entry. DumpDiagnostics takes
 * such a snapshot and logs it as text by way of ToText. Nothing is cached here, so two snapshots
 * can differ.
 */
using System.Globalization;
using System.Net.NetworkInformation;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Norvi.util.locale;
using Norvi.util.webapi.controllers;

namespace Norvi.util.diagnostics;

// The named facts. The service knows these keys in this order, so those of things that a desktop lacks stay, without a value.
public static partial class Diagnostics
{
    /// <summary>
    /// The reader for keys that have no value here. It runs through the same loop as the others and
    /// ends as null, which ToText writes as "[null]". In the result it can't be told from a reader
    /// that threw.
    /// </summary>
    private static readonly Func<object?> None = static () => null;

    /// <summary>
    /// Asked for anew by the readers that use it, not once in advance. A factory that throws
    /// therefore does so within a single reader, and facts that don't need the build are still
    /// read.
    /// </summary>
    private static BuildInfo Build => Factory.GetProduct<BuildInfoFactory, BuildInfo>();

    /// <summary>Facts about build, device and application as they are now. One that can't be read is null.</summary>
    public static IReadOnlyDictionary<string, object?> GetProperties()
    {
        // Enumerates in the order in which keys were first added, which a plain Dictionary doesn't
        // promise. Setting a key a second time would replace the value and keep the first
        // position, so a duplicate key in the lists below would silently lose its earlier value.
        var properties = new OrderedDictionary<string, object?>();
        // The order of the five lists here is the order of the keys in the result. The cast gives
        // the collection expression the type that it needs to be built as one array.
        foreach (var (key, read) in (Fact[])[.. ApplicationFacts(), .. RuntimeFacts(), .. ProgramFacts(), .. ScreenFacts(), .. SystemFacts()])
        {
            // The try stands inside the loop, so that the facts after a failed one are still read.
            // Around the loop it would end the snapshot at the first failure.
            try
            {
                properties[key] = read();
            }
            catch (Exception)
            {
                // The key is set all the same, since the exception came before the assignment
                // above. Without this line the key would be missing and those after it would move
                // up by one place. The exception itself is dropped and not logged.
                properties[key] = null;
            }
        }
        // The values are still objects such as numbers, enums and versions; turning them into text
        // is left to ToText.
        return properties;
    }

    /// <summary>A fact as the log and the service get it, the same in every locale.</summary>
    public static string ToText(object? value) => value switch
    {
        null => "[null]",
        Uri address => address.AbsoluteUri,
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    public static void DumpDiagnostics()
    {
        Log.Message("Application Diagnostics:");
        // GetProperties runs once, before the first fact is written. Whatever a reader logs by
        // itself thus appears between the heading and the first fact, not among the facts.
        foreach (var (key, value) in GetProperties()) Log.Message($"\t{key} = {ToText(value)}");
        Log.Message("end of Application Diagnostics.");
    }

    /// <summary>
    /// The times are turned into text here already, because ToText would write a DateTime in the
    /// invariant culture's general format, which begins with the month and doesn't sort. The
    /// service's time and the device's are read one after the other, so they differ by a moment in
    /// addition to Delta.
    /// </summary>
    private static Fact[] ApplicationFacts() =>
    [
        new("BuildInfo.Version", () => Build.Version),
        new("BuildInfo.BuildBranch", () => BuildInfo.ConstantBuildBranch),
        new("BuildInfo.BuildCommit", () => BuildInfo.ConstantBuildCommit),
        new("BuildInfo.HostEnvironment", () => Build.HostEnvironment),
        new("BuildInfo.DebugBuild", () => Build.DebugBuild),
        new("BuildInfo.BuildMachineId", () => Build.BuildMachineId),
        new("BuildInfo.BuildPlatform", () => Build.BuildPlatform),
        new("BuildInfo.RuntimePlatform", () => Build.RuntimePlatform),
        new("ServerConfiguration.APIHost", () => ServerConfiguration.ServiceHost.API),
        new("ServerConfiguration.ServicesHost", () => ServerConfiguration.ServiceHost.Services),
        new("ServerConfiguration.ApiEndpoint", () => ServerConfiguration.ApiEndpoint),
        new("ServerConfiguration.ServicesEndpoint", () => ServerConfiguration.ServicesEndpoint),
        new("CacheManager.CacheRoot", () => CacheManager.CacheRoot),
        new("WebRequestController.TimeProvider.Delta", () => WebRequestController.TimeProvider.Delta),
        new("WebRequestController.TimeProvider.UtcNow", () => Sortable(WebRequestController.TimeProvider.UtcNow)),
        new("DateTime.UtcNow", () => Sortable(Clock.UtcNow)),
        new("DateTime.Now", () => Sortable(Clock.UtcNow.ToLocalTime())),
        new("DeviceClassManager.DeviceInterpolation", () => DeviceClassManager.DeviceInterpolation),
        new("DeviceClassManager.CurrentOrientation", () => DeviceClassManager.CurrentOrientation),
        new("DeviceClassManager.RectWidth", () => DeviceClassManager.RectWidth),
        new("DeviceClassManager.RectHeight", () => DeviceClassManager.RectHeight),
        new("ResolutionSettings.CanvasScaleFactor", () => ResolutionSettings.CanvasScaleFactor),
        new("Diagnostics.GetDeviceUniqueId", () => GetDeviceUniqueId()),
        new("PreciseLocale.getLanguage", () => PreciseLocale.Language),
        new("PreciseLocale.getRegion", () => PreciseLocale.Region),
        new("UserDataManager.GetIdentifier", () => UserDataManager.GetIdentifier()),
        new("GUILang.GetPlatformLanguage", () => GUILang.GetPlatformLanguage()),
        new("MIXED_PANEL_ANALYTICS", () => "symbol defined"),
    ];

    /// <summary>
    /// Characters that would break or blur a line of the log are described, not written raw. A line
    /// end of carriage return and line feed becomes "2 elements: { 0x0d, 0x0a }".
    /// </summary>
    private static Fact[] RuntimeFacts() =>
    [
        new("Environment.MachineName", () => Environment.MachineName),
        new("Environment.OSVersion", () => Environment.OSVersion),
        new("Environment.ProcessorCount", () => Environment.ProcessorCount),
        new("Environment.SystemDirectory", () => Environment.SystemDirectory),
        new("Environment.Version", () => Environment.Version),
        new("Environment.NewLine", () => List(Encoding.ASCII.GetBytes(Environment.NewLine), code => $"0x{code:x2}")),
        new("BitConverter.IsLittleEndian", () => BitConverter.IsLittleEndian),
        new("Path.DirectorySeparatorChar", () => Path.DirectorySeparatorChar),
        new("Path.AltDirectorySeparatorChar", () => Path.AltDirectorySeparatorChar),
        new("Path.PathSeparator", () => Path.PathSeparator),
        new("Path.VolumeSeparatorChar", () => Path.VolumeSeparatorChar),
        new("Path.GetInvalidPathChars", () => List(Path.GetInvalidPathChars(), Quote)),
        new("Path.GetInvalidFileNameChars", () => List(Path.GetInvalidFileNameChars(), Quote)),
    ];

    /// <summary>
    /// A constant false and None say different things: false is an answer and is written as
    /// "False", None means that there is no value and is written as "[null]". A new key needs the
    /// one that is true of it. The active scene is the start option of that name, or the product's
    /// name when the option is null.
    /// </summary>
    private static Fact[] ProgramFacts() =>
    [
        // Never the link that the program was started with: it may hold a session.
        new("Application.absoluteURL", None),
        new("Application.backgroundLoadingPriority", None),
        new("Application.identifier", () => ServiceSettings.Current.PackageIdentifier),
        new("Application.cloudProjectId", None),
        new("Application.companyName", () => Product.Company),
        new("Application.dataPath", () => AppContext.BaseDirectory),
        new("Application.installMode", None),
        new("Application.internetReachability", () => NetworkInterface.GetIsNetworkAvailable()),
        new("Application.isConsolePlatform", () => false),
        new("Application.isEditor", () => false),
        new("Application.isMobilePlatform", () => false),
        new("Application.isPlaying", () => true),
        new("Application.persistentDataPath", () => Folders.Persistent),
        new("Application.platform", () => Device.Facts.Platform),
        new("Application.productName", () => Product.Name),
        new("Application.runInBackground", () => true),
        new("Application.sandboxType", None),
        new("Application.stackTraceLogType[LogType.Log]", None),
        new("Application.streamedBytes", None),
        new("Application.streamingAssetsPath", () => Folders.Shipped),
        new("Application.systemLanguage", () => Device.Facts.Locale),
        new("Application.targetFrameRate", () => App.TargetFrameRate),
        new("Application.temporaryCachePath", () => Folders.Cache),
        new("Application.engineVersion", () => typeof(App).Assembly.GetName().Version),
        new("Application.version", () => Build.Version),
        new("SceneManager.sceneCountInBuildSettings", None),
        new("SceneManager.GetActiveScene", () => Launch.Option("scene") ?? Product.Name),
        new("AudioSettings.driverCapabilities", None),
        new("AudioSettings.outputSampleRate", () => Sound.Frequency),
        new("AudioSettings.speakerMode", () => "Stereo"),
        new("Debug.isDebugBuild", () => Build.DebugBuild),
    ];

    /// <summary>
    /// Sizes come from two sources: width, height and the rendering size from PixelSize, the system
    /// size and the current resolution from Display.Size. With 1280 by 720 in the first and 1920 by
    /// 1080 in the second, Screen.width is 1280 while Screen.currentResolution is "1920 x 1080". If
    /// App.Host can't be read, the facts taken from it become null and the constants keep their
    /// values.
    /// </summary>
    private static Fact[] ScreenFacts() =>
    [
        new("Display.main.renderingHeight", () => App.Host.PixelSize.Y),
        new("Display.main.renderingWidth", () => App.Host.PixelSize.X),
        new("Display.main.systemHeight", () => App.Host.Display.Size.Y),
        new("Display.main.systemWidth", () => App.Host.Display.Size.X),
        new("Input.multiTouchEnabled", () => false),
        new("Input.touchSupported", None),
        new("Screen.autorotateToLandscapeLeft", () => false),
        new("Screen.autorotateToLandscapeRight", () => false),
        new("Screen.autorotateToPortrait", () => false),
        new("Screen.autorotateToPortraitUpsideDown", () => false),
        new("Screen.currentResolution", () => Resolution(App.Host.Display.Size)),
        new("Screen.dpi", () => App.Host.Dpi),
        new("Screen.dpiCorrected", () => DeviceClassManager.DeviceSpecifier.DPI),
        new("Screen.fullScreen", () => App.Host.Display.IsFullScreen),
        new("Screen.height", () => App.Host.PixelSize.Y),
        new("Screen.orientation", () => DeviceClassManager.CurrentOrientation),
        new("Screen.resolutions", () => List(App.Host.Display.Modes, Resolution)),
        new("Screen.sleepTimeout", () => ScreenSleep.IsAllowed ? "SystemSetting" : "NeverSleep"),
        new("Screen.width", () => App.Host.PixelSize.X),
    ];

    /// <summary>
    /// The unique identifier is a fixed text here; the device's own is reported under
    /// Diagnostics.GetDeviceUniqueId. The processor type is the architecture that the process runs
    /// as, so an x64 program emulated on an Arm64 machine reports X64.
    /// </summary>
    private static Fact[] SystemFacts() =>
    [
        new("SystemInfo.deviceModel", () => DeviceModelName),
        new("SystemInfo.deviceName", () => Environment.MachineName),
        new("SystemInfo.deviceType", () => DeviceType.Desktop),
        new("SystemInfo.deviceUniqueIdentifier", () => "n/a"),
        new("SystemInfo.graphicsDeviceID", None),
        new("SystemInfo.graphicsDeviceName", None),
        new("SystemInfo.graphicsDeviceType", () => App.Host.Display.Drawing),
        new("SystemInfo.graphicsDeviceVendor", None),
        new("SystemInfo.graphicsDeviceVendorID", None),
        new("SystemInfo.graphicsDeviceVersion", None),
        new("SystemInfo.graphicsMemorySize", None),
        new("SystemInfo.graphicsMultiThreaded", () => false),
        new("SystemInfo.graphicsShaderLevel", None),
        new("SystemInfo.maxTextureSize", None),
        new("SystemInfo.npotSupport", None),
        new("SystemInfo.operatingSystem", () => Device.Facts.System),
        new("SystemInfo.processorCount", () => Device.Facts.Processors),
        new("SystemInfo.processorFrequency", None),
        new("SystemInfo.processorType", () => RuntimeInformation.ProcessArchitecture),
        new("SystemInfo.supportedRenderTargetCount", None),
        new("SystemInfo.supports3DTextures", None),
        new("SystemInfo.supportsAccelerometer", () => false),
        new("SystemInfo.supportsComputeShaders", None),
        new("SystemInfo.supportsGyroscope", () => false),
        new("SystemInfo.supportsImageEffects", None),
        new("SystemInfo.supportsInstancing", None),
        new("SystemInfo.supportsLocationService", () => false),
        new("SystemInfo.supportsRawShadowDepthSampling", None),
        new("SystemInfo.supportsRenderToCubemap", None),
        new("SystemInfo.supportsShadows", None),
        new("SystemInfo.supportsSparseTextures", None),
        new("SystemInfo.supportsRenderTextures", () => true),
        new("SystemInfo.supportsStencil", () => true),
        new("SystemInfo.supportsVibration", () => false),
        new("SystemInfo.systemMemorySize", () => Device.Facts.MemoryMegabytes),
    ];

    /// <summary>
    /// Fixed width from the year down to the second, so comparing two texts compares their times.
    /// The format converts no time zone and drops fractions of a second.
    /// </summary>
    private static string Sortable(DateTime time) => time.ToString("u", CultureInfo.InvariantCulture);

    /// <summary>
    /// The casts cut fractions off and don't round: 1919.5 by 1080 gives "1919 x 1080".
    /// </summary>
    private static string Resolution(Vector2 size) => $"{(int)size.X} x {(int)size.Y}";

    /// <summary>
    /// A tab gives 0x09 and a bar gives '|'. The cast to int is needed because a char ignores the
    /// hexadecimal format and would be written as itself.
    /// </summary>
    private static string Quote(char character) => char.IsControl(character) ? $"0x{(int)character:x2}" : $"'{character}'";

    /// <summary>
    /// The doubled braces stand for single ones in the text, so an empty list gives "0 elements: {
    /// }". If describing one item throws, the whole fact becomes null, not just that item.
    /// </summary>
    private static string List<T>(IReadOnlyList<T> items, Func<T, string> describe) =>
        $"{items.Count} elements: {{ {string.Join(", ", items.Select(describe))} }}";

    /// <summary>
    /// Read may throw and is meant to be called only within the try of GetProperties. The order of
    /// the two parameters matters there, since the loop takes the record apart by position.
    /// </summary>
    private sealed record Fact(string Key, Func<object?> Read);
}
