namespace Norvi.util.webapi.controllers;

/// <summary>What a call asks of its reply. Bodies of requests are never compressed.</summary>
[Flags]
public enum CompressionMode
{
    None = 0,

    [Obsolete("Request compression is not yet supported.", error: true)]
    ContentCompression = 1,

    AcceptCompression = 2,
}

public enum RequestPriority
{
    Normal = 0,

    /// <summary>Sent before all others, and without waiting for the server's clock.</summary>
    High = 1,
}
