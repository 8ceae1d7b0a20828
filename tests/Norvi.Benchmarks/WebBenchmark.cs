/*
 * Gives download benchmarks a small HTTP server on the loopback address and the parts that the web
 * client needs. The public Measure sets up the loop, the scheduler and the dispatcher, starts
 * Serve without awaiting it, and calls the Measure of the derived class with the address. That
 * class runs the frames, while Serve has Answer write each reply.
 */
using System.Collections;
using System.Net;
using System.Net.Sockets;
using Norvi.app.system;
using Norvi.Engine;
using Norvi.util.tasks;
using Norvi.util.webapi.platform;

namespace Norvi.Benchmarks;

/// <summary>Downloads from a socket of this machine through the whole web client, frame by frame.</summary>
internal abstract class WebBenchmark(string name, double limit, string unit) : Benchmark(name, limit, unit)
{
    public sealed override double Measure()
    {
        using var loop = new FrameLoop(new OffscreenHost());
        RootServices.Scheduler = new Root();
        Scene.Root.Children.Add(new SceneObject("dispatcher") { Components = { new FrameWebRequestDispatcher() } });
        using var server = new TcpListener(IPAddress.Loopback, 0);
        // With port 0 the system chooses the port, which can be read only after the start.
        server.Start();
        _ = Serve(server);
        return Measure(loop, new Uri($"http://localhost:{((IPEndPoint)server.LocalEndpoint).Port}/"));
    }

    /// <summary>
    /// Runs the frames itself; the server and the loop are disposed of once it returns.
    /// </summary>
    protected abstract double Measure(FrameLoop loop, Uri server);

    /// <summary>Writes the body of the reply.</summary>
    protected abstract Task Answer(Stream connection);

    /// <summary>
    /// Takes one connection at a time, until disposing of the listener makes the accept throw. The
    /// headers are left open, so Answer has to end them with an empty line before the body.
    /// </summary>
    private async Task Serve(TcpListener server)
    {
        while (true)
        {
            using var client = await server.AcceptTcpClientAsync().ConfigureAwait(false);
            var connection = client.GetStream();
            // The question always fits into one piece.
            _ = await connection.ReadAsync(new byte[4096]).ConfigureAwait(false);
            await connection.WriteAsync("HTTP/1.1 200 OK\r\nConnection: close\r\n"u8.ToArray()).ConfigureAwait(false);
            await Answer(connection).ConfigureAwait(false);
        }
    }

    private sealed class Root : ICoroutineScheduler
    {
        private readonly CoroutinePool pool;

        /// <summary>
        /// The pool starts its routines through this same object.
        /// </summary>
        public Root() => pool = new CoroutinePool(this, 7);

        public Routine StartCoroutine(IEnumerator routine) => Routines.Run(routine);

        public Task Run(IEnumerator routine) => pool.Run(routine);
    }
}
