using System.Text.Json.Serialization;

namespace Norvi.shared.models;

/// <summary>How often, and when last, a learner saw the prompt of one reminder rule.</summary>
public class UserReminderData
{
    [JsonConstructor]
    public UserReminderData()
    {
    }

    public UserReminderData(DateTime time, int count, int points, bool responded)
    {
        LastTimePrompted = time;
        NumTimesPrompted = count;
        PreviousPoints = points;
        HasResponded = responded;
    }

    /// <summary>The minimum date when never prompted.</summary>
    public DateTime LastTimePrompted { get; set => field = value.AsUtc(); }

    public int NumTimesPrompted { get; set; }

    /// <summary>The learner's points at the last prompt.</summary>
    public int PreviousPoints { get; set; }

    public bool HasResponded { get; set; }

    public void Reminded(int points)
    {
        LastTimePrompted = RecordDefaults.UtcNow();
        NumTimesPrompted++;
        PreviousPoints = points;
    }

    public void MarkAsResponded() => HasResponded = true;
}
