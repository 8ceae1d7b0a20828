/*
 * Checks in which order the request queue sends its calls, and how it hands them back when they
 * fail, are cancelled or wait for the server's clock. `Call` sends through a controller and `Keep`
 * serves requests built by hand; both add what has finished to `ended`, while `run.Paths` shows
 * what was really sent. Signed calls of normal priority wait until the server's time is known, so
 * `time/get_server_time` turns up among the paths although no test asks for it. Time moves on
 * through `run`, by frames or until a condition holds.
 */
using Norvi.Engine;
using Norvi.shared.core;
using Norvi.Tests.Hosting;
using Norvi.util;
using Norvi.util.webapi.controllers;
using Norvi.util.webapi.core;
using Norvi.util.webapi.platform;
using Norvi.util.webapi.requests;
using Norvi.util.webapi.responses;

namespace Norvi.Tests.WebApi;

/// <summary>
/// Tests of one collection do not run side by side. They need that, since
/// `WebRequestQueue.Instance` and the log are shared by the whole process.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class RequestQueueTests : IDisposable
{
    private readonly ServiceRun run = new();
    /// <summary>
    /// In the order in which the requests came back, which the tests rely on.
    /// </summary>
    private readonly List<WebRequest> ended = [];

    public void Dispose() => run.Dispose();

    [Fact]
    public void Urgent_calls_go_first_then_those_that_waited_for_the_clock_and_retries_last()
    {
        var again = new WebRequest(ServerConfiguration.GetApiEndpoint("again"), null);
        // Put in before all the others, and still expected last: a retry gives way to fresh calls.
        WebRequestQueue.Instance.RetryRequest(again);
        Call("signed 1");
        Call("signed 2");
        for (var number = 0; number < 30; number++) Call($"unsigned {number}", signed: false);
        Call("urgent", priority: RequestPriority.High);
        // One retry, 2 signed, 30 unsigned and 1 urgent call make 34; the request for the server's
        // time is the 35th.
        run.Until(() => run.Calls.Count == 35);

        var order = run.Paths.ToList();
        // The signed calls were made before the unsigned ones, but must wait for the clock, so
        // `unsigned 0` overtakes them.
        Assert.Equal(["urgent", "time/get_server_time", "unsigned%200"], order[..3]);
        Assert.Equal(order.IndexOf("signed%201") + 1, order.IndexOf("signed%202"));
        // Once the clock is known, the waiting calls go ahead of the unsigned ones that are left.
        // Thirty of those are enough for some to remain by then.
        Assert.True(order.IndexOf("signed%202") < order.IndexOf("unsigned%2029"));
        Assert.Equal("again", order[^1]);
        // The urgent call is signed too, but does not wait for the clock. It uses the client's own
        // time, and that is logged.
        Assert.Contains("Using unadjusted ClientTimeProvider for request to '/urgent'", Assert.Single(run.Faults, fault => fault.Contains("Using")));
    }

    [Theory]
    [InlineData("""{"ServerTicks":5,"ServerT2":5,"ServerT3":5}""", 200, 10)]
    [InlineData("<html>Please sign in</html>", 200, 10)]
    [InlineData("", 503, 10)]
    [InlineData("", 0, 0.5)]
    public void A_call_that_waits_for_the_clock_never_waits_in_vain(string reply, int status, double seconds)
    {
        run.Answers["time/get_server_time"] = () => WebAnswer.Json(reply, status);
        run.Frames(2);
        var begun = Clock.Now;
        Call("signed");
        run.Until(() => ended.Count == 1);
        // A measurement that brings nothing usable lets the call wait the full 10 seconds, so 10
        // to 10.2 is accepted. With status 0 the call is given up early, and 0 to 0.7 is accepted.
        Assert.InRange(Clock.Now - begun, seconds == 10 ? 10 : 0, seconds + 0.2);
        Assert.Equal(
            "Timeout waiting for dependent requests: http://service.test/signed",
            Assert.Single(ended[0].Exceptions!.InnerExceptions).Message);
        Assert.DoesNotContain("signed", run.Paths);
    }

    [Fact]
    public void Cancelled_requests_hold_up_nobody_and_are_handed_back_one_a_frame()
    {
        run.NextFrame();
        for (var number = 0; number < 3; number++) Call($"{number}", signed: false).Cancel();
        // Takes a second, so that it is still under way while the cancelled ones are handed back.
        run.Answers["live"] = () => WebAnswer.Json("{}") with { AfterSeconds = 1 };
        Call("live", signed: false);
        // The first call asked for the server's clock, which is sent before them.
        run.Until(() => run.Paths.Contains("live"));
        run.Frames(3);
        Assert.Equal(["/0", "/1", "/2"], ended.Select(request => request.RequestUrl.AbsolutePath));
        Assert.All(ended, request => Assert.True(request.Cancelled));
        run.Until(() => ended.Count == 4);
        Assert.False(ended[3].Cancelled);
    }

    [Fact]
    public void A_call_that_cannot_be_signed_is_handed_back_and_the_next_one_goes_out()
    {
        // Signing without credentials throws. The request must come back with that error wrapped,
        // without holding up the next one.
        Call("unsigned", keys: new EmptyCredentialsStore());
        Call("signed");
        run.Until(() => ended.Count == 2);
        var fault = Assert.Single(ended[0].Exceptions!.InnerExceptions);
        Assert.Equal("Exception creating WWW request", fault.Message);
        Assert.IsType<InvalidOperationException>(fault.InnerException);
        Assert.Equal(["time/get_server_time", "signed"], run.Paths);
    }

    [Fact]
    public void Errors_that_signing_logs_may_be_reported_by_a_request()
    {
        var reported = false;
        Log.Written += entry =>
        {
            // On another thread, as errors of the background queue are.
            if (entry.Message.StartsWith("Using unadjusted")) reported = Task.Run(() => Call("report", signed: false)).Wait(5000);
        };
        Call("urgent", priority: RequestPriority.High);
        run.Until(() => run.Paths.Contains("report"));
        Assert.True(reported);
    }

    [Fact]
    public void A_progress_handler_that_throws_is_logged_once_and_the_request_ends()
    {
        run.Answers["slow"] = () => WebAnswer.Json("{}") with { AfterSeconds = 1 };
        // Built by hand, because `Call` offers no way to set a progress handler.
        var request = new WebRequest(ServerConfiguration.GetApiEndpoint("slow"), null)
        {
            ProgressHandler = _ => throw new InvalidOperationException("no"),
            RequestCallback = Keep,
        };
        WebRequestQueue.Instance.EnqueueRequest(request);
        run.Until(() => ended.Count == 1);
        Assert.False(request.Failed);
        Assert.Single(run.Faults);
    }

    [Fact]
    public void Cancelling_ends_a_transfer_where_it_stands()
    {
        run.Answers["slow"] = () => WebAnswer.Json("{}") with { AfterSeconds = 20 };
        var token = Call("slow", signed: false);
        // Cancelled only once it has been sent; before that it would be a waiting request and not
        // a transfer.
        run.Until(() => run.Paths.Contains("slow"));
        token.Cancel();
        // The answer would take 20 seconds, so an end within 0.2 can only come from the
        // cancelling.
        run.Until(() => ended.Count == 1, withinSeconds: 0.2);
        Assert.True(ended[0].Cancelled);
        Assert.Null(ended[0].HttpResponse);
    }

    [Theory]
    [InlineData(DispatcherPriority.Normal, false)]
    [InlineData(DispatcherPriority.Low, true)]
    public void A_dispatcher_of_low_priority_works_after_everybody_else(DispatcherPriority priority, bool sentInSameFrame)
    {
        run.Dispatcher.Priority = priority;
        run.NextFrame();
        var request = new WebRequest(ServerConfiguration.GetApiEndpoint("late"), null);
        // Posted work runs between the two moments.
        MainThread.Post(() => WebRequestQueue.Instance.EnqueueRequest(request));
        run.NextFrame();
        // `RequestStarted` stays at `DateTime.MaxValue` until the request is sent. At normal
        // priority the dispatcher has had its turn before the posted work adds the request, which
        // then waits for the next frame.
        Assert.Equal(sentInSameFrame, request.RequestStarted != DateTime.MaxValue);
    }

    /// <summary>
    /// The type is written out because `System.Threading` has a `CancellationToken` too.
    /// </summary>
    private util.webapi.requests.CancellationToken Call(
        string path, bool signed = true, RequestPriority priority = RequestPriority.Normal, CredentialsStore? keys = null)
    {
        var controller = keys is null
            ? new ApiRequestController<object, object>()
            : new ApiRequestController<object, object>(keys, new JsonSerializer());
        // Set before sending, so that no ending can be missed.
        controller.RequestCompleted = (_, result) => ended.Add(result.Request!);
        controller.SendRequest(null, ServerConfiguration.GetApiEndpoint(path), CompressionMode.None, signed, null, priority);
        return controller.CancellationToken;
    }

    private Task Keep(WebRequest request)
    {
        ended.Add(request);
        return Task.CompletedTask;
    }
}
