namespace Norvi.app.assetmanagement;

/// <summary>Which extracted bundles a topic was last played from, and how many bytes they held. Kept in a file.</summary>
public sealed class BundleFileList
{
    public string? CommonBundlePath { get; set; }
    public string? LanguageBundlePath { get; set; }
    public long CommonBundleSize { get; set; }
    public long LanguageBundleSize { get; set; }
}
