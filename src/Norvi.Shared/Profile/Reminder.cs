namespace Norvi.shared.models;

/// <summary>Reply of "userProfile/get_reminder": the rules by which the application prompts its learner.</summary>
public class GetReminderResponse
{
    public GetReminderErrorCode ErrorCode { get; set; }
    public List<Reminder>? Reminders { get; set; }

    public enum GetReminderErrorCode
    {
        Success = 0,
        SystemException = 1,
    }
}

/// <summary>One rule: what to prompt for, where and how often.</summary>
public class Reminder
{
    public string? Name { get; set; }

    /// <summary>Hours between two prompts; may be a fraction.</summary>
    public float FrequencyHours { get; set; }

    /// <summary>Name of the page on which the prompt may appear.</summary>
    public string? ActivityPage { get; set; }

    public ReminderConfig? Config { get; set; }

    /// <summary>Worked out on the device from the learner's history.</summary>
    public DateTime NextPromptTime { get; set; }

    /// <summary>Conditions of a rule; one that is null imposes nothing.</summary>
    public class ReminderConfig
    {
        public long? MaxNumPrompts { get; set; }
        public long? MinScore { get; set; }
        public long? PointsGained { get; set; }
        public bool? LoggedIn { get; set; }
        public bool? StopAfterResponse { get; set; }
    }
}
