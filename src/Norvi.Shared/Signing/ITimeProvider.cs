namespace Norvi.shared.core;

/// <summary>A clock that knows how far it differs from the device's.</summary>
public interface ITimeProvider
{
    /// <summary>Server time minus device time; null while unknown.</summary>
    TimeSpan? Delta { get; }

    DateTime UtcNow { get; }

    /// <summary>Forgets what was measured.</summary>
    void Reset();
}

/// <summary>The device's own clock.</summary>
public class DefaultTimeProvider(TimeProvider clock) : ITimeProvider
{
    public DefaultTimeProvider() : this(TimeProvider.System) { }

    public TimeSpan? Delta => TimeSpan.Zero;
    public DateTime UtcNow => clock.GetUtcNow().UtcDateTime;

    public void Reset() { }
}
