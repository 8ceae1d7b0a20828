using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Norvi.Service.Hosting;

/// <summary>Checks that a call comes, unchanged and lately, from an application that has the keys.</summary>
internal sealed partial class RequestVerifier(ServiceKeys keys, TimeProvider time)
{
    private static readonly TimeSpan ClockTolerance = TimeSpan.FromMinutes(15);

    /// <summary>Judges the headers alone, so that nothing is read of a call that nobody has signed.</summary>
    /// <returns>Why the call is refused, or null.</returns>
    public string? FindFault(HttpRequest request, Signing signing)
    {
        var parts = AuthorizationRegex().Match(request.Headers.Authorization.ToString());
        if (!parts.Success) return "The call is not signed.";
        if (!Password.SafeEquals(keys.AccessKey, parts.Groups["key"].Value)) return "The access key is unknown.";

        var date = request.Headers[ApiSigner.XApiRequestDateHeader].ToString();
        if (!TryReadDate(date, out var signed)) return "The date is missing.";
        if (signing != Signing.WithoutDate && (time.GetUtcNow().UtcDateTime - signed).Duration() > ClockTolerance)
            return "The call was signed too long ago, or by another clock.";

        var contentHash = request.Headers[ApiSigner.XApiContentHashHeader].ToString().ToLowerInvariant();
        return TryCompute(request, parts, date, contentHash, out var signature)
            && Password.SafeEquals(signature, parts.Groups["signature"].Value)
                ? null
                : "The signature is wrong.";
    }

    /// <summary>Whether the body is the one that the headers were signed for.</summary>
    public static bool IsSigned(HttpRequest request, byte[] body) => string.Equals(
        request.Headers[ApiSigner.XApiContentHashHeader], SHA256.GetSHA256Hash(body), StringComparison.OrdinalIgnoreCase);

    /// <summary>Whether the call has to stand up to its signature.</summary>
    public static bool IsSigned(HttpRequest request, Signing signing) => signing switch
    {
        Signing.None => false,
        Signing.Optional => request.Headers.Authorization.Count > 0,
        _ => true,
    };

    private bool TryCompute(HttpRequest request, Match parts, string date, string contentHash, [NotNullWhen(true)] out string? signature)
    {
        signature = null;
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var name in parts.Groups["headers"].Value.Split(';'))
        {
            if (!request.Headers.TryGetValue(name, out var value) || !headers.TryAdd(name, value.ToString())) return false;
        }

        // The target as it came: decoded and encoded again it might differ from what was signed.
        var target = request.HttpContext.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget;
        var query = target.IndexOf('?');
        var canonical = new CanonicalRequest(headers)
        {
            Method = request.Method,
            Path = query < 0 ? target : target[..query],
            Query = query < 0 ? "" : target[query..],
            RequestDate = date,
            Nonce = parts.Groups["nonce"].Value,
            ContentHash = contentHash,
        };
        try
        {
            signature = canonical.ComputeSignature(new Credentials(keys.AccessKey, keys.SecretKey, null));
            return true;
        }
        catch (ArgumentException)
        {
            // The query names an argument twice, which no client signs.
            return false;
        }
    }

    private static bool TryReadDate(string text, out DateTime date) => DateTime.TryParseExact(
        text,
        ApiSigner.ISO8601DateTimeFormatString,
        CultureInfo.InvariantCulture,
        DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal,
        out date);

    [GeneratedRegex("^" + ApiSigner.AlgorithmTag + " Credential=(?<key>[^/,]+)/(?<nonce>[^,]+),"
        + "SignedHeaders=(?<headers>[^,]+),Signature=(?<signature>[0-9A-Fa-f]+)$")]
    private static partial Regex AuthorizationRegex();
}
