/*
 * Downloads 200 MB from a server that this class answers for, and measures how far the working set
 * rises above its level before the request. Measure runs frames until the whole body has arrived,
 * while Answer writes it piece by piece.
 */
using System.Text;
using Norvi.Engine;
using Norvi.util.webapi.controllers;

namespace Norvi.Benchmarks;

/// <summary>What a download of 200 MB adds to the memory of the process at its peak.</summary>
internal sealed class DownloadBenchmark() : WebBenchmark("download", 260, "MB")
{
    private const int Megabyte = 1 << 20;
    private const int Megabytes = 200;

    protected override double Measure(FrameLoop loop, Uri server)
    {
        var done = false;
        var controller = new WebRequestController
        {
            RequestCompleted = (_, result) => done = result.Response!.ResponseBody!.Length == Megabytes * Megabyte,
        };
        // Collects earlier garbage first, so that the starting level is not raised by it.
        GC.Collect();
        var before = Environment.WorkingSet;
        var peak = before;
        controller.SendRequest(server, null);
        while (!done)
        {
            loop.RunFrame();
            peak = Math.Max(peak, Environment.WorkingSet);
            Thread.Sleep(1);
        }
        return (peak - before) / (double)Megabyte;
    }

    protected override async Task Answer(Stream connection)
    {
        // 200 times 1,048,576 is 209,715,200, which still fits an int. The empty line ends the
        // headers.
        await connection.WriteAsync(Encoding.ASCII.GetBytes($"Content-Length: {Megabytes * Megabyte}\r\n\r\n")).ConfigureAwait(false);
        var piece = new byte[Megabyte];
        // The same piece is sent 200 times, so the sending side needs a buffer of only 1 MB in the
        // process that is measured.
        for (var sent = 0; sent < Megabytes; sent++) await connection.WriteAsync(piece).ConfigureAwait(false);
    }
}
