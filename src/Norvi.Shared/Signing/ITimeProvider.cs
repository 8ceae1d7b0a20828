using Norvi.shared.models;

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
public class DefaultTimeProvider : ITimeProvider
{
    public TimeSpan? Delta => TimeSpan.Zero;
    public DateTime UtcNow => RecordDefaults.UtcNow();

    public void Reset() { }
}
