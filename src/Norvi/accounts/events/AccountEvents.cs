using static Norvi.shared.models.ChangePasswordResponse;
using static Norvi.shared.models.InitiateResetPasswordResponse;
using static Norvi.shared.models.ResendUserVerificationEmailResponse;
using static Norvi.shared.models.TokenResponse;

namespace Norvi.app.events.login;

/// <summary>The service has answered to a forgotten password.</summary>
public sealed class ForgotPasswordResponseEvent(InitiateResetPasswordErrorCode errorCode) : QueuedEvent
{
    public InitiateResetPasswordErrorCode ErrorCode { get; } = errorCode;

    public override string ToString() => "[ForgotPasswordResponseEvent]";
}

public sealed class ForgotPasswordErrorEvent : QueuedEvent
{
    public override string ToString() => "[ForgotPasswordErrorEvent]";
}

/// <summary>The service has answered to a new password, and may have replaced the session.</summary>
public sealed class ChangePasswordResponseEvent(ChangePasswordErrorCode errorCode, Guid token = default, DateTime expiry = default)
    : QueuedEvent
{
    public ChangePasswordErrorCode ErrorCode { get; } = errorCode;

    /// <summary>All zeros when the session stays as it is.</summary>
    public Guid Token { get; } = token;

    public DateTime Expiry { get; } = expiry;

    /// <summary>Whose password it is; null for that of the learner who is there when the answer comes.</summary>
    public Guid? Learner { get; init; }

    public override string ToString() => "[ChangePasswordResponseEvent]";
}

public sealed class ChangePasswordErrorEvent : QueuedEvent
{
    public override string ToString() => "[ChangePasswordErrorEvent]";
}

/// <summary>The letter that verifies an e-mail address was sent again, or not.</summary>
public sealed class ReSendUserVerificationResponseEvent(ResendUserVerificationEmailErrorCode errorCode) : QueuedEvent
{
    public ResendUserVerificationEmailErrorCode ErrorCode { get; } = errorCode;

    public override string ToString() => "[ReSendUserVerificationResponseEvent]";
}

/// <summary>A sign-out has ended, however it did.</summary>
public abstract class LogoutEvent : QueuedEvent
{
    /// <summary>The session that was signed out; null for that which is held when the answer comes.</summary>
    public Guid? Token { get; init; }

    /// <summary>Another session has been opened meanwhile, which the answer must not touch. Every handler asks.</summary>
    public bool IsOvertaken => UserDataManager.HasLocalProfile && (Token ?? UserDataManager.GetToken()) != UserDataManager.GetToken();
}

/// <summary>The session has ended.</summary>
public sealed class LogoutResponseEvent(TokenErrorCode errorCode = default) : LogoutEvent
{
    public TokenErrorCode ErrorCode { get; } = errorCode;

    public override string ToString() => "[LogoutResponseEvent]";
}

/// <summary>The service could not be told that the session has ended.</summary>
public sealed class LogoutErrorEvent : LogoutEvent
{
    public override string ToString() => "[LogoutErrorEvent]";
}

/// <summary>The account was linked to an institution's Blackboard, or not.</summary>
public sealed class ConnectBbAccountResponseEvent(ConnectBbAccountResponse response) : QueuedEvent
{
    public ConnectBbAccountResponse Response { get; } = response;

    public override string ToString() => "[ConnectBbAccountResponseEvent]";
}

/// <summary>A sign-in succeeded, but what the application needs of the account could not be had.</summary>
public sealed class LoginRequirementsMissingEvent : QueuedEvent
{
    public override string ToString() => "[LoginRequirementsMissingEvent]";
}

/// <summary>The service wants to know more about this device.</summary>
public sealed class SendDeviceDiagnosticsEvent : QueuedEvent
{
    public override string ToString() => "SendDeviceDiagnosticsEvent";
}
