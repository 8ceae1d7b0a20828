/*
 * Has a local server send about 10 MB of JSON and finds the longest frame until the request
 * controller reports the parsed result. Measure builds the reply first, because Answer sends it
 * from the shared field, and then makes the same request twice and keeps the second figure.
 */
using System.Diagnostics;
using System.Text;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.util.webapi.controllers;
using Norvi.util.webapi.platform;

namespace Norvi.Benchmarks;

/// <summary>The longest frame while a reply of 10 MB is received and parsed.</summary>
internal sealed class ReplyBenchmark() : WebBenchmark("reply", 16, "ms")
{
    private const int Length = 10 << 20;

    private byte[] reply = [];

    protected override double Measure(FrameLoop loop, Uri server)
    {
        reply = CreateReply();
        // The first reply warms up what later ones find ready.
        LongestFrame(loop, server);
        return LongestFrame(loop, server);
    }

    protected override async Task Answer(Stream connection)
    {
        // An empty line ends the headers of an HTTP reply; what follows is the body.
        await connection.WriteAsync("\r\n"u8.ToArray()).ConfigureAwait(false);
        await connection.WriteAsync(reply).ConfigureAwait(false);
    }

    private static double LongestFrame(FrameLoop loop, Uri server)
    {
        // Null while the request is under way, then true for a reply with at least one item and
        // false for anything else.
        bool? parsed = null;
        var longest = TimeSpan.Zero;
        var controller = new ApiRequestController<object, ReadUserAnswersResponse[]>
        {
            RequestCompleted = (_, result) => parsed = result.Response?.ResponseData is { Length: > 0 },
        };
        controller.SendRequest(null, server, CompressionMode.None, signed: false, state: null, RequestPriority.High);
        while (parsed is null)
        {
            var begun = Stopwatch.GetTimestamp();
            loop.RunFrame();
            var lasted = Stopwatch.GetElapsedTime(begun);
            if (lasted > longest) longest = lasted;
            // The pause lies outside the timed part and leaves the processor to the threads that
            // receive and parse.
            Thread.Sleep(1);
        }
        return parsed.Value ? longest.TotalMilliseconds : throw new InvalidOperationException("The reply was not read.");
    }

    private static byte[] CreateReply()
    {
        var topic = new ReadUserAnswersResponse { TopicCode = "topic005", ActivityType = "va", SerializedJSON = new string('A', 400) };
        var item = new JsonSerializer().Serialize(topic)!;
        // The division rounds down, so the items together stay within 10 MB; only the commas and
        // brackets come on top.
        return Encoding.UTF8.GetBytes($"[{string.Join(',', Enumerable.Repeat(item, Length / item.Length))}]");
    }
}
