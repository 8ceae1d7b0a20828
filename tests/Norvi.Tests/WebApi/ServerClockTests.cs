/*
 * Checks how the client works out its offset from the server's clock and when it asks the server
 * for the time. The first two tests feed tick counts to a `ClientTimeProvider` of their own. The
 * others go through `SystemCalls` and the shared `WebRequestController.TimeProvider`, whose
 * `Delta` stays null until a measurement has succeeded.
 */
using Norvi.api;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.webapi.controllers;
using Norvi.util.webapi.core;

namespace Norvi.Tests.WebApi;

[Collection(ApplicationTests.Name)]
public sealed class ServerClockTests : IDisposable
{
    private readonly ServiceRun run = new();

    public void Dispose() => run.Dispose();

    [Theory]
    [InlineData(1000, 6000, 6200, 1400, 4900, 200)]
    [InlineData(0, 0, 0, 3, -1, 3)]
    public void The_offset_is_half_of_what_both_ways_differ(long sent, long received, long answered, long back, long delta, long roundTrip)
    {
        var clock = new ClientTimeProvider();
        Assert.Null(clock.Delta);
        // The ways differ by 6000 - 1000 = 5000 and 6200 - 1400 = 4800, half of their sum being
        // 4900. The round trip is 400 less the server's own 200. In the second case -3 / 2 is cut
        // to -1.
        Assert.Equal(delta, clock.ComputeDelta(sent, received, answered, back).Ticks);
        Assert.Equal((delta, roundTrip), (clock.Delta!.Value.Ticks, clock.RoundTrip!.Value.Ticks));
        Assert.Equal(Clock.UtcNow.AddTicks(delta), clock.UtcNow);
        clock.Reset();
        Assert.Equal(Clock.UtcNow, clock.UtcNow);
    }

    [Theory]
    [InlineData(-2)]
    [InlineData(2)]
    public void An_adjusted_time_stays_among_the_dates_that_there_are(int days)
    {
        var clock = new ClientTimeProvider();
        clock.ComputeDelta(0, days * TimeSpan.TicksPerDay, days * TimeSpan.TicksPerDay, 0);
        var end = days < 0 ? DateTime.MinValue : DateTime.MaxValue;
        // With 2 days the time is one day before the last date, and adding the offset would
        // overflow; it stops at the end instead. With -2 the same happens at the first date.
        Assert.Equal(end, clock.GetAdjustedTime(end.AddDays(-days / 2)));
    }

    [Fact]
    public void Threads_that_ask_at_once_start_one_measurement()
    {
        run.NextFrame();
        Parallel.For(0, 100, _ => SystemCalls.GetServerTime());
        run.Until(() => WebRequestController.TimeProvider.Delta is not null);
        // With the offset known, asking again sends nothing; only a reset brings a second call.
        SystemCalls.GetServerTime();
        run.Frames(10);
        Assert.Single(run.Calls);

        SystemCalls.ResetTimeProvider();
        SystemCalls.GetServerTime();
        run.Until(() => WebRequestController.TimeProvider.Delta is not null);
        Assert.Equal(2, run.Calls.Count);
    }

    [Fact]
    public void A_server_that_does_not_answer_is_asked_four_times()
    {
        run.Answers.Clear();
        SystemCalls.GetServerTime();
        run.Pass(6);
        // The first try and three more. Asking again later starts a new round of four, hence 8.
        Assert.Equal(4, run.Calls.Count);
        SystemCalls.GetServerTime();
        run.Pass(1);
        Assert.Equal(8, run.Calls.Count);
    }

    [Theory]
    [InlineData(37, "behind server time, round-trip time is 0.")]
    [InlineData(-37, "ahead of server time, round-trip time is 0.")]
    [InlineData(35, null)]
    public void A_clock_that_is_days_off_is_reported(int hoursAhead, string? logged)
    {
        // Being 35 hours off passes silently and 37 is logged, in either direction. A server that
        // is ahead means a client that is behind.
        run.Answers["time/get_server_time"] = () => ServiceRun.ServerTime(hoursAhead * 3600);
        SystemCalls.GetServerTime();
        run.Until(() => WebRequestController.TimeProvider.Delta is not null);
        if (logged is null) Assert.Empty(run.Faults);
        else Assert.Contains(logged, Assert.Single(run.Faults));
    }
}
