namespace Norvi.shared.models;

/// <summary>
/// A request for what has changed since a moment. The asking device knows that moment by its own clock, and the service compares
/// it with the service's.
/// </summary>
public interface IChangedSince
{
    /// <summary>Replaces each moment that is set by what the function makes of it.</summary>
    void ConvertTimes(Func<DateTime, DateTime> convert);
}
