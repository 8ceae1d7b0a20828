/*
 * Drives the request controllers and the calls built on them, and checks how each way of ending
 * shows up in results, logs and counters. Most tests store an answer in the ServiceRun under a
 * call's path, send the request, and then advance the run with Until or Await, because completion
 * arrives later through a handler or a task. The signing test replaces the run with one that talks
 * to a local server, and the file tests read from the run's folder instead. A handler has to be
 * attached before SendRequest, and results may be read only once the wait is over.
 */
using Norvi.api;
using Norvi.Engine;
using Norvi.shared.core;
using Norvi.shared.models;
using Norvi.Tests.Engine;
using Norvi.Tests.Hosting;
using Norvi.util;
using Norvi.util.webapi.controllers;
using Norvi.util.webapi.core;
using Norvi.util.webapi.requests;
using Norvi.util.webapi.responses;
using GZipStream = System.IO.Compression.GZipStream;

namespace Norvi.Tests.WebApi;

/// <summary>
/// Tests of one xUnit collection don't run in parallel with each other. These need that because
/// they share static state, such as FailedRequestCount, ServerConfiguration and the controller's
/// TimeProvider.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class ApiCallTests : IDisposable
{
    /// <summary>
    /// Not readonly, because the signing test swaps in a run with another address; Dispose then
    /// ends whichever run is current.
    /// </summary>
    private ServiceRun run = new();

    public void Dispose() => run.Dispose();

    /// <summary>What a completion handler receives, and whether the call counts as failed.</summary>
    [Theory]
    [InlineData("""{"ErrorCode":1}""", 200, null, null, false)]
    [InlineData("", 200, null, "ResponseData is null, expected instance of Norvi.shared.models.ConnectionTestResponse", false)]
    [InlineData("<html>Please sign in</html>", 200, "Exception occurred reading the response.", "One or more errors occurred processing the WebResponse", true)]
    [InlineData("""{"ErrorCode":0}""", 500, "500 Internal Server Error", "StatusCode: 500", true)]
    [InlineData("", 0, "Nothing can be reached", "Request failed: http://service.test/call: Nothing can be reached", true)]
    public void Each_outcome_is_told_apart(string reply, int status, string? fault, string? logged, bool counted)
    {
        // The answer is a function that is called when the request arrives. A status of 0 stands
        // for no connection: its row expects the fault "Nothing can be reached" and a response
        // whose StatusCode is 0.
        run.Answers["call"] = () => WebAnswer.Json(reply, status);
        Result<ApiRequest<TokenRequest>, ApiResponse<ConnectionTestResponse>>? result = null;
        // The result variable doubles as the signal that the request has ended, so the handler
        // must be in place before the request is sent.
        var controller = new ApiRequestController<TokenRequest, ConnectionTestResponse> { RequestCompleted = (_, ended) => result = ended };
        controller.SendRequest(new TokenRequest(), ServerConfiguration.GetApiEndpoint("call"));
        run.Until(() => result is not null);

        var response = result!.Response!;
        Assert.Equal(status, (int)response.StatusCode);
        // An empty reply with status 200 carries no exception, so the expected fault is null there
        // although an error is logged. An ErrorCode of 1 isn't a fault at this level either: it is
        // data for the caller to judge.
        Assert.Equal(fault, response.Exceptions?.InnerExceptions[0].Message);
        // Data is present only if nothing went wrong and there was something to read: the empty
        // 200 reply has neither a fault nor data.
        Assert.Equal(fault is null && reply.Length > 0, response.ResponseData is not null);
        // The empty reply shows that the two measures differ: HasErrors is true for it while the
        // count stays 0. Unreadable text, a 500 and a lost connection raise both.
        Assert.Equal(counted ? 1 : 0, ApiRequestController.FailedRequestCount);
        Assert.Equal(logged is not null, Result.HasErrors(result));
        if (logged is not null) Assert.Contains(logged, run.Entries[^1].Message);

        // The counter is static and outlives this test, so it goes back to zero for the next row,
        // which again expects exactly 0 or 1.
        ApiRequestController.ResetFailedRequestCount();
        Assert.Equal(0, ApiRequestController.FailedRequestCount);
    }

    [Fact]
    public void A_reply_nested_too_deep_is_a_failure()
    {
        // Opens 10,000 arrays inside ErrorCode and closes none. The reader has to turn this into
        // an ordinary exception, since running out of stack would end the whole test process.
        run.Answers["call"] = () => WebAnswer.Json("{\"ErrorCode\":" + new string('[', 10_000));
        var call = GenericAPI.ApiRequest<TokenRequest, ConnectionTestResponse>(new TokenRequest(), "call", CompressionMode.None);
        run.Until(() => call.IsCompleted);
        // The task wraps its fault in the AggregateException of System, so the project's own class
        // of the same name is found one level down and needs the qualified name here.
        var faults = Assert.IsType<util.webapi.core.AggregateException>(call.Exception!.InnerException);
        Assert.Equal(2, faults.Count);
    }

    [Fact]
    public void A_reply_that_inflates_without_end_is_a_failure()
    {
        using var packed = new MemoryStream();
        // The content is one byte over the limit once inflated, yet small when packed because it
        // is all zeros. The inner using closes the zip stream before ToArray is called, as the end
        // of the gzip data is written only on closing.
        using (var zip = new GZipStream(packed, System.IO.Compression.CompressionLevel.Fastest, leaveOpen: true)) zip.Write(new byte[HttpTransfer.JsonLimit + 1]);
        // Without this header the client would have no sign that the body is packed, and the limit
        // on inflated length would not be reached.
        run.Answers["call"] = () => new WebAnswer(200, packed.ToArray()) { Headers = new() { ["Content-Encoding"] = "gzip" } };
        var call = GenericAPI.ApiRequest<TokenRequest, ConnectionTestResponse>(new TokenRequest(), "call", CompressionMode.AcceptCompression);
        run.Until(() => call.IsCompleted);
        Assert.Contains("longer than", call.Exception!.InnerException!.Message);
    }

    [Fact]
    public void A_handler_that_throws_keeps_no_other_from_its_result()
    {
        run.Answers["call"] = () => WebAnswer.Json("{}");
        var told = false;
        var controller = new ApiRequestController<object, ConnectionTestResponse>();
        // Invoking a multicast delegate directly stops at the first handler that throws. The
        // throwing handler is therefore added first, so that the second is told only if the
        // controller calls them one by one.
        controller.RequestCompleted += (_, _) => throw new InvalidOperationException("mine");
        controller.RequestCompleted += (_, _) => told = true;
        controller.SendRequest(null, ServerConfiguration.GetApiEndpoint("call"));
        run.Until(() => told);
        // Gives the run one more frame before its faults are read. They come in order: first the
        // handler's own exception, then the summary for the RequestCompleted handlers.
        run.NextFrame();
        Assert.Contains("mine", run.Faults[0]);
        Assert.Contains("One or more unhandled exceptions occurred invoking the RequestCompleted handlers.", run.Faults[1]);
    }

    [Fact]
    public void Signed_headers_arrive_as_they_were_signed()
    {
        // Ends the run that the field initializer made before another one is started against the
        // local server.
        run.Dispose();
        using var server = new LocalServer((request, connection) =>
        {
            // The client asks for the server's time too, so that request gets a real time and any
            // other gets an empty object.
            var reply = request.Contains("get_server_time") ? ServiceRun.ServerTime().Body : "{}"u8;
            // The head has no Content-Length; the client knows the end of the body by the closing
            // of the connection, which the Connection header announces.
            return connection.WriteAsync((byte[])[.. "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n"u8, .. reply]).AsTask();
        });
        run = new ServiceRun(server.Address);
        run.Await(GenericAPI.ApiRequest<TokenRequest, TokenResponse>(new TokenRequest(), "user/logout", CompressionMode.AcceptCompression));

        // Single also proves that the logout request was sent exactly once, whatever else the
        // server received.
        var received = server.Requests.Single(request => request.StartsWith("POST /user/logout HTTP/1.1\r\n"));
        // Splits at the first blank line. The 4 skips the two line breaks themselves, so that the
        // body starts at its first character.
        var (head, body) = (received[..received.IndexOf("\r\n\r\n")], received[(received.IndexOf("\r\n\r\n") + 4)..]);
        // Skips the request line and splits each header at the first colon and space only, so a
        // value that contains the same pair stays whole. Names compare without regard to case, as
        // HTTP defines them.
        var headers = head.Split("\r\n").Skip(1).Select(line => line.Split(": ", 2)).ToDictionary(
            parts => parts[0], parts => parts[1], StringComparer.OrdinalIgnoreCase);
        var authorization = headers["Authorization"];
        // The comma at the end of the expected text closes the list, so a further signed header
        // after x-client-version would fail here. The names are in lower case and sorted.
        Assert.Contains(
            "SignedHeaders=accept;accept-encoding;content-type;host;x-api-content-hash;x-api-request-date;x-client-version,", authorization);

        // Signs again what really arrived, body and headers alike. If the transport had changed a
        // signed header or the body after signing, the two signatures would differ.
        var signed = new WebRequest(body, new Uri(server.Address, "user/logout"), null);
        foreach (var (name, value) in headers)
        {
            // Authorization is the result to be compared, so it can't be an input, and
            // Content-Length isn't among the signed headers.
            if (name is not ("Authorization" or "Content-Length")) signed.AddHeader(name, value);
        }
        // The signature repeats only with the same clock, credentials and scope as the first time.
        // The last argument is cut from the received header: the piece between its first slash and
        // the next slash or comma.
        new ApiSigner { TimeProvider = WebRequestController.TimeProvider }.Sign(
            signed,
            new Credentials("ABCDEFGHIJ0123456789", "abcdefghijklmnopqrstuvwxyzABCDEFGHIJ0123", null),
            authorization.Split('/', ',')[1]);
        Assert.Equal(authorization, signed.Headers["Authorization"]);
    }

    [Theory]
    [InlineData("""{"ErrorCode":1}""", 200, SystemCalls.ConnectionStatus.Success)]
    [InlineData("", 0, SystemCalls.ConnectionStatus.Fail | SystemCalls.ConnectionStatus.NoResponse)]
    public void The_connection_test_never_fails(string reply, int status, SystemCalls.ConnectionStatus expected)
    {
        run.Answers["connectionTest/test_connection"] = () => WebAnswer.Json(reply, status);
        // The outcome is a value and not an exception: ErrorCode 1 still counts as Success because
        // the service answered, and a lost connection gives the flags Fail and NoResponse
        // together.
        Assert.Equal(expected, run.Await(SystemCalls.GetConnectionStatus()));
    }

    [Fact]
    public void Without_a_configured_service_calls_end_at_once_unsent()
    {
        // The file is removed while the run is already going, and two frames pass before the call
        // so that it starts with the settings gone.
        File.Delete(run.Folder[ServiceSettings.FileName]);
        run.Frames(2);
        var call = SystemCalls.VersionCheck();
        // The short limit is the point of the test: the call has to fail by itself and not by
        // waiting for a timeout.
        run.Until(() => call.IsCompleted, withinSeconds: 0.1);
        Assert.True(call.IsFaulted);
        Assert.Empty(run.Calls);
    }

    [Theory]
    [InlineData("here.txt", 200, "content")]
    [InlineData("missing.txt", 404, "")]
    public void Files_come_the_same_way(string name, int status, string content)
    {
        File.WriteAllText(run.Folder["here.txt"], "content");
        Result<WebRequest, WebResponse>? result = null;
        // The slash at the end of BaseUrl matters: without it a relative address would replace the
        // folder's own name instead of being looked up inside it.
        var controller = new WebRequestController
        {
            BaseUrl = new Uri(run.Folder.Path + "/"),
            RequestCompleted = (_, ended) => result = ended,
        };
        controller.SendRequest(new Uri(name, UriKind.Relative), "mine");
        run.Until(() => result is not null);
        Assert.Equal("mine", result!.Request!.State);
        Assert.Equal(status, (int)result.Response!.StatusCode);
        // A missing file gives status 404 and counts as an error even when warnings don't. It
        // still has a response, whose stream opens and is empty.
        Assert.Equal(status != 200, Result.HasErrors(result, warningsAsErrors: false));
        Assert.Equal(content, new StreamReader(result.Response.OpenResponse()!).ReadToEnd());
    }

    [Theory]
    [InlineData("tone.mp3", AudioLoadState.Loaded)]
    [InlineData("noise.mp3", null)]
    public void A_sound_comes_decoded_in_a_response_of_its_own(string file, AudioLoadState? state)
    {
        // Both files are made for each row: a real recording, and plain text that only has the
        // ending of one.
        File.Copy(Path.Combine(AppContext.BaseDirectory, "Media", "tone.mp3"), run.Folder["tone.mp3"]);
        File.WriteAllText(run.Folder["noise.mp3"], "no sound");
        WebResponse? response = null;
        var controller = new WebRequestController { RequestCompleted = (_, ended) => response = ended.Response };
        controller.SendRequest(new AudioClipRequest(new Uri(run.Folder[file]), AudioType.Mpeg, null));
        run.Until(() => response is not null);
        // Text that can't be decoded still gives an AudioClipResponse, but its AudioClip is null,
        // so the state compared is null as well.
        Assert.Equal(state, Assert.IsType<AudioClipResponse>(response).AudioClip?.LoadState);
    }

    [Fact]
    public void An_address_that_leads_nowhere_comes_back_as_a_failure()
    {
        Result<WebRequest, WebResponse>? result = null;
        // No BaseUrl is set, so the relative address can't be completed and nothing is sent. There
        // is then no Response, and the exception is found on the Request.
        new WebRequestController { RequestCompleted = (_, ended) => result = ended }.SendRequest(new Uri("picture.png", UriKind.Relative), null);
        run.Until(() => result is not null);
        Assert.Null(result!.Response);
        Assert.Equal("Exception creating WWW request", Assert.Single(result.Request!.Exceptions!.InnerExceptions).Message);
    }
}
