/*
 * Checks that ApiSigner gives a request the exact signature that the service expects, and which
 * differences between requests change it. Requests are built by Get or directly, signed through
 * the Sign helper with a fixed nonce and a fixed clock, and compared by the signature cut from the
 * Authorization header. With time and nonce held still, two signatures differ only if the signed
 * content differs. The remaining tests cover refused queries, repeated signing, missing
 * credentials and the lookup of keys.
 */
using System.Globalization;
using System.Text;
using Norvi.shared.core;

namespace Norvi.Tests.Shared;

public class ApiSignerTests
{
    /// <summary>
    /// Fixed so that signatures can be repeated and compared with literals. Calls that leave the
    /// nonce out get a different one each time.
    /// </summary>
    private const string Nonce = "0000000000000000000000000000000000000000000000000000000000000001";
    private static readonly Credentials Keys = new("ABCDEFGHIJ0123456789", "abcdefghijklmnopqrstuvwxyzABCDEFGHIJ0123", null);

    private readonly ApiSigner signer = new() { TimeProvider = new Noon() };

    private sealed class Noon : ITimeProvider
    {
        public TimeSpan? Delta => TimeSpan.Zero;
        /// <summary>
        /// The date header is made from this moment and comes out as 20260102T030405Z.
        /// </summary>
        public DateTime UtcNow => new(2026, 1, 2, 3, 4, 5, DateTimeKind.Utc);
        public void Reset() { }
    }

    private sealed class Request(string method, string url, string? body = null) : IHttpRequest
    {
        public string? ClientIPAddress => null;
        public string HttpMethod => method;
        public Uri RequestUrl { get; } = new(url);
        public byte[]? RequestContent { get; } = body is null ? null : Encoding.UTF8.GetBytes(body);
        /// <summary>
        /// Header names ignore case, so a "HOST" set by a test and the "host" read back are one
        /// entry.
        /// </summary>
        public IDictionary<string, string> Headers { get; } = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);

        public Request With(params (string Name, string Value)[] headers)
        {
            foreach (var (name, value) in headers) Headers[name] = value;
            return this;
        }

