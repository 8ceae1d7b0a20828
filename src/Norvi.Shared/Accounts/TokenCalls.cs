namespace Norvi.shared.models;

/// <summary>Body of the calls that need nothing but the session: "user/logout" and "user/get_seed_phrase_from_token".</summary>
public class TokenRequest
{
    public Guid? Token { get; set; }
}

/// <summary>Reply of "user/logout".</summary>
public class TokenResponse
{
    public TokenErrorCode ErrorCode { get; set; }

    public enum TokenErrorCode
    {
        Success = 0,
        NoMatchingToken = 1,
        BadRequest = 2,
        SystemException = 3,
    }
}
