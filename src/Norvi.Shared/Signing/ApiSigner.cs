/*
 * Signs a request in place by completing its headers and then computing a signature over them. The
 * public Sign draws a nonce and hands over to the internal overload, which sets host, date and
 * body hash, lets CanonicalRequest derive the signature and writes it to the Authorization header.
 * The order matters, because CanonicalRequest copies the headers when it is constructed: one set
 * later would not be signed.
 */
using System.Globalization;

namespace Norvi.shared.core;

/// <summary>Signs calls of the web API with a key that is never sent.</summary>
public class ApiSigner : AbstractSigner
{
    public const string XApiSignature = "X-Api-Signature";
    public const string XApiAlgorithm = "X-Api-Algorithm";
    public const string XApiCredentials = "X-Api-Credentials";
    public const string XApiSignedHeaders = "X-Api-Signed-Headers";
    public const string XApiRequestDateHeader = "X-Api-Request-Date";
    public const string XApiContentHashHeader = "X-Api-Content-Hash";
    public const string ISO8601DateTimeFormatString = "yyyyMMddTHHmmssZ";
    public const int NonceLength = 32;
    public const string SchemeName = "API1";
    public const string AlgorithmName = "HMAC-SHA256";
    public const string AlgorithmTag = SchemeName + "-" + AlgorithmName;

    /// <summary>Adds the signing headers, replacing those of an earlier signature.</summary>
    public override void Sign(IHttpRequest request, Credentials credentials) =>
        Sign(request, credentials, Utility.GetRandomHexString(NonceLength));

    public override bool Verify(IHttpRequest request, CredentialsStore credentialsStore) => throw new NotSupportedException();

    /// <summary>
    /// With the nonce given, the same request, clock reading and keys yield the same signature.
    /// </summary>
    internal void Sign(IHttpRequest request, Credentials credentials, string nonce)
    {
        ArgumentNullException.ThrowIfNull(request);
        ArgumentNullException.ThrowIfNull(credentials);
        if (credentials.IsEmpty) throw new InvalidOperationException("Cannot sign request with empty Credentials");

        var headers = request.Headers;
        headers.Remove(HttpHeaderKeys.Authorization);
        // A host that is already set is kept. Authority includes the port only when it is not the
        // scheme's default.
        headers.TryAdd(HttpHeaderKeys.Host, request.RequestUrl.Authority);
        var date = TimeProvider.UtcNow.ToString(ISO8601DateTimeFormatString, CultureInfo.InvariantCulture);
        headers[XApiRequestDateHeader] = date;
        // A missing body is hashed as zero bytes, so the header is set for requests without
        // content too.
        var contentHash = SHA256.GetSHA256Hash(request.RequestContent ?? []);
        headers[XApiContentHashHeader] = contentHash;

        var signed = new CanonicalRequest(headers)
        {
            Method = request.HttpMethod,
            Path = request.RequestUrl.AbsolutePath,
            Query = request.RequestUrl.Query,
            RequestDate = date,
            Nonce = nonce,
            ContentHash = contentHash,
        };
        var signature = signed.ComputeSignature(credentials);
        // The nonce and the header names travel beside the signature, since it cannot be
        // recomputed without them.
        headers[HttpHeaderKeys.Authorization] =
            $"{AlgorithmTag} Credential={credentials.AccessKey}/{nonce},SignedHeaders={signed.HeaderNames},Signature={signature}";
    }
}
