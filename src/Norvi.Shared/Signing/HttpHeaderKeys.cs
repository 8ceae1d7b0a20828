/*
 * Collects fixed spellings of HTTP method and header names, so that code which sets, removes or
 * signs a header uses one text for it.
 */
namespace Norvi.shared.core;

/// <summary>Names of methods and headers as the web client writes them.</summary>
public static class HttpHeaderKeys
{
    public const string GetMethod = "GET";
    public const string PostMethod = "POST";
    public const string Accept = "Accept";
    public const string AcceptEncoding = "Accept-Encoding";
    /// <summary>
    /// Carries the signature, so it is taken out before the other headers are signed.
    /// </summary>
    public const string Authorization = "Authorization";
    public const string ContentType = "Content-Type";
    public const string ContentLength = "Content-Length";
    public const string ContentEncoding = "Content-Encoding";
    public const string ContentDisposition = "Content-Disposition";
    public const string Date = "Date";
    public const string Expires = "Expires";
    /// <summary>
    /// In lower case, as signed header names are; a request's header dictionary finds it in any
    /// case.
    /// </summary>
    public const string Host = "host";
    public const string Status = "Status";
    public const string UserAgent = "User-Agent";
    public const string MSHttpContext = "MS_HttpContext";
    public const string WWWAuthenticate = "WWW-Authenticate";
    public const string XClientVersion = "X-Client-Version";
}
