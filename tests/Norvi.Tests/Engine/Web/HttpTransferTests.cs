/*
 * Sends HttpTransfer's requests to LocalServer over real sockets, and also to file addresses and
 * to a scripted web, then checks the status, error, content and progress they end with. Most tests
 * go through Done, which sends a transfer and lets the TestRun make frames until it has ended;
 * those about time limits send it themselves and move the Clock by hand, so that no test waits out
 * a long limit. Clock and HttpTransfer.Web are static, so the tests share a collection and do not
 * run in parallel.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class HttpTransferTests : IDisposable
{
    private readonly TestRun run = new(320, 200);
    private readonly TemporaryFolder folder = new();

    public void Dispose()
    {
        run.Dispose();
        folder.Dispose();
    }

    /// <summary>
    /// A failure is not thrown but left in Error, so this serves good and bad outcomes alike. It
    /// returns the transfer it was given, to be checked in the same expression.
    /// </summary>
    private HttpTransfer Done(HttpTransfer transfer)
    {
        run.Await(transfer.Send());
        Assert.True(transfer.IsDone);
        return transfer;
    }

    [Fact]
    public void Headers_and_body_leave_byte_for_byte()
    {
        using var server = new LocalServer("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
        var transfer = HttpTransfer.Post(new Uri(server.Address, "user/sign%20in?a=%2F"), "{\"Name\":\"ชื่อ\"}"u8.ToArray());
        string[] headers =
        [
            "Accept: application/json",
            "Accept-Encoding: gzip,deflate;q=0.50",
            "X-Client-Version: 3.8.9",
            "X-Api-Request-Date: 20260102T030405Z",
            "Authorization: SIG Credential=A/b+c==,  Signature=0aF",
            "X-Name: ชื่อ",
            "Content-Type: application/json;charset=utf-8",
        ];
        // No value may contain a colon followed by a space, or the split would cut it short.
        foreach (var header in headers) transfer.Headers.Add(header.Split(": ")[0], header.Split(": ")[1]);
        Assert.Equal("", Done(transfer).Error);

        var lines = Assert.Single(server.Requests).Split("\r\n");
        Assert.Equal("POST /user/sign%20in?a=%2F HTTP/1.1", lines[0]);
        // The length counts UTF-8 bytes: 9 before the name, 4 Thai characters of 3 bytes each, and
        // 2 after it make 23.
        string[] own = [$"Host: {server.Address.Authority}", "Content-Length: 23"];
        // Between the request line and the blank line with the body lie the headers. Both sides
        // are sorted, so their order is free, but one header too many or too few fails.
        Assert.Equal(headers.Concat(own).Order(StringComparer.Ordinal), lines[1..^2].Order(StringComparer.Ordinal));
        Assert.Equal("{\"Name\":\"ชื่อ\"}", lines[^1]);
    }

    /// <summary>
    /// Raw reply, expected status, error and text. Status 0 means that no usable reply came, and
    /// "*" accepts any error that isn't empty. The chunk size 3e9 is hexadecimal for 1001, one byte
    /// over the limit that the test sets. The last gzip reply unpacks to a million bytes, far over
    /// that limit.
    /// </summary>
    public static TheoryData<string, int, string, string> Replies => new()
    {
        { "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nhi", 200, "", "hi" },
        { "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n1\r\nh\r\n1\r\ni\r\n0\r\n\r\n", 200, "", "hi" },
        { "HTTP/1.1 204 No Content\r\n\r\n", 204, "", "" },
        { "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone", 404, "404 Not Found", "gone" },
        { "HTTP/1.1 500 \r\nContent-Length: 0\r\n\r\n", 500, "500", "" },
        { "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhi", 0, "*", "" },
        { "HTTP/1.1 200 OK\r\nContent-Length: 1001\r\n\r\n", 0, "The reply is longer than 1000 bytes", "" },
        { "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n3e9\r\n" + new string('x', 1001) + "\r\n0\r\n\r\n", 0, "The reply is longer than 1000 bytes", "" },
        { Gzip("hi"), 200, "", "hi" },
        { Gzip(new string('x', 1_000_000)), 0, "The reply is longer than 1000 bytes", "" },
        { "nonsense\r\n\r\n", 0, "*", "" },
        { "", 0, "*", "" },
    };

    [Theory]
    [MemberData(nameof(Replies))]
    public void Every_reply_ends_in_content_or_in_an_error_text(string reply, int status, string error, string text)
    {
        using var server = new LocalServer(reply);
        var transfer = Done(new HttpTransfer("GET", server.Address) { LengthLimit = 1000 });
        Assert.Equal((status, text), (transfer.Status, transfer.Text));
        if (error == "*") Assert.NotEmpty(transfer.Error);
        else Assert.Equal(error, transfer.Error);
        // The status line is kept among the headers, and is looked up here in two spellings
        // because case does not matter. A failed transfer has none.
        Assert.Equal(status != 0, transfer.ResponseHeaders.ContainsKey("status"));
        if (status == 200) Assert.Equal("HTTP/1.1 200 OK", transfer.ResponseHeaders["Status"]);
        // The text is already unpacked, so a header that calls it packed would mislead the caller.
        Assert.DoesNotContain("Content-Encoding", transfer.ResponseHeaders.Keys);
        // Even a request without a body counts as fully uploaded once a reply is there.
        Assert.Equal(status == 0 ? 0 : 1, transfer.UploadProgress);
    }

    [Fact]
    public void A_redirection_shows_in_the_final_address()
    {
        // LocalServer closes the connection after each answer, so the request for /new comes over
        // a second one and runs this function again.
        using var server = new LocalServer((request, connection) => connection.WriteAsync(Encoding.ASCII.GetBytes(
            request.StartsWith("GET /new ") ? "HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nnew" : "HTTP/1.1 302 Found\r\nLocation: /new\r\nContent-Length: 0\r\n\r\n")).AsTask());
        var transfer = Done(HttpTransfer.Get(server.Address));
        // Location was relative, so the final address is resolved against the server's.
        Assert.Equal(("new", new Uri(server.Address, "new")), (transfer.Text, transfer.Address));
    }

    [Theory]
    [InlineData("localhost", false)]
    [InlineData("127.0.0.1", false)]
    [InlineData("norvi.example", true)]
    public void A_proxy_is_asked_for_other_machines_and_never_for_this_one(string host, bool byProxy)
    {
        const string empty = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
        using var proxy = new LocalServer(empty);
        using var server = new LocalServer(empty);
        HttpTransfer.Web = new NetworkWeb(new WebProxy(proxy.Address));
        // Only host and path are replaced; the port stays the server's, so both local names lead
        // to it.
        var address = new UriBuilder(server.Address) { Host = host, Path = "user/sign_in" }.Uri;
        Assert.Equal("", Done(HttpTransfer.Post(address, "{\"Password\":\"secret\"}"u8.ToArray())).Error);
        // The proxy answers by itself and passes nothing on, so each request is counted in exactly
        // one place.
        Assert.Equal(byProxy ? (1, 0) : (0, 1), (proxy.Requests.Count, server.Requests.Count));
    }

    /// <summary>
    /// The ending .invalid is reserved and never resolves, and ftp is not a scheme for a web
    /// request.
    /// </summary>
    [Theory]
    [InlineData("http://api.norvi.invalid/time")]
    [InlineData("ftp://localhost/file")]
    public void What_cannot_be_reached_fails_at_once(string address)
    {
        var before = Clock.Now;
        Assert.NotEmpty(Done(HttpTransfer.Get(new Uri(address))).Error);
        // A tenth of a second is far below the ten that a connection may take, so neither case may
        // end by running into that limit.
        Assert.InRange(Clock.Now - before, 0, 0.1);
    }

    [Fact]
    public void A_header_cannot_smuggle_in_another_one()
    {
        using var server = new LocalServer("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
        var transfer = HttpTransfer.Get(server.Address);
        // Written as it stands, the line break would end this header and make X-Role a header of
        // its own. The transfer has to fail before anything reaches the server.
        transfer.Headers["X-Name"] = "a\r\nX-Role: admin";
        Assert.NotEmpty(Done(transfer).Error);
        Assert.Empty(server.Requests);
    }

    [Fact]
    public void Silence_ends_a_transfer_and_movement_keeps_it_going()
    {
        // Each release lets the server send one more byte, so the test decides when something
        // moves.
        var next = new SemaphoreSlim(0);
        using var server = new LocalServer(async (_, connection) =>
        {
            await connection.WriteAsync("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\n"u8.ToArray());
            while (true)
            {
                await next.WaitAsync();
                connection.WriteByte((byte)'x');
            }
        });
        var transfer = HttpTransfer.Get(server.Address);
        transfer.Send();
        // Four pauses of 29 s make 116 s in all, yet none reaches the 30 s limit. Each byte must
        // have arrived before the clock moves, or its pause would be added to the one before.
        for (var received = 1; received <= 4; received++)
        {
            next.Release();
            run.Until(() => transfer.ReceivedBytes == received);
            Clock.Advance(29);
        }
        run.NextFrame();
        Assert.False(transfer.IsDone);
        // Four of the 100 announced bytes.
        Assert.Equal(0.04f, transfer.DownloadProgress);
        Assert.True(Clock.IsBusy);

        // With the 29 s since the last byte this makes 30.1 s, just over the limit.
        Clock.Advance(1.1);
        run.Until(() => transfer.IsDone);
        Assert.Equal("Nothing received for 30 s", transfer.Error);
        Assert.False(Clock.IsBusy);
    }

    [Fact]
    public void Waits_pass_at_once_in_a_test_but_not_while_a_transfer_is_under_way()
    {
        var mayAnswer = new SemaphoreSlim(0);
        using var server = new LocalServer(async (_, connection) =>
        {
            await mayAnswer.WaitAsync();
            await connection.WriteAsync("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"u8.ToArray());
        });
        var transfer = HttpTransfer.Get(server.Address).Send();
        // This delay runs on the engine's clock and not on real time, so it shows how far that
        // clock has come.
        var wait = Task.Delay(TimeSpan.FromSeconds(10), Clock.Provider, TestContext.Current.CancellationToken);
        // Thirty frames of one second would be three times the delay, but the clock does not take
        // such leaps while a transfer is under way.
        for (var frame = 0; frame < 30; frame++) run.NextFrame(seconds: 1);
        Assert.False(wait.IsCompleted);

        mayAnswer.Release();
        run.Await(transfer);
        // Now that the transfer has ended, ten such frames are enough.
        for (var frame = 0; frame < 10; frame++) run.NextFrame(seconds: 1);
        Assert.True(wait.IsCompleted);
    }

    [Fact]
    public void Time_limit_cancelling_and_the_end_of_the_run_end_a_transfer()
    {
        using var server = new LocalServer((_, _) => Task.Delay(Timeout.Infinite, TestContext.Current.CancellationToken));
        var limited = new HttpTransfer("GET", server.Address) { TimeLimit = TimeSpan.FromSeconds(5) };
        var cancelled = HttpTransfer.Get(server.Address);
        var left = HttpTransfer.Get(server.Address);
        foreach (var transfer in (HttpTransfer[])[limited, cancelled, left]) transfer.Send();
        // All three must have reached the server first, so that the limit and the cancelling meet
        // transfers that are under way.
        run.Until(() => server.Requests.Count == 3);

        cancelled.Cancel();
        // Cancel only asks for the end; IsDone changes in a later frame.
        Assert.False(cancelled.IsDone);
        run.Until(() => cancelled.IsDone);
        Assert.Equal("Cancelled", cancelled.Error);
        // Over the 5 s of the limited transfer but well under the 30 s of silence that would end
        // the remaining one.
        Clock.Advance(5.1);
        run.Until(() => limited.IsDone);
        Assert.Equal("Not done within 5 s", limited.Error);

        // The last transfer never reports an end, as no frame follows to deliver it. The run is
        // disposed again after the test, so it has to bear a second call.
        run.Dispose();
        Assert.False(left.IsDone);
    }

    [Fact]
    public void Connecting_ends_after_ten_seconds()
    {
        // Once its queue is full, a listener that accepts nobody leaves further callers without an answer.
        using var listener = new Socket(SocketType.Stream, ProtocolType.Tcp);
        listener.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        listener.Listen(0);
        var callers = new List<Socket>();
        do
        {
            // A socket that does not block throws at once while its connection is still being
            // made, which is what the assertion expects. The list keeps each caller open, so that
            // it holds its place in the queue.
            callers.Add(new Socket(SocketType.Stream, ProtocolType.Tcp) { Blocking = false });
            Assert.Throws<SocketException>(() => callers[^1].Connect(listener.LocalEndPoint!));
        }
        while (callers[^1].Poll(TimeSpan.FromSeconds(0.3), SelectMode.SelectWrite));

        var transfer = HttpTransfer.Get(new Uri($"http://127.0.0.1:{((IPEndPoint)listener.LocalEndPoint!).Port}/"));
        transfer.Send();
        var begun = Clock.Now;
        // Half a second per round reaches the 10 s limit after about twenty rounds. The rest is
        // slack, and it ends before the 30 s limit for silence could give another error.
        while (!transfer.IsDone && Clock.Now < begun + 29)
        {
            // The end comes from another thread, which a busy machine lets wait.
            Thread.Sleep(25);
            Clock.Advance(0.5);
            run.NextFrame();
        }
        Assert.Equal("No connection within 10 s", transfer.Error);
        callers.ForEach(caller => caller.Dispose());
    }

    [Fact]
    public void A_download_to_a_file_arrives_whole_or_not_at_all()
    {
        var bytes = new string('x', 200_000);
        using var good = new LocalServer($"HTTP/1.1 200 OK\r\nContent-Length: {bytes.Length}\r\n\r\n{bytes}");
        // Announces one byte more than it sends, so the closed connection cuts the download short.
        using var cut = new LocalServer($"HTTP/1.1 200 OK\r\nContent-Length: {bytes.Length + 1}\r\n\r\n{bytes}");
        using var missing = new LocalServer("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone");
        File.WriteAllText(folder["topic"], "old");

        // The failing downloads come first, while the file still says "old", to show that neither
        // touches it. The 404's body goes to Text instead.
        Assert.NotEmpty(Done(new HttpTransfer("GET", cut.Address) { TargetFile = folder["topic"] }).Error);
        Assert.Equal("gone", Done(new HttpTransfer("GET", missing.Address) { TargetFile = folder["topic"] }).Text);
        Assert.Equal("old", File.ReadAllText(folder["topic"]));

        var transfer = Done(new HttpTransfer("GET", good.Address) { TargetFile = folder["topic"] });
        // With a target file the content stays empty, and only ReceivedBytes tells the size.
        Assert.Equal(("", 0, bytes.Length), (transfer.Error, transfer.Content.Length, transfer.ReceivedBytes));
        Assert.Equal(bytes, File.ReadAllText(folder["topic"]));
        // Nothing else may remain in the folder, such as a partial file from the cut download.
        Assert.Equal(["topic"], folder.Files);
    }

    [Theory]
    [InlineData("a phrase #1.txt", 200)]
    [InlineData("missing.txt", 404)]
    [InlineData("", 404)]
    public void File_addresses_answer_like_the_web(string name, int status)
    {
        File.WriteAllText(folder["a phrase #1.txt"], "hello");
        // Each part is escaped on its own so that the slashes remain. "a phrase #1.txt" becomes
        // "a%20phrase%20%231.txt"; a bare # would begin a fragment and cut the name.
        var transfer = Done(HttpTransfer.Get(new Uri("file://" + string.Join('/', folder[name].Split('/').Select(Uri.EscapeDataString)))));
        Assert.Equal(status, transfer.Status);
        Assert.Equal(status == 200 ? ("hello", "", "5") : ("", "404 Not Found", "0"),
            (transfer.Text, transfer.Error, transfer.ResponseHeaders.GetValueOrDefault("Content-Length")));
    }

    [Fact]
    public void A_script_answers_in_the_time_of_the_tests_clock()
    {
        var web = new ScriptedWeb { Script = call => WebAnswer.Json($"\"{call.Text}\"") with { AfterSeconds = call.Method == "POST" ? 2 : 0 } };
        HttpTransfer.Web = web;
        var slow = HttpTransfer.Post(new Uri("http://api.norvi.invalid/a"), "body"u8.ToArray());
        var quick = HttpTransfer.Get(new Uri("http://api.norvi.invalid/b"));
        slow.Send();
        quick.Send();
        // Even an answer without delay is delivered by a frame, not within Send.
        Assert.False(quick.IsDone);
        run.NextFrame();
        Assert.True(quick.IsDone);
        // One frame and 1.9 s stay below the POST's two seconds; the next 0.2 s go past them.
        run.Pass(1.9);
        Assert.False(slow.IsDone);
        run.Pass(0.2);
        Assert.Equal(("\"body\"", "/a"), (slow.Text, web.Calls[0].Address.AbsolutePath));
    }

    /// <summary>
    /// Builds a whole reply with a packed body. Latin-1 maps each byte to the character of the same
    /// value and LocalServer turns it back the same way, so the binary data survives the trip
    /// through a string.
    /// </summary>
    private static string Gzip(string text)
    {
        var packed = new MemoryStream();
        // Closing the gzip stream writes its last bytes, so that must happen before the length is
        // taken; leaveOpen keeps the memory stream usable.
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal, leaveOpen: true)) gzip.Write(Encoding.ASCII.GetBytes(text));
        return $"HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: {packed.Length}\r\n\r\n{Encoding.Latin1.GetString(packed.ToArray())}";
    }
}
