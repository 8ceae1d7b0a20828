namespace Norvi.app.assetmanagement;

/// <summary>There is no factory for a type of asset.</summary>
public sealed class FactoryNotSupportedException(
    Type assetType, string message = "No default factory found for this asset type.", Exception? innerException = null)
    : Exception(message, innerException)
{
    public Type AssetType { get; } = assetType;
}