        /// <summary>
        /// Valid only after signing, since the header is missing before. The signature is the last
        /// part of the header, so what follows "Signature=" is the whole value.
        /// </summary>
        public string Signature => Headers["Authorization"].Split("Signature=")[1];
    }

    private static Request Get(string url) =>
        new Request("GET", url).With(("Accept", "application/json"), ("X-Client-Version", "3.8.9"));

    private string Sign(Request request, string nonce = Nonce)
    {
        signer.Sign(request, Keys, nonce);
        return request.Signature;
    }

    [Theory]
    [InlineData("")]
    [InlineData("th-TH")]
    [InlineData("tr-TR")]
    public void The_service_and_the_client_agree_on_signatures(string culture)
    {
        // Thai culture counts years by another calendar and Turkish culture changes the case of
        // "i" differently. The literals below stay the same for all rows, so neither may leak into
        // dates or lowered header names.
        CultureInfo.CurrentCulture = new CultureInfo(culture);
        var post = new Request(
            "POST",
            "http://localhost:5080/userProfile/read_user_profile",
            """{"Token":"00000000-0000-0000-0000-000000000000"}""")
            .With(
                ("Content-Type", "application/json; charset=utf-8"),
                ("Accept", "application/json"),
                ("X-Client-Version", "3.8.9"));
        var get = Get("http://localhost:5080/userProfile/get_reminder");

        Assert.Equal("b0c42baa37cee5edc327accea44ccc908582bd0e10a6f695049aa014b9919657", Sign(post));
        Assert.Equal("17f5651e8b3ed667da5f2e36594c91789dde812383c356f28771661c4a2b65a8", Sign(get));
        // The signed header names appear in lower case and in alphabetical order, and include the
        // host and the x-api headers that the signer added itself.
        Assert.Equal(
            "API1-HMAC-SHA256 Credential=ABCDEFGHIJ0123456789/" + Nonce +
            ",SignedHeaders=accept;host;x-api-content-hash;x-api-request-date;x-client-version,Signature=" + get.Signature,
            get.Headers["Authorization"]);
        Assert.Equal("localhost:5080", get.Headers["host"]);
        Assert.Equal("20260102T030405Z", get.Headers["X-Api-Request-Date"]);
    }

    /// <summary>The second address or header value signs like the first, or must not.</summary>
    [Theory]
    [InlineData("?b=2&a=1", "?a=1;b=2", true)]
    [InlineData("?a=1", "?a=1&", true)]
    [InlineData("?a", "?a=b=c", true)]
    [InlineData("?a=", "?a", true)]
    [InlineData("", "?", true)]
    [InlineData("?a=1", "?A=1", false)]
    [InlineData("?a=1", "?a=2", false)]
    [InlineData("?a=1", "?a=1&&", false)]
    public void The_order_of_a_query_does_not_count_but_its_content_does(string first, string second, bool same)
    {
        // In the first row "b=2&a=1" and "a=1;b=2" agree, because the parameters are put in order
        // and a semicolon separates them like an ampersand. Names keep their case, so "a" and "A"
        // differ.
        Assert.Equal(same, Sign(Get("http://host/x" + first)) == Sign(Get("http://host/x" + second)));
    }

    [Theory]
    [InlineData("a b", " a \t b ", true)]
    [InlineData("a b", "a\tb", false)]
    [InlineData("a b", "ab", false)]
    public void Runs_of_white_space_in_a_header_count_as_one_space(string first, string second, bool same)
    {
        // Only the header value varies, so a different signature can come from nothing else.
        // Spaces around the value are dropped and a run with spaces shrinks to one, but a lone tab
        // is not taken for a space.
        string SignWith(string value) => Sign(Get("http://host/").With(("User-Agent", value)));

        Assert.Equal(same, SignWith(first) == SignWith(second));
    }

    [Theory]
    [InlineData("?a=1&a=2")]
    [InlineData("?X-Api-Credentials=forged")]
    public void A_query_that_could_stand_in_for_a_signed_value_is_refused(string query)
    {
        // A repeated name and a name used by the signing scheme itself both raise an error instead
        // of being signed.
        Assert.Throws<ArgumentException>(() => Sign(Get("http://host/" + query)));
    }

    [Fact]
    public void Signing_again_replaces_the_signature_and_keeps_the_host()
    {
        var request = Get("https://host/").With(("HOST", "other"));
        signer.Sign(request, Keys);
        var first = request.Signature;
        // The clock stands still, so the new nonce alone makes this signature differ from the
        // first.
        signer.Sign(request, Keys);

        Assert.NotEqual(first, request.Signature);
        Assert.Equal("other", request.Headers["host"]);
        // Splitting at '/' and ',' leaves the nonce at index 1, between the access key and
        // SignedHeaders. Signing once more with it must give the same signature, which shows that
        // headers left from earlier signing do not feed into the new one.
        Assert.Equal(request.Signature, Sign(request, request.Headers["Authorization"].Split('/', ',')[1]));
    }

    [Fact]
    public void Without_credentials_nothing_is_signed()
    {
        var request = Get("https://host/");

        // Both arguments are null here, and the request is the one reported, so it is checked
        // first.
        Assert.Equal("request", Assert.Throws<ArgumentNullException>(() => signer.Sign(null!, null!)).ParamName);
        Assert.Equal("credentials", Assert.Throws<ArgumentNullException>(() => signer.Sign(request, null!)).ParamName);
        var fault = Assert.Throws<InvalidOperationException>(() => signer.Sign(request, Credentials.Empty));
        Assert.Equal("Cannot sign request with empty Credentials", fault.Message);
        // Only the two headers that Get sets are present, so the failed attempts left nothing
        // behind on the request.
        Assert.Equal(2, request.Headers.Count);
    }

    [Fact]
    public void The_configured_keys_are_found_by_their_exact_access_key()
    {
        var made = Credentials.NewCredentials();
        var store = new Norvi.util.webapi.platform.BuiltInCredentialsStore(made.AccessKey!, made.SecretKey!);

        Assert.Matches("^[0-9A-Z]{20}$", made.AccessKey);
        Assert.Matches("^[0-9a-zA-Z]{40}$", made.SecretKey);
        Assert.Equal(made.SecretKey, store.GetCredentials(made.AccessKey!)!.SecretKey);
        // The lookup respects case: "Key" does not find "KEY", and the answer is null rather than
        // an exception.
        Assert.Null(new Norvi.util.webapi.platform.BuiltInCredentialsStore("KEY", "secret").GetCredentials("Key"));
    }
}
