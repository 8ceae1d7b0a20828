namespace Norvi.app.assetmanagement;

/// <summary>How large an asset was and how long it took. Whoever works on a request adds what it knows.</summary>
public sealed class AssetMetrics
{
    /// <summary>In bytes, as it was transferred.</summary>
    public long AssetSize;

    public double DownloadMilliseconds;
    public double WriteMilliseconds;
    public double CreateMilliseconds;

    public override string ToString() =>
        $"Asset size {AssetSize:n0} bytes, downloaded in {DownloadMilliseconds:n0} ms, "
        + $"written in {WriteMilliseconds:n0} ms, created in {CreateMilliseconds:n0} ms";
}
