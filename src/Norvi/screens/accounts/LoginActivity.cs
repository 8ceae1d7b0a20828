/*
 * Runs the sign-in screen as a set of pages, with the current one in currentPage and what must
 * outlast a rebuild in the LoginLayout. LoginUI builds the widgets, and its buttons only send
 * events; the handlers registered in RenewEventRegistry turn these into page changes or sign-in
 * attempts. An e-mail address and password go straight to UserAccount, while institution forms,
 * Apple and Facebook go through LoginSequence, whose outcome returns as a LoginResponseEvent, a
 * LoginErrorEvent or a call to GoBack or EndOutsideLogin. Initialise must have run before anything
 * else is called, since it creates the sequence and the UI.
 */
using static Norvi.app.activities.ActivityPage;
using static Norvi.app.events.login.LoginButtonEvent;
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using static Norvi.shared.models.InitiateResetPasswordResponse;

namespace Norvi.app.activities.login;

/// <summary>The sign-in screen: by e-mail address, through an institution, with Apple or Facebook; and the way to a new password.</summary>
public sealed partial class LoginActivity : SamlActivity<LoginLayout, LoginUI>
{
    /// <summary>
    /// Set by Initialise and used without a null check in GoBack and AfterRemove. It holds the
    /// token of the attempt under way, so one instance serves the screen for its whole life.
    /// </summary>
    private LoginSequence loginSequence = null!;

    /// <summary>The learner is signed in, and wants an outside identity linked to the account.</summary>
    internal bool IsOpenedFromSettings => ActivityLayout.PreviousLayout is SettingsLayout;

    /// <summary>Opened for one outside sign-in, by a screen that the learner goes back to when it fails.</summary>
    internal bool IsOpenedForOutsideLogin => IsOpenedFromSettings || ActivityLayout.PreviousLayout is RegisterLayout;

    /// <summary>These two pages only mark the screen; the views go on showing the choices.</summary>
    private bool IsOnOutsideLogin => currentPage is ePage.RegisterApple or ePage.RegisterFacebook;

    public static Task Open(LoginLayout? layout) => ActivityManager.SwitchToActivity<LoginActivity, LoginLayout>(layout, null);

    /// <summary>Opens the page of the identity provider with this identifier, if it is known.</summary>
    public static async Task SwitchToIDPLogin(string entityID)
    {
        var providers = await SamlClient.LoadIdentityProviders();
        // An unknown identifier ends here, before Open, so the learner stays on the screen that
        // was showing.
        if (providers.FirstOrDefault(known => known.EntityID == entityID) is not { } provider) return;
        var layout = new LoginLayout(ePage.LoginShibboleth);
        await Open(layout);
        await (ActivityManager.CurrentActivity?.Refresh).WhenEnded();
        // The learner may have moved on during the two waits. The event is only meant for the
        // layout opened above, so the same instance must still be the current one.
        if (ActivityManager.CurrentLayout != layout) return;
        ActivityManager.ClearCachedLayouts();
        EventQueue.SendEvent(new SelectedIdpEvent(provider));
    }

    public override async Task Initialise(LoginLayout? layout)
    {
        loginSequence = new LoginSequence(this);
        ActivityUI = new LoginUI();
        var state = ActivityLayout = layout ?? new LoginLayout(ePage.LoginChoices);
        // A layout that names an institution begins at its user name form, whatever page it was
        // left on: one kept at LoginChoices with an issuer opens at LoginEmail.
        currentPage = state.ExternalLoginIssuer is null ? state.CurrentPage : ePage.LoginEmail;
        state.Initialise(currentPage);
        await base.Initialise(layout);
        (state.SamlLoginSession, state.AccountConnectedFacebook, state.IsNewAccount) = (null, false, false);
        // Facebook wins when both flags are set. The task is not awaited, because LoginExternal
        // itself waits until the layout has stopped loading, and Initialise must not wait for it
        // in turn.
        if (state.AuthWithFacebook) LoginWithFacebook().RunWithoutAwait();
        else if (state.AuthWithApple) LoginWithApple().RunWithoutAwait();
    }

