using System.Net;
using System.Text;
using System.Text.Json.Nodes;
using Norvi.shared.core;
using JsonSerializer = Norvi.util.webapi.platform.JsonSerializer;

namespace Norvi.Tests.Service;

/// <summary>Signs calls like the application, with the keys and the address that the service has written into a file of settings.</summary>
public sealed class ServiceClient(string settingsFile, ITimeProvider time) : IDisposable
{
    public HttpClient Http { get; } = new(new HttpClientHandler { AllowAutoRedirect = false, UseProxy = false });

    /// <summary>Calls the service and reads the record that it answers with.</summary>
    /// <exception cref="HttpRequestException">There was no answer, or none with status 200.</exception>
    public async Task<T> Call<T>(string path, object? record) where T : class
    {
        var (status, text) = await Send(path, new JsonSerializer().Serialize(record));
        return status == HttpStatusCode.OK ? new JsonSerializer().Deserialize<T>(text)! : throw new HttpRequestException($"{path}: {(int)status}");
    }

    /// <summary>Sends a signed call: a body makes it a POST.</summary>
    /// <param name="path">The path of the call, without a slash before it.</param>
    /// <param name="body">JSON, or null.</param>
    /// <param name="spoil">Changes the headers after they were signed.</param>
    public async Task<(HttpStatusCode Status, string Text)> Send(string path, string? body, Action<IDictionary<string, string>>? spoil = null)
    {
        var settings = JsonNode.Parse(await File.ReadAllTextAsync(settingsFile))!;
        var call = new SignedCall(new Uri(new Uri((string)settings["LIVE_API"]!), path), body is null ? null : Encoding.UTF8.GetBytes(body));
        var keys = new Credentials((string?)settings["AccessKey"], (string?)settings["SecretKey"], null);
        new ApiSigner { TimeProvider = time }.Sign(call, keys);
        spoil?.Invoke(call.Headers);

        using var request = new HttpRequestMessage(new HttpMethod(call.HttpMethod), call.RequestUrl);
        if (call.RequestContent is { } content) request.Content = new ByteArrayContent(content);
        // A refusal of a long body is heard only by those who ask before they send it.
        request.Headers.ExpectContinue = body?.Length > 1 << 20;
        foreach (var (name, value) in call.Headers) request.Headers.TryAddWithoutValidation(name, value);
        using var response = await Http.SendAsync(request);
        return (response.StatusCode, await response.Content.ReadAsStringAsync());
    }

    public void Dispose() => Http.Dispose();

    private sealed class SignedCall(Uri url, byte[]? body) : IHttpRequest
    {
        public string? ClientIPAddress => null;
        public string HttpMethod => body is null ? "GET" : "POST";
        public Uri RequestUrl => url;
        public byte[]? RequestContent => body;

        public IDictionary<string, string> Headers { get; } = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase)
        {
            ["Accept"] = "application/json",
            ["X-Client-Version"] = "3.8.9",
        };
    }
}
