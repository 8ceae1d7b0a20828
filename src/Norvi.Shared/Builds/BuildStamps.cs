using System.Reflection;

namespace Norvi.shared.models;

/// <summary>What the build wrote into the assembly about itself.</summary>
internal static class BuildStamps
{
    private static readonly Assembly Stamped = typeof(BuildStamps).Assembly;

    private static readonly string[] VersionAndRevision =
        Stamped.GetCustomAttribute<AssemblyInformationalVersionAttribute>()!.InformationalVersion.Split('+', 2);

    public static Version Version { get; } = Version.Parse(VersionAndRevision[0]);

    /// <summary>The source revision; empty when the sources were not built from a repository.</summary>
    public static string Revision => VersionAndRevision.ElementAtOrDefault(1) ?? "";

    /// <summary>A value that the project file stamps under this name.</summary>
    public static string Get(string name) =>
        Stamped.GetCustomAttributes<AssemblyMetadataAttribute>().First(stamp => stamp.Key == name).Value ?? "";
}
