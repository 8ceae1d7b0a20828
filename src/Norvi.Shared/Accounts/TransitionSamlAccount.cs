namespace Norvi.shared.models;

/// <summary>Body of "user/transition_saml_account": gives an institution's account a password of its own.</summary>
public class TransitionSamlAccountRequest
{
    public Guid Token { get; set; }
    public string? Password { get; set; }
}

/// <summary>Reply of "user/transition_saml_account".</summary>
public class TransitionSamlAccountResponse
{
    public TransitionSamlAccountStatus Status { get; set; }
    public Guid NewToken { get; set; }
}

/// <summary>How giving an institution's account a password ended.</summary>
public enum TransitionSamlAccountStatus
{
    Success = 0,
    InvalidAccount = 1,
    BadRequest = 2,
    SystemError = 3,
}
