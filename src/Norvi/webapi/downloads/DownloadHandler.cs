using System.Text;

namespace Norvi.util.web;

/// <summary>Takes the body of a simple download.</summary>
public abstract class DownloadHandler
{
    public byte[] Data { get; internal set; } = [];

    public string Text => Encoding.UTF8.GetString(Data);

    internal abstract long LongestContent { get; }
}

/// <summary>For documents that are read as a whole.</summary>
public class DownloadHandlerBuffer : DownloadHandler
{
    internal override long LongestContent => HttpTransfer.JsonLimit;
}

/// <summary>For bundles of content.</summary>
public class DownloadHandlerAssetBundle : DownloadHandler
{
    internal override long LongestContent => Array.MaxLength;
}
