namespace Norvi.shared.models;

/// <summary>Body of "userProfile/save_user_profile".</summary>
public class SaveUserProfileRequest
{
    public Guid? Token { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }

    /// <summary>The whole <see cref="UserProfileData"/> as JSON.</summary>
    public string? SerializedJSON { get; set; }

    public bool TransliterationOn { get; set; }
    public long LanguageEnum { get; set; }

    /// <summary>An older way to carry the consents, still filled; null keeps what the service has stored.</summary>
    public List<MailingConsent>? MailingListConsent { get; set; }
}

/// <summary>Reply of "userProfile/save_user_profile"; added and updated are both successes.</summary>
public class SaveUserProfileResponse
{
    public DateTime UpdateTime { get; set; }
    public SaveUserProfileErrorCode ErrorCode { get; set; }

    public enum SaveUserProfileErrorCode
    {
        SuccessAdded = 0,
        SuccessUpdated = 1,
        BadRequest = 2,
        UnrecognisedToken = 3,
        TokenExpired = 4,
        SystemException = 5,
    }
}