    public override void GoBack()
    {
        var layout = ActivityLayout;
        // The order of the cases matters, as each press undoes one step. On an institution's form
        // with no SAML session, the first press drops the issuer and shows the institutions, the
        // second shows the choices, and the third leaves the screen.
        switch (currentPage)
        {
            // Only the session is dropped; the page stays the same and is rebuilt without it.
            case ePage.LoginEmail or ePage.LoginShibboleth when layout.SamlLoginSession is not null:
                layout.SamlLoginSession = null;
                RefreshComponentsAsync(fullLoad: true).RunWithoutAwait();
                break;
            case ePage.LoginChoices or ePage.LoginEmail or ePage.LoginShibboleth when layout.ExternalLoginIssuer is not null:
                layout.ExternalLoginIssuer = null;
                layout.ClearInput();
                ChangePage(ePage.LoginShibboleth);
                break;
            case ePage.LoginEmail or ePage.LoginShibboleth:
                layout.ClearInput();
                ChangePage(ePage.LoginChoices);
                break;
            // The input is not cleared here, so the address typed for the reset is still in the
            // layout for the e-mail form.
            case ePage.LoginForgotPassword or ePage.LoginForgotPasswordSent:
                ChangePage(ePage.LoginEmail);
                break;
            case ePage.RegisterApple or ePage.RegisterFacebook:
                // Cancelling comes first, so that the waiting sequence stops at its next token
                // check instead of acting on a screen that was left.
                loginSequence.CancelLogin();
                // Coming from the settings, registration or browse screen, the learner returns
                // there. From anywhere else the choices are offered again.
                if (IsOpenedForOutsideLogin || layout.PreviousLayout is BrowseLayout) HandleGoingBack();
                else EndOutsideLogin();
                break;
            default:
                layout.ClearInput();
                HandleGoingBack();
                break;
        }
    }

    /// <summary>Offers the choices again after an outside sign-in that has failed. It does nothing on the other pages.</summary>
    internal void EndOutsideLogin()
    {
        // LoginSequence calls this after each refusal that does not go back, also for an
        // institution's form, which must stay on its own page.
        if (!IsOnOutsideLogin) return;
        // Both flags must be cleared before the page changes, because LoadChoices builds no
        // buttons while either is set.
        ActivityLayout.AuthWithFacebook = ActivityLayout.AuthWithApple = false;
        ActivityUI.SetLoginEnabled(true);
        ChangePage(ePage.LoginChoices);
    }

