namespace Norvi.app.assetmanagement;

/// <summary>Where the data of assets lives.</summary>
public interface IAssetDataSource
{
    /// <summary>Whether the data is on the device, ready to be used.</summary>
    bool Exists(string key);

    /// <summary>Where the data can be fetched.</summary>
    Uri GetUrl(string key);

    /// <summary>The local file that fetched data is written to and read from.</summary>
    string? GetPath(string key);
}
