namespace Norvi.app.assetmanagement;

/// <summary>What an extraction went through.</summary>
public sealed class BundleMetrics
{
    /// <summary>All entries of the zip, those left out too.</summary>
    public int TotalFileCount;

    public int ExtractedFileCount;

    /// <summary>In bytes, of the entries taken.</summary>
    public long CompressedSize;

    public long UncompressedSize;

    /// <summary>The time of the digest check.</summary>
    public double ReadMilliseconds;

    public double WriteMilliseconds;

    public override string ToString() => ExtractedFileCount != 0 || CompressedSize != 0
        ? $"Extracted {CompressedSize:n0} bytes compressed, {UncompressedSize:n0} bytes uncompressed "
            + $"in {ExtractedFileCount} of {TotalFileCount} files, "
            + $"read in {ReadMilliseconds:n0} ms, written in {WriteMilliseconds:n0} ms"
        : $"Retrieved {UncompressedSize:n0} bytes in {TotalFileCount} files, read in {ReadMilliseconds:n0} ms";
}
