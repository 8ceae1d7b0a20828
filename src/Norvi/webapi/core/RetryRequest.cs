using Norvi.util.webapi.requests;

namespace Norvi.util.webapi.core;

/// <summary>A request that waits for its turn, or for another try, with the sends and the seconds it has left.</summary>
public sealed class RetryRequest(WebRequest? request, int retryCount, float retryAge)
{
    public WebRequest? Request { get; set; } = request;

    /// <summary>Sends left.</summary>
    public int RetryCount { get; private set; } = retryCount;

    /// <summary>Seconds that the entry may live from <see cref="StartTime"/>.</summary>
    public float RetryAge { get; } = retryAge;

    public double StartTime { get; private set; } = CurrentTime;

    public bool Expired => RetryCount == 0 || CurrentTime - StartTime >= RetryAge;

    private static double CurrentTime => Clock.Now;

    /// <summary>Uses up one send.</summary>
    public void Retry() => RetryCount = Math.Max(0, RetryCount - 1);

    public void RestartClock() => StartTime = CurrentTime;
}