    /// <summary>
    /// The Apple and Facebook pages are not listed; StartExternalLoginRoutine assigns them to
    /// currentPage directly.
    /// </summary>
    protected override IEnumerable<ePage> GetLegalPages() =>
        [ePage.LoginChoices, ePage.LoginForgotPassword, ePage.LoginForgotPasswordSent, ePage.LoginShibboleth, ePage.LoginEmail];

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        base.RenewEventRegistry(eventRegister);
        eventRegister.RegisterEventHandler<LoginButtonEvent>(ButtonPressed);
        eventRegister.RegisterEventHandler<LoginErrorEvent>(_ => LoginFailedToConnect());
        eventRegister.RegisterEventHandler<LoginResponseEvent>(LoginAnswered);
        eventRegister.RegisterEventHandler<ReSendUserVerificationResponseEvent>(_ => LoadUserData());
        eventRegister.RegisterEventHandler<ForgotPasswordRequestEvent>(request => AskForNewPassword(request.Email));
        eventRegister.RegisterEventHandler<ForgotPasswordResponseEvent>(answer => ForgotPasswordAnswered(answer.ErrorCode));
        eventRegister.RegisterEventHandler<ForgotPasswordErrorEvent>(_ => ForgotPasswordAnswered(null));
        eventRegister.RegisterEventHandler<SubmitFormEvent>(_ =>
        {
            // While a notice is open, a submit is meant for it, and must not also send the form
            // behind it.
            if (!ModalManager.IsDisplayingModal) ActivityUI.SubmitForm();
        });
    }

    /// <summary>The layout is kept for the next sign-in screen, at which somebody else may sit.</summary>
    protected override void AfterRemove()
    {
        // A reply that arrives after this is dropped by the sequence's token checks. The address
        // and the chosen institution stay in the layout; the password, stored credential and
        // session do not.
        loginSequence.CancelLogin();
        var layout = ActivityLayout;
        (layout.Password, layout.SavedCredential, layout.SamlLoginSession) = ("", null, null);
        layout.AuthWithFacebook = layout.AuthWithApple = false;
    }

    protected override SamlLoginUI? GetSamlUI() => ActivityUI.SamlLoginUI;

    protected override void OnIdentityCheckCompleted()
    {
        if (!ActivityLayout.HasSamlIdentity())
        {
            DynamicUIManager.UpdateUIElements(full: true).RunWithoutAwait();
            return;
        }
        BeginLogin();
        UserAccount.AuthenticateWithSamlSession(ActivityLayout.SamlLoginSession!);
    }

    protected override void OnIdpListLoaded() => ChangePage(ePage.LoginShibboleth);

    private static void LoadUserData() => UserProfile.LoadProfile(UserDataManager.GetToken()).RunWithoutAwait();

    private void ButtonPressed(LoginButtonEvent pressed)
    {
        switch (pressed.ButtonID)
        {
            case eLoginButtonID.Login:
                LoginWithForm(pressed.Email ?? "", pressed.Password ?? "");
                break;
            case eLoginButtonID.GoToForgotPassword:
                ChangePage(ePage.LoginForgotPassword);
                break;
            case eLoginButtonID.Back:
                GoBack();
                break;
            case eLoginButtonID.BackToLogin:
                ChangePage(ePage.LoginChoices);
                break;
            case eLoginButtonID.GoToShibboleth:
                RunTask(LoadSamlLoginPage);
                break;
            case eLoginButtonID.LoginWithFacebook:
                LoginWithFacebook().RunWithoutAwait();
                break;
            case eLoginButtonID.LoginWithApple:
                LoginWithApple().RunWithoutAwait();
                break;
            case eLoginButtonID.GoToEmailLogin:
                ChangePage(ePage.LoginEmail);
                break;
        }
    }

    private void LoginWithForm(string email, string password)
    {
        // While a sign-in is under way a second submit is dropped before the fields are judged, so
        // no field errors appear then. The check reads the text boxes themselves, not the two
        // arguments.
        if (!ActivityUI.IsLoginEnabled || !ActivityUI.ValidateLoginDetails(ActivityLayout, displayErrorMessage: true)) return;
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        BeginLogin();
        (ActivityLayout.Email, ActivityLayout.Password) = (email, password);
        // No source is passed for a typed institution form. HandleOutcome relies on that to tell
        // it from Apple or Facebook when the address is already in use.
        if (ActivityLayout.ExternalLoginIssuer is { } issuer) loginSequence.Login(null, issuer, email, password, "").RunWithoutAwait();
        else UserAccount.AuthenticateUser(email, password);
    }

    private Task LoginWithFacebook() => StartExternalLoginRoutine(ePage.RegisterFacebook, new FacebookLogin());

    private Task LoginWithApple() => StartExternalLoginRoutine(ePage.RegisterApple, new AppleLogin());

    private Task StartExternalLoginRoutine(ePage page, IExternalLoginSource source)
    {
        // GoBack and EndOutsideLogin recognise a running outside sign-in by this page, so it is
        // set before the sequence starts.
        currentPage = page;
        BeginLogin();
        return loginSequence.LoginExternal(source);
    }

    private void HandleGoingBack()
    {
        switch (ActivityLayout.PreviousLayout)
        {
            case RegisterLayout signUp:
                RegisterActivity.Open(signUp).RunWithoutAwait();
                break;
            case SettingsLayout settings:
                SettingsActivity.Open(settings).RunWithoutAwait();
                break;
            // This also catches null and layouts of other screens. In those cases home is null,
            // and the browse screen opens without an earlier layout.
            case var previous:
                var home = previous as BrowseLayout;
                home?.Refresh();
                ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(home, null).RunWithoutAwait();
                break;
        }
    }

    private void AskForNewPassword(string email)
    {
        if (!ActivityUI.IsResetPasswordEnabled) return;
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        if (!NorviStringValidator.ValidateEmail(email))
        {
            new AccountNotice(PhraseKey_ForgottenPassword, PhraseKey_InvalidEmailAddress).Show();
            return;
        }
        // This must come before the request: ForgotPasswordAnswered ignores an answer that arrives
        // while the button is enabled. It also stops a second request until the first is answered.
        ActivityUI.SetResetPasswordEnabled(false);
        UserAccount.ForgotPassword(email, GUILang.CurrentLanguage);
    }

    /// <param name="code">Null when the service was not reached.</param>
    private void ForgotPasswordAnswered(InitiateResetPasswordErrorCode? code)
    {
        // It may be the answer to a screen that was left.
        if (ActivityUI.IsResetPasswordEnabled) return;
        ActivityUI.SetResetPasswordEnabled(true);
        switch (code)
        {
            case InitiateResetPasswordErrorCode.Success:
                ChangePage(ePage.LoginForgotPasswordSent);
                break;
            case InitiateResetPasswordErrorCode.NoMatchingUserAccount or InitiateResetPasswordErrorCode.NoMatchingCredentials:
                Refuse(PhraseKey_InvalidEmailAddress, offersSupport: false);
                break;
            // Unlike the refusals, this notice leaves the typed address in place, so the learner
            // can try again at once.
            case InitiateResetPasswordErrorCode.SendingFailed:
                new AccountNotice(PhraseKey_ForgottenPassword, PhraseKey_FailedToSendEmail, OffersSupport: true).Show();
                break;
            case null:
                Refuse(PhraseKey_NetworkErrorTitle, offersSupport: true);
                break;
            default:
                // A SystemException is an expected code and is only shown. Another code that has
                // no case above is logged as well.
                if (code != InitiateResetPasswordErrorCode.SystemException) Log.Error($"invalid error code {code} in response");
                Refuse(PhraseKey_ServerErrorTitle, offersSupport: true);
                break;
        }

        // The form is emptied when the notice is dismissed, not when it appears.
        void Refuse(ITranslatable message, bool offersSupport) =>
            new AccountNotice(PhraseKey_ForgottenPassword, message, offersSupport).Show(() => loginSequence.ClearAllLoginInformation(rebuild: true));
    }
}
