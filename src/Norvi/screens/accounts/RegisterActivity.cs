/*
 * Runs registration from the first choice of a sign-up way to the opened home screen, with
 * RegisterLayout as the state that it shares with RegisterUI. A form that passes RegisterUI's
 * check comes back as a RegisterRequestEvent, which RegisterRequested checks again before it
 * starts FinishRegistrationRoutine. From then on input and the way back are locked: Refuse unlocks
 * them after a failure, and after a success AfterRemove resets the layout. Institutions are
 * handled in the base class, which reports back through OnIdpListLoaded and
 * OnIdentityCheckCompleted.
 */
using static Norvi.app.activities.ActivityPage;
using static Norvi.app.events.register.RegisterButtonEvent;
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using static Norvi.shared.models.CreateUserResponse;

namespace Norvi.app.activities.register;

/// <summary>
/// The sign-up screen: it makes an account with a password or for an identity, and takes along what the learner did as a guest. Apple
/// and Facebook are left to the sign-in screen.
/// </summary>
public sealed class RegisterActivity : SamlActivity<RegisterLayout, RegisterUI>
{
    private static readonly AccountNotice NoConnection = Refusal(PhraseKey_NetworkErrorDescription, offersSupport: true);

    /// <param name="layout">Null for that in which the screen was left.</param>
    public static Task Open(RegisterLayout? layout = null) => ActivityManager.SwitchToActivity<RegisterActivity, RegisterLayout>(layout, null);

    /// <summary>Whether the password is long enough and was typed twice alike. If not, a dialog says so.</summary>
    /// <param name="resetPasswords">Called when that dialog is dismissed.</param>
    public static bool ValidatePasswordsOrNotify(string password, string repeatedPassword, ModalDismissCallback? resetPasswords)
    {
        if (password == repeatedPassword && NorviPasswordValidator.Validate(password)) return true;
        // Two different entries get the mismatch text even when both are too short as well. The
        // length text is left for equal entries that the validator turns down.
        var message = password == repeatedPassword
            ? PhraseKey_PasswordTooShort.Translate(NorviPasswordValidator.MIN_PASSWORD_LENGTH)
            : PhraseKey_PasswordsDoNotMatch.Translate();
        // The text is translated by now, because the minimum length had to be put into it. The
        // wrapper only makes it fit Refusal, which takes an ITranslatable.
        Refusal(new TranslatableWrapper(message), offersSupport: false).Show(resetPasswords);
        return false;
    }

    /// <summary>Whatever page the layout shows, back leaves a screen that was opened on it.</summary>
    public override Task Initialise(RegisterLayout? layout)
    {
        // GoBack decides by currentPage and not by the layout's page. With a layout made for
        // RegisterEmail, this start value sends back to the home screen instead of to the choices.
        currentPage = ePage.RegisterSignUpChoices;
        (ActivityUI, ActivityLayout) = (new RegisterUI(), layout ?? new RegisterLayout(ePage.RegisterSignUpChoices));
        return base.Initialise(layout);
    }

    public override void GoBack()
    {
        var layout = ActivityLayout;
        // EnableInput clears this while an account is being made, so nobody can leave between the
        // request and its answer.
        if (!layout.AllowGoBack) return;
        AnalyticsHandler.UserRegistrationCancelled(layout.Email, layout.FirstName, GUILang.CurrentLanguage.ToString());
        if (currentPage is not (ePage.RegisterEmail or ePage.RegisterShibboleth))
        {
            // The cast gives null when another kind of screen, or none, opened this one. The home
            // screen is then opened without an earlier layout.
            OpenHome(layout.PreviousLayout as BrowseLayout).RunWithoutAwait();
            return;
        }
        // The session has to go along with the input: while it is set, the e-mail form is built
        // without a password field and the account would be made for that identity.
        layout.SamlLoginSession = null;
        layout.ClearInput();
        ChangePage(ePage.RegisterSignUpChoices);
    }

