namespace Norvi.app.activities.register;

/// <summary>The state of the sign-up screen: its page, what was typed, and the identity that the new account is for.</summary>
public sealed class RegisterLayout(ActivityPage.ePage page) : IActivityLayout, ISamlSessionOwner
{
    public ActivityPage.ePage CurrentPage { get; private set; } = page;
    public bool IsLoading { get; set; }

    /// <summary>That of the screen that has opened this one. A home screen's is gone back to.</summary>
    public IActivityLayout? PreviousLayout { get; set; }

    public string Email { get; set; } = "";
    public string FirstName { get; set; } = "";

    /// <summary>The new account is linked to Blackboard, and the learner has not been told.</summary>
    public bool DisplayBbConnectedMessage { get; set; }

    public string RegisterPasswordField { get; set; } = "";

    /// <summary>False while the account is being made.</summary>
    public bool AllowGoBack { get; set; } = true;

    /// <summary>An outside party has vouched for the e-mail address.</summary>
    public bool Verified { get; private set; }

    /// <summary>Null for an account with a password.</summary>
    public SamlClient.IAppSession? SamlLoginSession { get; set; }

    public ICredential? SavedCredential { get; set; }

    /// <summary>The form for somebody whom an outside party knows, but not well enough for an account.</summary>
    public static RegisterLayout ForIncompleteExternalAuth(IdentityProvider identityProvider, AuthenticateExternalResponse externalResponse)
    {
        var identity = new SamlClient.Identity { IdentityProvider = identityProvider.EntityID, Name = externalResponse.Email };
        return new RegisterLayout(ActivityPage.ePage.RegisterEmail)
        {
            Email = externalResponse.Email ?? "",
            FirstName = externalResponse.FirstName ?? "",
            SamlLoginSession = new AuthenticateExternalSession(identityProvider, identity, externalResponse.SessionID),
            Verified = !string.IsNullOrEmpty(externalResponse.Email),
        };
    }

    public static RegisterLayout ForSignupRedirect(IActivityLayout? previousLayout) =>
        new(ActivityPage.ePage.RegisterSignUpChoices) { PreviousLayout = previousLayout };

    public void Initialise(ActivityPage.ePage page) => CurrentPage = page;

    /// <summary>The first name stays. What is typed next is an address that nobody has vouched for.</summary>
    public void ClearInput() => (Email, RegisterPasswordField, SavedCredential, Verified) = ("", "", null, false);
}
