using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Norvi.Tests.Engine;

/// <summary>A server on a real socket that shows each request as it came over the wire, and answers with raw bytes.</summary>
internal sealed class LocalServer : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly Func<string, NetworkStream, Task> answer;

    /// <param name="answer">Gets the head of the request and the connection, which is closed afterwards.</param>
    public LocalServer(Func<string, NetworkStream, Task> answer)
    {
        this.answer = answer;
        listener.Start();
        // Off the test's thread, whose frames would otherwise carry the server too.
        Task.Run(Serve);
    }

    public LocalServer(string reply) : this((_, connection) => connection.WriteAsync(Encoding.Latin1.GetBytes(reply)).AsTask()) { }

    /// <summary>Heads of the requests so far, each with the body as far as it came along.</summary>
    public List<string> Requests { get; } = [];

    public Uri Address => new($"http://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}/");

    public void Dispose() => listener.Dispose();

    private async Task Serve()
    {
        try
        {
            while (true) _ = Handle(await listener.AcceptTcpClientAsync());
        }
        catch (Exception fault) when (fault is SocketException or ObjectDisposedException)
        {
            // Closed by the test.
        }
    }

    private async Task Handle(TcpClient client)
    {
        using (client)
        {
            var connection = client.GetStream();
            var buffer = new byte[1 << 16];
            var filled = 0;
            while (!IsWhole(Encoding.Latin1.GetString(buffer, 0, filled)))
            {
                var count = await connection.ReadAsync(buffer.AsMemory(filled));
                if (count == 0) return;
                filled += count;
            }
            var request = Encoding.UTF8.GetString(buffer, 0, filled);
            lock (Requests) Requests.Add(request);
            await answer(request, connection);
        }
    }

    private static bool IsWhole(string request)
    {
        var end = request.IndexOf("\r\n\r\n", StringComparison.Ordinal);
        if (end < 0) return false;
        const string length = "Content-Length: ";
        var at = request.IndexOf(length, StringComparison.Ordinal);
        if (at < 0) return true;
        at += length.Length;
        return request.Length >= end + 4 + int.Parse(request[at..request.IndexOf('\r', at)]);
    }
}