    protected override IEnumerable<ePage> GetLegalPages() =>
        [ePage.RegisterSignUpChoices, ePage.RegisterEmail, ePage.RegisterFacebook, ePage.RegisterTwitter, ePage.RegisterShibboleth, ePage.RegisterReward];

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        // The base registers the handlers for a chosen institution and for its finished sign-in.
        // Without this call both events would go unheard here.
        base.RenewEventRegistry(eventRegister);
        eventRegister.RegisterEventHandler<RegisterButtonEvent>(pressed => ButtonPressed(pressed.ButtonID));
        eventRegister.RegisterEventHandler<RegisterRequestEvent>(RegisterRequested);
        // Submitting the form takes the same way as its button: the UI validates, locks itself and
        // then sends the RegisterRequestEvent handled above.
        eventRegister.RegisterEventHandler<SubmitFormEvent>(_ => ActivityUI.SubmitRegistration(ActivityLayout));
    }

    /// <summary>The layout is kept for the next sign-up screen, at which somebody else may sit.</summary>
    protected override void AfterRemove()
    {
        var layout = ActivityLayout;
        // After a successful registration AllowGoBack is still false, since only Refuse or a
        // failed check sets it back. It must be true again here, or a later screen with this
        // layout could not be left.
        layout.ClearInput();
        (layout.SamlLoginSession, layout.AllowGoBack) = (null, true);
        layout.Initialise(ePage.RegisterSignUpChoices);
    }

    protected override SamlLoginUI? GetSamlUI() => ActivityUI.SamlLoginUI;

    protected override void OnIdentityCheckCompleted()
    {
        // With an identity the learner goes on to the form that completes the account. Otherwise
        // the current page is just brought up to date.
        if (ActivityLayout.HasSamlIdentity()) ChangePage(ePage.RegisterEmail);
        else DynamicUIManager.UpdateUIElements(full: true).RunWithoutAwait();
    }

    protected override void OnIdpListLoaded() => ChangePage(ePage.RegisterShibboleth);

    private static AccountNotice Refusal(ITranslatable message, bool offersSupport) => new(PhraseKey_RegistrationErrorTitle, message, offersSupport);

    private static Task OpenHome(BrowseLayout? home) => ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(home, null);

    private static async Task HandOverToEmailLogin(string email)
    {
        // The sign-in screen is awaited before the event goes out, as the event asks that screen
        // to turn to its e-mail page. The address travels in the layout, so it need not be typed
        // again.
        await LoginActivity.Open(new LoginLayout(ePage.LoginChoices) { Email = email });
        EventQueue.SendEvent(new LoginButtonEvent(LoginButtonEvent.eLoginButtonID.GoToEmailLogin));
    }

    private void ButtonPressed(eRegisterButtonID id)
    {
        switch (id)
        {
            case eRegisterButtonID.GoToLoginActivity:
                LoginActivity.Open(null).RunWithoutAwait();
                break;
            case eRegisterButtonID.GoToSignUpPage:
                ChangePage(ePage.RegisterSignUpChoices);
                break;
            // Unlike GoBack, this passes no layout, even if a home screen opened this one.
            case eRegisterButtonID.GoHome or eRegisterButtonID.BrowseLanguages:
                OpenHome(null).RunWithoutAwait();
                break;
            case eRegisterButtonID.GoToSignUpEmailPage:
                ChangePage(ePage.RegisterEmail);
                break;
            case eRegisterButtonID.GoToSignUpFacebookPage:
                ChangePage(ePage.RegisterFacebook);
                break;
            case eRegisterButtonID.GoToSignUpTwitterPage:
                ChangePage(ePage.RegisterTwitter);
                break;
            case eRegisterButtonID.GoToSignUpShibbolethPage:
                RunTask(LoadSamlLoginPage);
                break;
            case eRegisterButtonID.GoToRewardPage or eRegisterButtonID.ContinueAfterRegistration:
                break;
            // The sign-in screen does the work for both services. The pressed button sets exactly
            // one flag: LoginWithApple gives AuthWithApple true and AuthWithFacebook false. This
            // layout goes along as the previous one.
            case eRegisterButtonID.LoginWithFacebook or eRegisterButtonID.LoginWithApple:
                LoginActivity.Open(new LoginLayout(ePage.LoginChoices)
                {
                    AuthWithFacebook = id == eRegisterButtonID.LoginWithFacebook,
                    AuthWithApple = id == eRegisterButtonID.LoginWithApple,
                    PreviousLayout = ActivityLayout,
                }).RunWithoutAwait();
                break;
            case eRegisterButtonID.ViewTermsAndConditions:
                URLs.OpenURL(URLs.TERMS_URL);
                break;
            case eRegisterButtonID.ViewPrivacyPolicy:
                URLs.OpenURL(URLs.PRIVACY_URL);
                break;
            default:
                Log.Warning("Unhandled register event ID");
                break;
        }
    }

    /// <summary>
    /// Keeps the way back and the form in step, so that the screen can't be left while its form is
    /// locked.
    /// </summary>
    private void EnableInput(bool enable)
    {
        ActivityLayout.AllowGoBack = enable;
        if (enable) ActivityUI.EnableSubmit();
        else ActivityUI.DisableSubmit();
    }

    private void RegisterRequested(RegisterRequestEvent request)
    {
        // The field check runs first and shows its errors at the fields; only if it passes can
        // ValidateOrNotify open a dialog.
        var isValid = ActivityUI.ValidateInputs(showErrors: true) && ValidateOrNotify(request);
        // RegisterUI locked its form before it sent the event, so a refused request must unlock it
        // here. A valid one stays locked and also loses the way back.
        EnableInput(!isValid);
        if (isValid) RunTask(token => FinishRegistrationRoutine(request, token));
    }

    private bool ValidateOrNotify(RegisterRequestEvent request)
    {
        if (NorviStringValidator.ValidateEmail(request.Email))
            return ActivityLayout.SamlLoginSession is not null || ValidatePasswordsOrNotify(request.Password, request.ReinputPassword, ResetPasswordFields);
        Refusal(PhraseKey_InvalidEmailAddress, offersSupport: false).Show(ResetEmailField);
        return false;
    }

    private async Task FinishRegistrationRoutine(RegisterRequestEvent request, CancellationToken token)
    {
        var layout = ActivityLayout;
        // The wait is set up before the request goes out, so that a quick answer is not missed.
        using var next = new WaitUntilNextOrError<RegisterResponseEvent, RegisterErrorEvent>();
        if (layout.SamlLoginSession is { } session) UserAccount.CreateSamlUser(request.FirstName, request.Email, session.Id, GUILang.CurrentLanguage);
        else UserAccount.CreateUser(request.FirstName, request.Email, request.Password, GUILang.CurrentLanguage, layout.Verified);
        var answer = await next.Task.OrCancellation(token);
        // The pattern fails for a missing answer as well as for any code but Success. A null
        // answer thus reaches Refuse as null and gives the network notice.
        if (answer is not { ErrorCode: CreateUserErrorCode.Success })
        {
            Refuse(answer?.ErrorCode);
            return;
        }

        AnalyticsHandler.UserRegistered(request.Email, request.FirstName, answer.LoginType.ToString(), GUILang.CurrentLanguage.ToString());
        if (answer.LoginType == LoginType.Email) SmartLockUtility.Remember(request.Email, request.Password);
        layout.DisplayBbConnectedMessage = answer.AccountLinkedBlackboard;
        // A profile that does not come now is asked for when it is first changed.
        await UserProfile.LoadProfile(answer.Token).WhenEnded();
        // The profile load was not given the token, so a cancellation during it is noticed only
        // here.
        token.ThrowIfCancellationRequested();
        TopicManager.LoadCoreData(forceReload: false).RunWithoutAwait();
        // IsRemoved ends the wait for a screen that has gone while the topics still load. The
        // cancellation check after it then keeps a cancelled routine from going on.
        await TaskUtility.WaitUntil(() => IsRemoved || TopicManager.Status != TopicManagerStatus.Loading);
        token.ThrowIfCancellationRequested();
        if (UserDataManager.GetToken() != answer.Token)
        {
            // A catalogue that could not be had has signed the learner out again.
            Refuse(null);
            return;
        }
        // Guest progress is merged only after the token check above has shown that the new account
        // is still signed in, and before the home screen opens.
        await GuestProgress.Merge().OrCancellation(token);

        // A home screen that led here is reused with its state and refreshed; otherwise a new
        // layout is made.
        var home = layout.PreviousLayout as BrowseLayout ?? new BrowseLayout();
        home.Refresh();
        home.ShowNewRegistration();
        await OpenHome(home);
        // Opening the home screen may have ended elsewhere, so the message appears only if that
        // very layout is on show.
        if (layout.DisplayBbConnectedMessage && ActivityManager.CurrentLayout == home) DisplayBlackboardConnectedModal();
    }

    /// <param name="code">Null when the service was not reached.</param>
    private void Refuse(CreateUserErrorCode? code)
    {
        // Unlocking comes before the dialogs. The SamlIdentityInUse notice calls GoBack when
        // dismissed, and that would return at once while AllowGoBack is false.
        EnableInput(true);
        switch (code)
        {
            case null:
                NoConnection.Show();
                break;
            case CreateUserErrorCode.EmailInUse:
                // The first button takes the typed address to the sign-in screen, whereas the
                // second clears it so that another can be entered.
                ModalManager.SendTwoButtonVerticalStackedModalRequest(
                    PhraseKey_RegistrationErrorTitle.Translate(),
                    PhraseKey_EmailInUseExplanation.Translate(),
                    PhraseKey_Login.Translate(),
                    PhraseKey_OK.Translate(),
                    () => HandOverToEmailLogin(ActivityLayout.Email).RunWithoutAwait(),
                    ResetEmailField,
                    eModalIcon.Exclamation).RunWithoutAwait();
                break;
            case CreateUserErrorCode.SamlIdentityInUse:
                Refusal(PhraseKey_SamlAccountInUse, offersSupport: false).Show(GoBack);
                break;
            case CreateUserErrorCode.InvalidEmail:
                Refusal(PhraseKey_InvalidEmailAddress, offersSupport: true).Show();
                break;
            default:
                Refusal(PhraseKey_ProblemProcessingRequest, offersSupport: true).Show(ResetEmailField);
                break;
        }
    }

    private void ResetEmailField()
    {
        // The layout is emptied first, because RegisterUI.FillFields copies the box's text from
        // it.
        ActivityLayout.Email = "";
        RefreshComponentsAsync(fullLoad: false).RunWithoutAwait();
    }

    private void ResetPasswordFields()
    {
        ActivityLayout.RegisterPasswordField = "";
        RefreshComponentsAsync(fullLoad: false).RunWithoutAwait();
    }

    private void DisplayBlackboardConnectedModal()
    {
        // Cleared before the notice is shown, so that the learner is told once.
        ActivityLayout.DisplayBbConnectedMessage = false;
        new AccountNotice(PhraseKey_ConnectBbAccount, PhraseKey_ConnectBbSuccessDescription).Show();
    }
}
