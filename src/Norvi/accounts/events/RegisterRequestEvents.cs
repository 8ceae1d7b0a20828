namespace Norvi.app.events.register;

/// <summary>A button of the sign-up screen was pressed.</summary>
public sealed class RegisterButtonEvent(RegisterButtonEvent.eRegisterButtonID buttonID) : QueuedEvent
{
    public RegisterButtonEvent() : this(eRegisterButtonID.GoToLoginActivity) { }

    public enum eRegisterButtonID
    {
        GoToLoginActivity = 0,
        GoToSignUpPage = 1,
        GoHome = 2,
        GoToSignUpEmailPage = 3,
        GoToSignUpFacebookPage = 4,
        GoToSignUpTwitterPage = 5,
        GoToSignUpShibbolethPage = 6,
        GoToRewardPage = 7,
        BrowseLanguages = 8,
        ContinueAfterRegistration = 9,
        LoginWithFacebook = 10,
        LoginWithApple = 11,
        ViewTermsAndConditions = 12,
        ViewPrivacyPolicy = 13,
    }

    public eRegisterButtonID ButtonID { get; } = buttonID;

    public override string ToString() => nameof(RegisterButtonEvent);
}

/// <summary>The form for a new account was submitted.</summary>
public sealed class RegisterRequestEvent(string firstName, string email, string password, string reinputPassword) : QueuedEvent
{
    public string FirstName { get; } = firstName;
    public string Email { get; } = email;
    public string Password { get; } = password;
    public string ReinputPassword { get; } = reinputPassword;

    public override string ToString() => "[RegisterRequestEvent]";
}

/// <summary>The page of an institution was left.</summary>
public sealed class SamlLoginDoneEvent : QueuedEvent
{
    public override string ToString() => "[SamlLoginDoneEvent]";
}

/// <summary>An institution was chosen to sign in with.</summary>
public sealed class SelectedIdpEvent(IdentityProvider identityProvider) : QueuedEvent
{
    public IdentityProvider IdentityProvider { get; } = identityProvider;

    public override string ToString() => "[SelectedIdpEvent]";
}
