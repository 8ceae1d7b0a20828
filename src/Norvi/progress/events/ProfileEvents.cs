using static Norvi.shared.models.ReadUserProfileResponse;
using static Norvi.shared.models.SaveUserProfileResponse;

namespace Norvi.app.events.api;

/// <summary>The service's copy of the profile has come.</summary>
public sealed class LoadProfileResponseEvent : QueuedEvent
{
    public LoadProfileResponseEvent() { }

    public LoadProfileResponseEvent(ReadUserProfileErrorCode errorCode) => ErrorCode = errorCode;

    public LoadProfileResponseEvent(ReadUserProfileResponse response)
    {
        ErrorCode = response.ErrorCode;
        FirstName = response.FirstName;
        LastName = response.LastName;
        Email = response.EmailAddress;
        SerializedJSON = response.SerializedJSON;
        UpdateTime = response.UpdateTime;
        TransliterationOn = response.TransliterationOn ?? false;
        LanguageEnum = response.LanguageEnum;
        MailingListConsent = response.MailingListConsent;
    }

    public ReadUserProfileErrorCode ErrorCode { get; }
    public string? FirstName { get; }
    public string? LastName { get; }
    public string? Email { get; }
    public string? SerializedJSON { get; }
    public DateTime UpdateTime { get; }
    public bool TransliterationOn { get; }
    public long LanguageEnum { get; }
    public List<MailingConsent>? MailingListConsent { get; }

    /// <summary>Whose profile was asked for; null for that of the learner who is there when it comes.</summary>
    public Guid? Learner { get; init; }

    public override string ToString() => "[LoadProfileResponseEvent]";
}

/// <summary>The service has answered to a saved profile.</summary>
public sealed class SaveProfileResponseEvent(SaveUserProfileErrorCode errorCode = default, DateTime updateTime = default)
    : QueuedEvent
{
    public SaveUserProfileErrorCode ErrorCode { get; } = errorCode;
    public DateTime UpdateTime { get; } = updateTime;

    /// <summary>Whose profile was sent; null for that of the learner who is there when the answer comes.</summary>
    public Guid? Learner { get; init; }

    /// <summary>The profile that the service has now, as JSON text.</summary>
    public string? Sent { get; init; }

    public override string ToString() => "[SaveProfileResponseEvent]";
}

/// <summary>The profile could not be sent to the service.</summary>
public sealed class SaveProfileErrorEvent : QueuedEvent
{
    public override string ToString() => "[SaveProfileErrorEvent]";
}

/// <summary>The service has answered to a new e-mail address.</summary>
public sealed class ChangeEmailResponseEvent(ChangeUserEmailResponse response) : QueuedEvent
{
    public ChangeUserEmailResponse Response { get; } = response;

    /// <summary>Whose address it is; null for that of the learner who is there when the answer comes.</summary>
    public Guid? Learner { get; init; }

    public override string ToString() => "[ChangeEmailResponseEvent]";
}
