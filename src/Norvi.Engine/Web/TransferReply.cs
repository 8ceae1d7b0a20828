using System.IO.Compression;

namespace Norvi.Engine;

/// <summary>What came of a transfer.</summary>
/// <param name="Status">0 when nobody answered.</param>
/// <param name="Error">Empty for a whole reply with a success status.</param>
internal sealed record TransferReply(int Status, Uri? Address, IReadOnlyDictionary<string, string> Headers, byte[] Content, string Error)
{
    public static readonly TransferReply None = new(0, null, new Dictionary<string, string>(), [], "");

    /// <summary>Reads a reply to its end.</summary>
    /// <param name="incoming">The body as it was sent.</param>
    /// <param name="lengthLimit">For the body after inflation.</param>
    /// <param name="targetFile">Takes the body of a successful reply; null for none.</param>
    public static async Task<TransferReply> Read(
        HttpResponseMessage response, Stream incoming, long lengthLimit, string? targetFile, CancellationToken cancellation)
    {
        var length = response.Content.Headers.ContentLength;
        var headers = ReadHeaders(response);
        if (headers.TryGetValue("Content-Encoding", out var encoding) && encoding.Equals("gzip", StringComparison.OrdinalIgnoreCase))
        {
            incoming = new GZipStream(incoming, CompressionMode.Decompress);
            // Both describe the body as it was sent, which nobody gets to see.
            headers.Remove("Content-Encoding");
            headers.Remove("Content-Length");
            length = null;
        }
        await using var _ = incoming;

        var body = new LimitedBody(incoming, length, lengthLimit);
        byte[] content = [];
        if (response.IsSuccessStatusCode && targetFile is not null) await body.Save(targetFile, cancellation);
        else content = await body.Read(cancellation);

        var status = $"{(int)response.StatusCode} {response.ReasonPhrase}".TrimEnd();
        headers["Status"] = $"HTTP/{response.Version} {status}";
        return new TransferReply((int)response.StatusCode, response.RequestMessage?.RequestUri, headers, content, response.IsSuccessStatusCode ? "" : status);
    }

    private static Dictionary<string, string> ReadHeaders(HttpResponseMessage response)
    {
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, values) in response.Headers.NonValidated) headers[name] = values.ToString();
        foreach (var (name, values) in response.Content.Headers.NonValidated) headers[name] = values.ToString();
        return headers;
    }
}
