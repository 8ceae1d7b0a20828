namespace Norvi.shared.core;

/// <summary>What a signer sees of a request.</summary>
public interface IHttpRequest
{
    string? ClientIPAddress { get; }
    string HttpMethod { get; }
    Uri RequestUrl { get; }

    /// <summary>Header values by name; the names compare without regard to case.</summary>
    IDictionary<string, string> Headers { get; }

    byte[]? RequestContent { get; }
}
