namespace Norvi.Plugins.WebGL;

/// <summary>What the bridges to a browser page answer where there is none.</summary>
internal static class BrowserPage
{
    public static PlatformNotSupportedException Missing(string bridge) => new($"{bridge} is only supported on WebGL running in a browser.");
}
