namespace Norvi.app.assetmanagement;

/// <summary>A video of a language bundle. Players open it by its path.</summary>
public sealed class VideoAsset(string path)
{
    public string Path { get; } = path;
}
