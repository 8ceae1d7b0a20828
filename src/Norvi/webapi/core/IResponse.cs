using System.Net;

namespace Norvi.util.webapi.core;

/// <summary>What a server answered.</summary>
public interface IHttpResponse
{
    Uri? Url { get; }
    long ContentLength { get; }
    string? ContentType { get; }
    string? ContentEncoding { get; }

    /// <summary>0 when nobody answered.</summary>
    HttpStatusCode StatusCode { get; }

    bool IsSuccessStatusCode { get; }

    /// <summary>Header values by name, letter case aside.</summary>
    IReadOnlyDictionary<string, string> Headers { get; }

    byte[]? ResponseBody { get; }
}

/// <summary>A response with what went wrong on its way.</summary>
public interface IResponse
{
    AggregateException? Exceptions { get; }

    /// <summary>When the answer was complete; the maximum date until then.</summary>
    DateTime ResponseCompleted { get; }

    void AddException(Exception exception);

    /// <summary>Completes when the response is ready for use.</summary>
    Task GetResponse();

    /// <summary>A stream over the body, or null when there is none.</summary>
    Stream? OpenResponse();
}
