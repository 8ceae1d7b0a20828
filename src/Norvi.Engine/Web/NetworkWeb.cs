using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Norvi.Engine;

/// <summary>The network itself. It adds no header of its own but "Host" and the length of a body.</summary>
internal sealed class NetworkWeb : IWeb
{
    private static readonly TimeSpan ConnectLimit = TimeSpan.FromSeconds(10);

    private readonly TimeProvider time = Clock.Provider;
    private readonly HttpMessageInvoker client;

    /// <param name="proxy">What the system has others called by.</param>
    public NetworkWeb(IWebProxy proxy) => client = new HttpMessageInvoker(new SocketsHttpHandler
    {
        Proxy = new ProxyForOthers(proxy),
        UseCookies = false,
        ActivityHeadersPropagator = null,
        RequestHeaderEncodingSelector = static (_, _) => Encoding.UTF8,
        ConnectCallback = Connect,
        // Bounds the encryption's handshake too, which follows the callback.
        ConnectTimeout = ConnectLimit,
        // Servers move; a connection that is reused for ever would not notice.
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
    });

    public bool TakesRealTime => true;

    public Task<HttpResponseMessage> Send(HttpRequestMessage request, CancellationToken cancellation)
    {
        var host = request.RequestUri!.Host;
        // Names that are reserved for "there is no such host" need no question to a name server, which may take its time.
        if (host.EndsWith(".invalid", StringComparison.OrdinalIgnoreCase))
            throw new HttpRequestException(HttpRequestError.NameResolutionError, $"There is no host {host}");
        return client.SendAsync(request, cancellation);
    }

    public void Dispose() => client.Dispose();

    private async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken cancellation)
    {
        using var limit = new CancellationTokenSource(ConnectLimit, time);
        using var either = CancellationTokenSource.CreateLinkedTokenSource(limit.Token, cancellation);
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(context.DnsEndPoint, either.Token).ConfigureAwait(false);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch (OperationCanceledException) when (limit.IsCancellationRequested)
        {
            socket.Dispose();
            throw new TimeoutException($"No connection within {ConnectLimit.TotalSeconds} s");
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}
