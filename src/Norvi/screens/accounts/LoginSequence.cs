/*
 * Takes an outside sign-in from the first wait to the final event. LoginExternal waits for the
 * screen to settle, asks an IExternalLoginSource for its code and token, and passes them to
 * Exchange; Login enters at Exchange with what was typed into an institution's form. Exchange
 * calls the service, and HandleOutcome turns the reply into an event, a notice or the registration
 * screen. Each attempt carries its own cancellation token and checks it after its waits, because
 * the screen can be left during any of them.
 */
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.activities.login;

/// <summary>
/// Signs in with an identity that somebody else vouches for: it gets a token from the outside party, has the service exchange it for
/// a session, and answers with the same events as any other sign-in. Once it is cancelled, or its screen is left, it does nothing more.
/// </summary>
public sealed class LoginSequence(LoginActivity loginActivity)
{
    /// <summary>
    /// The token of the latest attempt, null before the first. Running methods check the token they
    /// were handed, not this field, which a later attempt may have replaced.
    /// </summary>
    private CancellationToken? loginCancellationToken;

    public LoginActivity LoginActivity => loginActivity;

    public async Task LoginExternal(IExternalLoginSource source)
    {
        // The token is created before the first wait, so that leaving the screen while it still
        // loads already cancels the attempt.
        var token = loginCancellationToken = new CancellationToken();
        var issuer = source.EntityProviderID;
        Log.Warning($"waiting for UI refresh before displaying {issuer} login...");
        await TaskUtility.WaitUntil(() => token.Cancelled || !LayoutManager.IsLoading);
        if (token.Cancelled) return;
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        var provider = await FindProvider(issuer);
        var connection = await SystemCalls.GetConnectionStatus();
        await loginActivity.Refresh.WhenEnded();
        // One check covers the three waits above. Without it, a notice or the outside party's
        // dialog could appear over another screen.
        if (token.Cancelled) return;
        if (connection.HasFlag(SystemCalls.ConnectionStatus.Fail))
        {
            new AccountNotice(PhraseKey_NetworkErrorTitle, PhraseKey_NetworkErrorDescription, OffersSupport: true).Show(loginActivity.GoBack);
            loginActivity.ActivityUI.HideWebViewBrowser();
            return;
        }

        // AskSource turns an exception into a failed result, so a source that throws ends in the
        // same notice as one that reports failure.
        var result = await AskSource(source, token);
        Log.Warning($"{issuer} login status: {result.Status}");
        if (token.Cancelled) return;
        // The loading display stays only on success, since the exchange with the service still
        // follows. It goes away before a notice or a step back.
        EventQueue.SendEvent(new DisplayLoadingEvent(result.Status == LoginResult.LoginStatus.Success));
        switch (result.Status)
        {
            case LoginResult.LoginStatus.Success:
                // The source's code travels in the place of the user name and its token in that of
                // the password; a missing one is sent as an empty string.
                await Exchange(source, provider, result.Code ?? "", result.Token ?? "", loginActivity.ActivityLayout.ReferrerEmail, token);
                break;
            case LoginResult.LoginStatus.Failed:
                new AccountNotice(source.Title, PhraseKey_GenericErrorDescription, OffersSupport: true).Show(loginActivity.GoBack);
                break;
            // Any status other than success or failure leads back without a notice.
            default:
                loginActivity.GoBack();
                break;
        }
    }

    /// <summary>Has the service check what the learner has typed into an institution's form, or what a source has given.</summary>
    public Task Login(IExternalLoginSource? loginSource, IdentityProvider identityProvider, string email, string password, string? referrer) =>
        Exchange(loginSource, identityProvider, email, password, referrer, loginCancellationToken = new CancellationToken());

    /// <summary>
    /// This only marks the token. The request to the service is not given it, so a running one goes
    /// on to its end and its reply is then dropped.
    /// </summary>
    public void CancelLogin() => loginCancellationToken?.Cancel();

    /// <param name="rebuild">Empties the form's fields too.</param>
    public void ClearAllLoginInformation(bool rebuild)
    {
        // The chosen institution is kept, so its form can be filled in again.
        var layout = loginActivity.ActivityLayout;
        (layout.Email, layout.Password, layout.AuthWithFacebook, layout.AuthWithApple) = ("", "", false, false);
        if (rebuild) loginActivity.RefreshComponentsAsync(fullLoad: false).RunWithoutAwait();
    }

    private static async Task<IdentityProvider> FindProvider(string issuer)
    {
        if ((await SamlClient.LoadIdentityProviders()).FirstOrDefault(provider => provider.EntityID == issuer) is { } listed) return listed;
        Log.Warning($"failed to load {issuer} IDP settings, using default config");
        // The identifier alone is enough to go on, because it is all that Exchange sends to the
        // service about the provider.
        return new IdentityProvider { EntityID = issuer };
    }

