namespace Norvi.app.assetmanagement;

/// <summary>Settings of a picture. None of them changes it: its file gives its size, and an image decides about tiling.</summary>
public sealed class TextureConfig
{
    public int width { get; set; }
    public int height { get; set; }
    public TextureWrapMode wrapMode { get; set; }
}
