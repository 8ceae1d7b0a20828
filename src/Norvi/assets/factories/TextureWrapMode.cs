namespace Norvi.app.assetmanagement;

/// <summary>What a picture shows beyond its edges.</summary>
public enum TextureWrapMode
{
    Repeat = 0,
    Clamp = 1,
    Mirror = 2,
    MirrorOnce = 3,
}