    private static async Task<LoginResult> AskSource(IExternalLoginSource source, CancellationToken token)
    {
        try
        {
            return await source.LogIn(token);
        }
        catch (Exception fault)
        {
            Log.Error($"Exception during external login sequence:\n {fault}");
            return LoginResult.LoginFailed();
        }
    }

    private async Task Exchange(
        IExternalLoginSource? source, IdentityProvider provider, string userName, string password, string? referrer, CancellationToken token)
    {
        // Sign-in stays disabled after a refusal until the learner dismisses the notice;
        // OnModalDismiss or EndOutsideLogin then enables it.
        loginActivity.ActivityUI.SetLoginEnabled(false);
        // Anywhere else a session is left over from somebody who came before, whose account this identity must not open.
        var accountToLink = loginActivity.IsOpenedFromSettings ? UserDataManager.GetToken() : Guid.Empty;
        AuthenticateExternalResponse reply;
        try
        {
            reply = await UserAccount.AuthenticateExternal(userName, password, provider.EntityID ?? "", GUILang.CurrentLanguage, accountToLink, referrer);
        }
        catch (Exception fault)
        {
            // The web client has logged the details.
            Log.Warning($"The sign-in with {provider.EntityID} was not answered: {fault.GetType().Name}");
            if (!token.Cancelled) EventQueue.SendEvent(new LoginErrorEvent());
            return;
        }
        // This stands before the token check, so the Facebook session is also closed when the
        // attempt was cancelled meanwhile. An incomplete registration keeps it and goes on to the
        // registration screen.
        if (reply.ErrorCode != AuthenticateExternalStatus.IncompleteRegistration) FacebookLogin.LogOut();
        if (!token.Cancelled) await HandleOutcome(source, reply, provider);
    }

    private async Task HandleOutcome(IExternalLoginSource? source, AuthenticateExternalResponse reply, IdentityProvider provider)
    {
        // Counted before the switch, so a new account is reported even if its session turns out to
        // have expired.
        if (reply.ErrorCode == AuthenticateExternalStatus.SuccessNewAccount)
            AnalyticsHandler.UserRegistered(reply.Email ?? "", reply.FirstName ?? "", nameof(LoginType.Federated), GUILang.CurrentLanguage.ToString());
        switch (reply.ErrorCode)
        {
            // This case must stand before the default, which would report the reply as a success.
            // An expiry time equal to the present moment already counts as expired.
            case var code when code.AuthenticateExternalStatusIsSuccess() && reply.ExpiryTime <= Clock.UtcNow:
                Log.Warning("got successful response from external auth, but the token was expired!");
                EventQueue.SendEvent(new LoginErrorEvent());
                break;
            case AuthenticateExternalStatus.IncompleteRegistration:
                await RegisterActivity.Open(RegisterLayout.ForIncompleteExternalAuth(provider, reply));
                break;
            // Reached for Apple or Facebook, where there is no form to correct, so dismissing the
            // notice goes back. A typed institution form has no source and falls to the next case,
            // which stays on the page.
            case AuthenticateExternalStatus.EmailInUse when source is not null && source.EntityProviderID == provider.EntityID:
                Refuse(PhraseKey_Email_In_Use_Title, PhraseKey_Email_In_Use_Description, goBack: true);
                break;
            case AuthenticateExternalStatus.EmailInUse:
                Refuse(PhraseKey_RegistrationErrorTitle, PhraseKey_EmailInUse, goBack: false);
                break;
            case AuthenticateExternalStatus.AccountAlreadyLinked:
                Refuse(PhraseKey_FacebookConnectFailed, PhraseKey_FacebookAccountAlreadyInUse, goBack: loginActivity.IsOpenedForOutsideLogin);
                break;
            default:
                // Valid successes and the remaining error codes share this event; its handler has
                // to tell them apart.
                EventQueue.SendEvent(new LoginResponseEvent(reply, provider));
                break;
        }
    }

    private void Refuse(ITranslatable title, ITranslatable message, bool goBack) => new AccountNotice(title, message).Show(() => OnModalDismiss(goBack));

    private void OnModalDismiss(bool goBack)
    {
        if (goBack)
        {
            loginActivity.GoBack();
            return;
        }
        ClearAllLoginInformation(rebuild: true);
        // EndOutsideLogin also enables sign-in, but does nothing on an institution's form. This
        // call is what makes that form usable again.
        loginActivity.ActivityUI.SetLoginEnabled(true);
        loginActivity.EndOutsideLogin();
    }
}
