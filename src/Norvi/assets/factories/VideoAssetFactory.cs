/*
 * Wraps the path that the data source gives for a key in a VideoAsset, without checking that a
 * file is there.
 */
namespace Norvi.app.assetmanagement;

/// <summary>Names the files of videos. Players open them.</summary>
public sealed class VideoAssetFactory : IAssetFactory<VideoAsset>
{
    public AssetCreated<VideoAsset> Create(IAssetRequest<VideoAsset> assetRequest) =>
        new(assetRequest, new VideoAsset(assetRequest.dataSource.GetPath(assetRequest.key)!));

    /// <summary>
    /// The config is ignored. Without the cast this overload would call itself endlessly.
    /// </summary>
    public AssetCreated<VideoAsset> Create<TConfig>(IAssetRequest<VideoAsset, TConfig> assetRequest) where TConfig : class =>
        Create((IAssetRequest<VideoAsset>)assetRequest);

    /// <summary>Nothing is held.</summary>
    public void Destroy(VideoAsset? asset) { }
}
