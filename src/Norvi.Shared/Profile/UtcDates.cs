namespace Norvi.shared.models;

/// <summary>Keeps the dates of stored records in UTC, the only kind in which they can be written.</summary>
public static class UtcDates
{
    /// <summary>A date of unknown kind counts as UTC. The minimum date means "never" and stays as it is.</summary>
    public static DateTime AsUtc(this DateTime date) =>
        date == DateTime.MinValue ? DateTime.MinValue
        : date.Kind == DateTimeKind.Unspecified ? DateTime.SpecifyKind(date, DateTimeKind.Utc)
        : date.ToUniversalTime();
}
