namespace Norvi.shared.models;

/// <summary>Body of "userProfile/read_user_profile".</summary>
public class ReadUserProfileRequest
{
    public Guid? Token { get; set; }
}

/// <summary>Reply of "userProfile/read_user_profile": the stored profile text and what the service keeps beside it.</summary>
public class ReadUserProfileResponse
{
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string? EmailAddress { get; set; }

    /// <summary>The <see cref="UserProfileData"/> that was saved last, as JSON.</summary>
    public string? SerializedJSON { get; set; }

    public DateTime UpdateTime { get; set; }
    public bool? TransliterationOn { get; set; }
    public long LanguageEnum { get; set; }

    /// <summary>Null keeps its meaning when the list is sent back: leave the stored answers alone.</summary>
    public List<MailingConsent>? MailingListConsent { get; set; }

    public ReadUserProfileErrorCode ErrorCode { get; set; }

    public enum ReadUserProfileErrorCode
    {
        Success = 0,
        NoProfileInDB = 1,
        BadRequest = 2,
        UnrecognisedToken = 3,
        TokenExpired = 4,
        SystemException = 5,
    }
}

/// <summary>Asks for the few facts of a profile that others may see.</summary>
public class ReadBasicUserProfileRequest
{
    public Guid Identifier { get; set; }
}

/// <summary>The few facts of a profile that others may see.</summary>
public class ReadBasicUserProfileResponse
{
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string? EmailAddress { get; set; }
    public DateTime LastModified { get; set; }
    public long LanguageEnum { get; set; }
    public ReadBasicUserProfileErrorCode ErrorCode { get; set; }

    public enum ReadBasicUserProfileErrorCode
    {
        Success = 0,
        BadRequest = 1,
        InvalidIdentifier = 2,
        SystemException = 3,
    }
}
