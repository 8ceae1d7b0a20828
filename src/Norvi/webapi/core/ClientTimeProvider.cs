namespace Norvi.util.webapi.core;

/// <summary>Estimates the server's clock from the device's. May be read from any thread.</summary>
public sealed class ClientTimeProvider : ITimeProvider
{
    private volatile Measurement? last;

    public TimeSpan? Delta => last?.Delta;

    /// <summary>How long the last measurement was on its way.</summary>
    public TimeSpan? RoundTrip => last?.RoundTrip;

    /// <summary>The device's time of the last measurement.</summary>
    public DateTime? LastUpdated => last?.Time;

    public DateTime UtcNow => GetAdjustedTime(Clock.UtcNow);

    /// <summary>The server's time at a moment of the device's clock, as far as dates go. The minimum date stays: it means "never".</summary>
    public DateTime GetAdjustedTime(DateTime time) => time == DateTime.MinValue
        ? time
        : new DateTime(Math.Clamp(time.Ticks + (Delta?.Ticks ?? 0), 0, DateTime.MaxValue.Ticks), time.Kind);

    public void Reset() => last = null;

    /// <summary>Takes the four moments of a question in units of 100 ns: sent, received there, answered there, received back.</summary>
    public TimeSpan ComputeDelta(long t1, long t2, long t3, long t4) =>
        Keep(new TimeSpan(((t2 - t1) + (t3 - t4)) / 2), new TimeSpan((t4 - t1) - (t3 - t2)));

    /// <summary>Takes the server's time as that of half the way of a question that left at <paramref name="clientTime"/>.</summary>
    public TimeSpan ComputeDelta(DateTime clientTime, DateTime referenceTime, TimeSpan roundTripTime) =>
        Keep(referenceTime - clientTime.AddTicks(roundTripTime.Ticks / 2), roundTripTime);

    public TimeSpan ComputeDelta(DateTime referenceTime, TimeSpan roundTripTime) => ComputeDelta(Clock.UtcNow, referenceTime, roundTripTime);

    private TimeSpan Keep(TimeSpan delta, TimeSpan roundTrip)
    {
        last = new Measurement(delta, roundTrip, Clock.UtcNow);
        return delta;
    }

    /// <summary>Read and written as one, so that no thread sees half of it.</summary>
    private sealed record Measurement(TimeSpan Delta, TimeSpan RoundTrip, DateTime Time);
}
