namespace Norvi.shared.models;

/// <summary>Describes the running build; sent with sign-in, diagnostics and error reports.</summary>
public class BuildInfo(eServiceHost hostEnvironment)
{
    public static readonly string ConstantBuildCommit = BuildStamps.Revision;
    public static readonly string ConstantBuildBranch = BuildStamps.Get("BuildBranch");
    public static readonly string ConstantBuildMachine = BuildStamps.Get("BuildMachine");
    public static readonly string ConstantMachineId = BuildStamps.Get("MachineId");
    public static readonly string ConstantMachineName = BuildStamps.Get("MachineName");
    public static readonly int ConstantVersionMajor = BuildStamps.Version.Major;
    public static readonly int ConstantVersionMinor = BuildStamps.Version.Minor;
    public static readonly int? ConstantVersionPatch = BuildStamps.Version.Build is >= 0 and var patch ? patch : null;

#if DEBUG
    private const bool IsDebugBuild = true;
#else
    private const bool IsDebugBuild = false;
#endif

    public bool DebugBuild { get; init; } = IsDebugBuild;
    public eBuildPlatform BuildPlatform { get; init; } = PlatformOfBuild();

    /// <summary>The server environment that the build talks to.</summary>
    public eServiceHost HostEnvironment { get; init; } = hostEnvironment;

    public RuntimePlatform RuntimePlatform { get; init; } = PlatformAtRunTime();
    public string Version { get; init; } = VersionText(ConstantVersionMajor, ConstantVersionMinor, ConstantVersionPatch);
    public string BuildCommit { get; init; } = ConstantBuildCommit;
    public string BuildBranch { get; init; } = ConstantBuildBranch;
    public string BuildMachineId { get; init; } = ConstantMachineId;

    public override string ToString() => string.Join(
        Environment.NewLine,
        $"Version: {Version}",
        $"BuildBranch: {BuildBranch}",
        $"BuildCommit: {BuildCommit}",
        $"HostEnvironment: {HostEnvironment}",
        $"DebugBuild: {DebugBuild}",
        $"BuildMachineId: {BuildMachineId}",
        $"BuildPlatform: {BuildPlatform}",
        $"RuntimePlatform: {RuntimePlatform}");

    internal static string VersionText(int major, int minor, int? patch) =>
        patch is { } number ? $"{major}.{minor}.{number}" : $"{major}.{minor}";

    private static eBuildPlatform PlatformOfBuild() =>
        OperatingSystem.IsWindows() ? eBuildPlatform.StandaloneWindows64
        : OperatingSystem.IsMacOS() ? eBuildPlatform.StandaloneOSX64
        : eBuildPlatform.Unknown;

    private static RuntimePlatform PlatformAtRunTime() =>
        OperatingSystem.IsLinux() ? RuntimePlatform.Linux
        : OperatingSystem.IsWindows() ? RuntimePlatform.Windows
        : OperatingSystem.IsMacOS() ? RuntimePlatform.MacOS
        : RuntimePlatform.Unknown;
}
