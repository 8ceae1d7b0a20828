namespace Norvi.app.activities.login;

/// <summary>The state of the sign-in screen: its page, what was typed, and the way in which it was opened.</summary>
public sealed class LoginLayout(ActivityPage.ePage page) : IActivityLayout, ISamlSessionOwner
{
    public ActivityPage.ePage CurrentPage { get; private set; } = page;
    public string? Notification { get; private set; }
    public bool IsLoading { get; private set; }

    /// <summary>That of the screen that has opened this one. It decides where back and success lead.</summary>
    public IActivityLayout? PreviousLayout { get; set; }

    /// <summary>Or the user name at an institution.</summary>
    public string Email { get; set; } = "";

    public string Password { get; set; } = "";
    public string? ReferrerEmail { get; set; }

    /// <summary>The screen begins with this sign-in, before Apple's.</summary>
    public bool AuthWithFacebook { get; set; }

    public bool AuthWithApple { get; set; }
    public bool AccountConnectedFacebook { get; set; }
    public bool IsNewAccount { get; set; }

    /// <summary>The institution whose user name and password the form asks for; null for an e-mail address.</summary>
    public IdentityProvider? ExternalLoginIssuer { get; set; }

    public SamlClient.IAppSession? SamlLoginSession { get; set; }

    /// <summary>What the device's store has filled the form with.</summary>
    public ICredential? SavedCredential { get; set; }

    public void Initialise(ActivityPage.ePage page) => CurrentPage = page;

    public void SetNotification(string? message) => Notification = message;

    public void SetLoading(bool value) => IsLoading = value;

    public void ClearInput() => (Email, Password, SavedCredential) = ("", "", null);
}
