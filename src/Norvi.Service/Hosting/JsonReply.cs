using System.IO.Compression;
using System.Text;
using Microsoft.AspNetCore.Http;
using JsonSerializer = Norvi.util.webapi.platform.JsonSerializer;

namespace Norvi.Service.Hosting;

/// <summary>A record as the body of a reply, compressed for callers that ask for it.</summary>
internal sealed class JsonReply(object record) : IResult
{
    /// <summary>Below it compression saves nothing that counts.</summary>
    private const int SmallestCompressed = 1024;

    public async Task ExecuteAsync(HttpContext context)
    {
        var body = Encoding.UTF8.GetBytes(new JsonSerializer().Serialize(record)!);
        var response = context.Response;
        response.ContentType = "application/json; charset=utf-8";
        var takesGzip = context.Request.Headers.AcceptEncoding.ToString().Contains("gzip", StringComparison.OrdinalIgnoreCase);
        if (takesGzip && body.Length >= SmallestCompressed)
        {
            response.Headers.ContentEncoding = "gzip";
            body = Compress(body);
        }
        response.ContentLength = body.Length;
        await response.Body.WriteAsync(body);
    }

    private static byte[] Compress(byte[] body)
    {
        using var compressed = new MemoryStream();
        using (var gzip = new GZipStream(compressed, CompressionLevel.Fastest)) gzip.Write(body);
        return compressed.ToArray();
    }
}
