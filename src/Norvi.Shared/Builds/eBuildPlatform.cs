namespace Norvi.shared.models;

/// <summary>The platforms that a build can be made for.</summary>
public enum eBuildPlatform
{
    Unknown = 0,
    Android = 1,
    iOS = 2,
    StandaloneOSX = 3,
    StandaloneOSX64 = 4,
    StandaloneWindows = 5,
    StandaloneWindows64 = 6,
    WebGL = 7,
    Server = 8,
}
