namespace Norvi.app.events.login;

/// <summary>A button of the sign-in screen was pressed. That of its form carries what was typed, which no log shows.</summary>
public sealed class LoginButtonEvent : QueuedEvent
{
    public LoginButtonEvent() { }

    public LoginButtonEvent(eLoginButtonID buttonID) => ButtonID = buttonID;

    public LoginButtonEvent(string email, string password) => (Email, Password) = (email, password);

    public enum eLoginButtonID
    {
        Login = 0,
        GoToForgotPassword = 1,
        Back = 2,
        BackToLogin = 3,
        GoToShibboleth = 4,
        LoginWithFacebook = 5,
        LoginWithApple = 6,
        GoToEmailLogin = 7,
    }

    public eLoginButtonID ButtonID { get; }
    public string? Email { get; }
    public string? Password { get; }

    public override string ToString() => $"{nameof(LoginButtonEvent)} {ButtonID}";
}

/// <summary>The learner wants a letter that leads to a new password.</summary>
public sealed class ForgotPasswordRequestEvent(string email) : QueuedEvent
{
    public string Email { get; } = email;

    public override string ToString() => $"{nameof(ForgotPasswordRequestEvent)} {Email}";
}
