using Norvi.shared.core;

namespace Norvi.shared.models;

/// <summary>Body of "user/authenticate_token": renewing a stored session and fetching what changed since.</summary>
public class AuthenticateTokenRequest
{
    public Guid? Token { get; set; }
    public BuildInfo? BuildInfo { get; set; }
    public Guid DeviceUniqueId { get; set; }
    public AuthenticatedUserDataParams? LoadDataParams { get; set; }
}

/// <summary>The service's time of the newest that this device has of each kind of progress; null when it was never synchronised.</summary>
public class AuthenticatedUserDataParams
{
    public DateTime? AnswersTimestamp { get; set; }
    public DateTime? AchievementStatsTimestamp { get; set; }
    public DateTime? ScoresTimestamp { get; set; }
}

/// <summary>Reply of "user/authenticate_token".</summary>
public class AuthenticateTokenResponse
{
    public Guid? Token { get; set; }
    public string? ExternalLoginIssuer { get; set; }
    public IdentityProviderFeatureConfig? ExternalLoginIssuerFeatures { get; set; }
    public DateTime? ExpiryTime { get; set; }
    public AuthenticateTokenErrorCode ErrorCode { get; set; }
    public bool Verified { get; set; }

    /// <summary>The learner shall be reminded to verify the e-mail address.</summary>
    public bool RequestVerification { get; set; }

    public bool SendDeviceDiagnostics { get; set; }
    public AuthenticatedUserData? UserData { get; set; }

    public enum AuthenticateTokenErrorCode
    {
        Success = 0,
        NoMatchingToken = 1,
        TokenExpired = 2,
        BadRequest = 3,
        SystemException = 4,
    }
}

/// <summary>The learner's stored data as far as it changed since the last synchronisation.</summary>
public class AuthenticatedUserData
{
    public ReadUserProfileResponse? Profile { get; set; }

    /// <summary>Empty when the reply lacks it: nothing new.</summary>
    public List<ReadUserAnswersResponse> Answers { get; set; } = [];

    /// <summary>Empty when the reply lacks it: nothing new.</summary>
    public List<ReadUserAchievementStatsResponse> AchievementStats { get; set; } = [];

    public QueryNotificationsResponse? Notifications { get; set; }
    public ReadUserScoresResponse? Scores { get; set; }
    public ReadUserPhraseBookResponse? PhraseBook { get; set; }
}
