using System.Text.RegularExpressions;

namespace Norvi.shared.core;

/// <summary>
/// What a signature covers, in the one form that both sides of a call can build: the client from the request
/// it is about to send, the service from the raw request it has received and the headers that the client names.
/// </summary>
public sealed partial class CanonicalRequest(IEnumerable<KeyValuePair<string, string>> headers)
{
    private readonly SortedDictionary<string, string> headers = Sort(headers);

    public required string Method { get; init; }

    /// <summary>The escaped path, at least "/".</summary>
    public required string Path { get; init; }

    /// <summary>The escaped query with its "?"; empty for none.</summary>
    public required string Query { get; init; }

    /// <summary>The moment of signing, as its header has it.</summary>
    public required string RequestDate { get; init; }

    public required string Nonce { get; init; }

    /// <summary>Hex SHA-256 of the body, also of an empty one.</summary>
    public required string ContentHash { get; init; }

    /// <summary>The names of the signed headers in their order, joined by ";".</summary>
    public string HeaderNames => string.Join(';', headers.Keys.Select(name => name.ToLowerInvariant()));

    public string ComputeSignature(Credentials credentials)
    {
        var request = string.Join('\n', Method, Path, GetParameters(credentials), GetHeaders(), HeaderNames, ContentHash);
        var toSign = string.Join('\n', ApiSigner.AlgorithmTag, RequestDate, Nonce, SHA256.GetSHA256Hash(request));
        var signingKey = SHA256.GetHMACSHA256Hash(Nonce, ApiSigner.SchemeName + credentials.SecretKey);
        return SHA256.GetHMACSHA256Hash(toSign, signingKey);
    }

    private static SortedDictionary<string, string> Sort(IEnumerable<KeyValuePair<string, string>> headers)
    {
        var sorted = new SortedDictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, value) in headers) sorted.Add(name, value);
        sorted.Remove(HttpHeaderKeys.Authorization);
        return sorted;
    }

    private string GetHeaders() =>
        string.Concat(headers.Select(header => $"{header.Key.ToLowerInvariant()}:{CompressWhitespace(header.Value)}\n"));

    private static string CompressWhitespace(string value) =>
        value.Contains(' ') ? WhitespaceRegex().Replace(value, " ").Trim() : value;

    private string GetParameters(Credentials credentials)
    {
        var parameters = new SortedDictionary<string, string?>(StringComparer.Ordinal);
        foreach (var (key, value) in SplitQuery()) parameters.Add(key, value);
        parameters.Add(ApiSigner.XApiAlgorithm, ApiSigner.AlgorithmTag);
        parameters.Add(ApiSigner.XApiCredentials, credentials.AccessKey);
        parameters.Add(ApiSigner.XApiRequestDateHeader, RequestDate);
        parameters.Add(ApiSigner.XApiSignedHeaders, HeaderNames);
        return string.Join('&', parameters.Select(parameter => string.IsNullOrEmpty(parameter.Value)
            ? UrlText.Encode(parameter.Key)
            : $"{UrlText.Encode(parameter.Key)}={UrlText.Encode(parameter.Value)}"));
    }

    private IEnumerable<(string Key, string? Value)> SplitQuery()
    {
        var pieces = (Query.Length > 0 ? Query[1..] : "").Split('&', ';');
        var count = pieces[^1].Length == 0 ? pieces.Length - 1 : pieces.Length;
        return pieces.Take(count)
            .Select(piece => piece.Split('='))
            .Select(parts => (parts[0], parts.Length == 2 ? parts[1] : null));
    }

    [GeneratedRegex(@"\s+")]
    private static partial Regex WhitespaceRegex();
}
