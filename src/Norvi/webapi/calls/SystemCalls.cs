/*
 * Talks to the service about the service: its version check, a connection test and its clock. The
 * first two hand their result back as a task. The clock works by callback: GetServerTime claims
 * the shared Measuring and sends a request, and GetServerTimeCompleted then tries again, stores
 * the offset through WebRequestController.TimeProvider, or gives up. Every ending has to release
 * the claim with End, because no new measurement can begin while it is held.
 */
using Norvi.util.webapi.controllers;
using Norvi.util.webapi.core;
using Norvi.util.webapi.requests;
using Norvi.util.webapi.responses;

namespace Norvi.api;

/// <summary>Calls that concern the service itself: its version, its clock, and whether it can be reached.</summary>
public static class SystemCalls
{
    public const int MaxGetServerTimeRetryCount = 3;
    public const float MaxGetServerTimeRetryAge = 5;

    private static readonly TimeSpan LargeOffset = TimeSpan.FromHours(36);
    private static readonly long StartOfTime = new DateTime(2000, 1, 1).Ticks;
    private static readonly long EndOfTime = new DateTime(2201, 1, 1).Ticks;
    private static readonly PerRun<Measuring> State = new();

    /// <summary>
    /// The values are bits and come combined: a failed test gives Fail | NoResponse, 4 + 8 = 12.
    /// Comparing the result with Fail alone would therefore miss it.
    /// </summary>
    [Flags]
    public enum ConnectionStatus
    {
        Success = 1,
        Fail = 4,
        NoResponse = 8,
        Error = 16,
    }

    public static Task<VersionCheckResponse> VersionCheck() => GenericAPI.ApiRequest<VersionCheckRequest, VersionCheckResponse>(
        new VersionCheckRequest(Factory.GetProduct<BuildInfoFactory, BuildInfo>().Version), "versionCheck/check", CompressionMode.None);

    /// <summary>Whether the service answers. The task never fails.</summary>
    public static async Task<ConnectionStatus> GetConnectionStatus()
    {
        try
        {
            await GenericAPI.ApiRequest<object, ConnectionTestResponse>(
                null, "connectionTest/test_connection", CompressionMode.None, RequestPriority.High);
            return ConnectionStatus.Success;
        }
        catch (Exception)
        {
            return ConnectionStatus.Fail | ConnectionStatus.NoResponse;
        }
    }

    public static void ResetTimeProvider() => WebRequestController.TimeProvider.Reset();

    /// <summary>
    /// Starts to measure how far the device's clock is from the server's, unless that is known or under way. From any thread.
    /// </summary>
    public static void GetServerTime()
    {
        var measuring = State.Value;
        var url = ServerConfiguration.GetApiEndpoint("time/get_server_time");
        // TryBegin has to come last because it takes the claim. If it ran before the other two
        // tests, a return because of them would leave the claim held with no request to release
        // it.
        if (ServiceSettings.IsNowhere(url) || WebRequestController.TimeProvider.Delta is not null || !measuring.TryBegin()) return;
        try
        {
            var controller = new ApiRequestController<object, ServerTimeResponse> { RequestCompleted = GetServerTimeCompleted };
            // Goes out unsigned: a signer would take its time from the very TimeProvider that this
            // call is meant to set.
            controller.SendRequest(null, url, CompressionMode.None, signed: false, state: null, RequestPriority.Normal);
        }
        catch
        {
            measuring.End();
            throw;
        }
    }

    private static void GetServerTimeCompleted(
        WebRequestController sender, Result<ApiRequest<object>, ApiResponse<ServerTimeResponse>> result)
    {
        var measuring = State.Value;
        // Of the tries that nobody answers only the last one is logged.
        var triesAgain = result.Request is { Cancelled: false, WhyUnanswered: not null } && measuring.Tries is { Expired: false };
        // While another try is due, HasErrors is not even called, which keeps the log quiet.
        if (!triesAgain && !Result.HasErrors(result))
        {
            SetServerTime(result.Request!, result.Response!);
            measuring.End();
            return;
        }
        if (result.Request is not { Cancelled: false } request)
        {
            PlatformDebug.VerboseWarning("GetServerTime: request failed, but unable to retry");
            measuring.End();
            return;
        }
        // The same entry goes out again, so its count and age carry over from try to try. The
        // claim stays held meanwhile, hence no End here.
        if (request.Failed && measuring.Tries is { Expired: false } tries)
        {
            tries.Request = request;
            ((ApiRequestController<object, ServerTimeResponse>)sender).RetryRequest(tries);
            return;
        }
        measuring.End();
        // Nobody answers: what waits for the clock would only wait in vain.
        if (result.Response is null or { StatusCode: 0 }) WebRequestQueue.Instance.EndDeferredRequests();
    }

    private static void SetServerTime(ApiRequest<object> request, ApiResponse<ServerTimeResponse> response)
    {
        var reply = response.ResponseData!;
        // Equal times pass, as a server may answer within one tick. A rejected reply leaves the
        // offset unset, so a later GetServerTime can measure again.
        if (reply.ServerT2 < StartOfTime || reply.ServerT3 >= EndOfTime || reply.ServerT3 < reply.ServerT2)
        {
            PlatformDebug.VerboseWarning($"GetServerTime: the server's clock can't be right: {reply.ServerT2}, {reply.ServerT3}");
            return;
        }
        var clock = WebRequestController.TimeProvider;
        clock.ComputeDelta(request.RequestStarted.Ticks, reply.ServerT2, reply.ServerT3, response.ResponseCompleted.Ticks);
        LogClientTime();
    }

    /// <summary>Reports a clock that is days off.</summary>
    public static void LogClientTime()
    {
        var clock = WebRequestController.TimeProvider;
        // Duration drops the sign, so -48 hours is reported just like +48, while exactly 36 is
        // not. A positive offset means that the device is behind.
        if (clock.Delta is not { } offset || offset.Duration() <= LargeOffset) return;
        var direction = offset > TimeSpan.Zero ? "behind" : "ahead of";
        var roundTrip = clock.RoundTrip!.Value.TotalSeconds;
        PlatformDebug.VerboseError(
            $"System time is {offset.Duration():c} {direction} server time, round-trip time is {roundTrip:n3} seconds");
    }

    /// <summary>The one measurement that may be under way.</summary>
    private sealed class Measuring
    {
        /// <summary>
        /// Serves as the claim too: null means that nothing is under way.
        /// </summary>
        private RetryRequest? tries;

        public RetryRequest? Tries => tries;

        public bool TryBegin()
        {
            if (tries is not null) return false;
            var mine = new RetryRequest(null, MaxGetServerTimeRetryCount, MaxGetServerTimeRetryAge);
            // Two threads may both have seen null above. The exchange lets one of them in: it gets
            // null back, the other gets the winner's entry and returns false.
            return Interlocked.CompareExchange(ref tries, mine, null) is null;
        }

        public void End() => tries = null;
    }
}
