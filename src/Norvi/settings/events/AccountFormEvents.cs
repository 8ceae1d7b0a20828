namespace Norvi.app.events.settings;

/// <summary>The form for a new password was submitted.</summary>
public sealed class ChangePasswordRequestEvent(string oldPassword = "", string newPassword = "", string verifyNewPassword = "") : QueuedEvent
{
    public string OldPassword { get; } = oldPassword;
    public string NewPassword { get; } = newPassword;
    public string VerifyNewPassword { get; } = verifyNewPassword;

    public override string ToString() => "[ChangePasswordRequestEvent]";
}

/// <summary>A Blackboard code was submitted.</summary>
public sealed class ConnectBbAccountEvent(string bbCode) : QueuedEvent
{
    public string BbCode { get; } = bbCode;

    public override string ToString() => "[ConnectBbAccountEvent]";
}

/// <summary>A password of its own was submitted for an institution's account.</summary>
public sealed class ConvertShibbolethAccountEvent(string password, string confirmPassword) : QueuedEvent
{
    public string Password { get; } = password;
    public string ConfirmPassword { get; } = confirmPassword;

    public override string ToString() => "[ConvertShibbolethAccountEvent]";
}
