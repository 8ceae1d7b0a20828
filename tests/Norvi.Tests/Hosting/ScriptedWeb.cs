using System.Net;
using System.Text;
using Norvi.Engine;

namespace Norvi.Tests.Hosting;

/// <summary>A request that reached the scripted web.</summary>
public sealed record WebCall(string Method, Uri Address, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    public string Text => Encoding.UTF8.GetString(Body);
}

/// <summary>What a script answers: a status with a body, or a failure to connect. It may take some time of the test's clock.</summary>
public sealed record WebAnswer(int Status, byte[] Body)
{
    public static readonly WebAnswer NoConnection = new(0, []);

    public double AfterSeconds { get; init; }
    public Dictionary<string, string> Headers { get; init; } = new() { ["Content-Type"] = "application/json; charset=utf-8" };

    public static WebAnswer Json(string text, int status = 200) => new(status, Encoding.UTF8.GetBytes(text));
}

/// <summary>Stands in for the network: <c>HttpTransfer.Web = new ScriptedWeb { Script = call => … }</c>. Everything above it is real.</summary>
public sealed class ScriptedWeb : IWeb
{
    /// <summary>Unless it is set, nothing can be reached.</summary>
    public Func<WebCall, WebAnswer> Script { get; set; } = _ => WebAnswer.NoConnection;

    /// <summary>Everything that was asked for, oldest first.</summary>
    public List<WebCall> Calls { get; } = [];

    public bool TakesRealTime => false;

    public async Task<HttpResponseMessage> Send(HttpRequestMessage request, CancellationToken cancellation)
    {
        var headers = request.Headers.NonValidated.Concat(request.Content?.Headers.NonValidated ?? default);
        var call = new WebCall(
            request.Method.Method,
            request.RequestUri!,
            headers.ToDictionary(header => header.Key, header => header.Value.ToString(), StringComparer.OrdinalIgnoreCase),
            request.Content is null ? [] : await request.Content.ReadAsByteArrayAsync(cancellation));
        Calls.Add(call);
        var answer = Script(call);
        if (answer.AfterSeconds > 0) await Task.Delay(TimeSpan.FromSeconds(answer.AfterSeconds), Clock.Provider, cancellation);
        if (answer.Status == 0) throw new HttpRequestException(HttpRequestError.ConnectionError, "Nothing can be reached");

        var response = new HttpResponseMessage((HttpStatusCode)answer.Status) { RequestMessage = request, Content = new ByteArrayContent(answer.Body) };
        foreach (var (name, value) in answer.Headers)
        {
            if (!response.Headers.TryAddWithoutValidation(name, value)) response.Content.Headers.TryAddWithoutValidation(name, value);
        }
        return response;
    }

    public void Dispose() { }
}
