/*
 * Builds one page of widgets at a time in LoadPage, chosen by the layout's CurrentPage. The widget
 * fields are null when the page lacks that widget, and the other methods use this to tell which
 * form is present. Typing is written to the layout at once, and FillFields copies it back into the
 * boxes. Buttons send events and leave the decisions to LoginActivity, which in turn switches
 * IsLoginEnabled and IsResetPasswordEnabled; LoadPage applies both flags again after each build.
 */
using static Norvi.app.activities.ActivityPage;
using static Norvi.app.events.login.LoginButtonEvent;
using static Norvi.app.ui.localization.GUIDictionaryKeys;

namespace Norvi.app.activities.login;

/// <summary>Builds the pages of the sign-in screen, and checks its forms while the learner types. Each page has only its own widgets.</summary>
public sealed class LoginUI : AccountUI<LoginLayout>, IEmbeddedBrowserViews
{
    private const string LoginIcon = "UIAtlas/SmallIcon-Login";

    private MenuEditableTextBox? emailInputField;
    private MenuEditableTextBox? passwordInputField;
    private StandardMenuButton? facebookLoginButton;
    private StandardMenuButton? appleLoginButton;
    private StandardMenuButton? shibbolethLoginButton;
    private StandardMenuButton? goToEmailLoginButton;
    private StandardMenuButton? emailLoginSubmitButton;
    private FieldError? emailErrorMessage;
    private FieldError? passwordErrorMessage;
    private StandardMenuButton? forgottenPasswordButton;
    private StandardMenuButton? resetPasswordButton;

    /// <summary>False while a sign-in is under way, also for the widgets of a later build.</summary>
    public bool IsLoginEnabled { get; private set; } = true;

    /// <summary>False while the letter for a new password is being asked for.</summary>
    public bool IsResetPasswordEnabled { get; private set; } = true;

    public IEmbeddedBrowser Browser => throw new NotImplementedException("Browser not implimented");

    public void SetupEmbeddedWebView(string url) { }

    public void HideWebViewBrowser() { }

    /// <summary>
    /// The fields must be emptied along with the widgets. A submit button left over from an earlier
    /// page would make ValidateLoginDetails and SubmitForm act on a form that is gone.
    /// </summary>
    public override void Remove()
    {
        base.Remove();
        (emailInputField, passwordInputField, emailErrorMessage, passwordErrorMessage) = (null, null, null, null);
        (facebookLoginButton, appleLoginButton, shibbolethLoginButton, goToEmailLoginButton) = (null, null, null, null);
        (emailLoginSubmitButton, forgottenPasswordButton, resetPasswordButton) = (null, null, null);
    }

    public void SetLoginEnabled(bool value)
    {
        // The flag is stored even when the page has none of these widgets, so that a page built
        // later starts in the right state.
        IsLoginEnabled = value;
        emailLoginSubmitButton?.EnableLoadingSpinner(!value);
        emailLoginSubmitButton?.Button.Interactable = value;
        forgottenPasswordButton?.Button.Interactable = value;
        ToggleLoginChoiceButtons(value);
    }

    public void SetResetPasswordEnabled(bool value)
    {
        IsResetPasswordEnabled = value;
        resetPasswordButton?.EnableLoadingSpinner(!value);
        // Enabling is not enough by itself: with value true and an address that fails the check,
        // the button stays disabled until the address is corrected.
        resetPasswordButton?.Button.Interactable = value && NorviStringValidator.ValidateEmail(emailInputField?.Text);
    }

    public void ToggleLoginChoiceButtons(bool interactable)
    {
        foreach (var button in (StandardMenuButton?[])[appleLoginButton, facebookLoginButton, goToEmailLoginButton, shibbolethLoginButton])
            button?.Button.Interactable = interactable;
    }

    /// <summary>Whether the form can be sent; false on a page without it.</summary>
    public bool ValidateLoginDetails(LoginLayout layout, bool displayErrorMessage)
    {
        // The submit button stands for the whole form. LoadEmailForm creates it together with both
        // boxes and both errors, which is why they are used below without null checks.
        if (emailLoginSubmitButton is null) return false;
        // An institution's user name need not be an e-mail address, so whatever is in the box
        // passes, even nothing.
        var isName = layout.ExternalLoginIssuer is not null || NorviStringValidator.ValidateEmail(emailInputField!.Text);
        // The single & judges both fields each time. With && a bad address would hide the message
        // about a blank password.
        var isValid = emailErrorMessage!.Judge(isName, displayErrorMessage)
            & passwordErrorMessage!.Judge(passwordInputField!.Text.Length > 0, displayErrorMessage);
        // This changes only the look of the button. An incomplete form can still be sent, and
        // LoginWithForm then checks it again with the messages shown.
        emailLoginSubmitButton.Get<ButtonFace>()!.IsMain = isValid;
        return isValid;
    }

    /// <summary>Sends the page's form, if it has one.</summary>
    public void SubmitForm()
    {
        // A page has at most one of the two forms, so only one of these lines has an effect; on
        // other pages neither does.
        SubmitLogin();
        resetPasswordButton?.Button.OnSubmit();
    }

    private void SubmitLogin()
    {
        if (emailLoginSubmitButton is not null) EventQueue.SendEvent(new LoginButtonEvent(emailInputField!.Text, passwordInputField!.Text));
    }

    protected override async Task LoadPage(IActivityUIContext<LoginLayout> context)
    {
        switch (context.Layout.CurrentPage)
        {
            case ePage.LoginChoices:
                LoadChoices(context.Layout);
                break;
            case ePage.LoginEmail:
                LoadEmailForm(context.Layout);
                // This must follow the form, because it moves the focus to widgets that the form
                // has just created.
                await LoadCredentials(context);
                break;
            case ePage.LoginForgotPassword:
                LoadForgottenPasswordForm(context.Layout);
                break;
            case ePage.LoginForgotPasswordSent:
                LoadSentPage();
                break;
            case ePage.LoginShibboleth:
                await LoadInstitutions(context);
                break;
            default:
                Log.Warning("Unhandled case in load all prefabs");
                break;
        }
        // New widgets know nothing of a request that is still running, so the stored flags are
        // applied to them here.
        SetLoginEnabled(IsLoginEnabled);
        SetResetPasswordEnabled(IsResetPasswordEnabled);
    }

    protected override void FillFields(LoginLayout layout)
    {
        emailInputField?.Text = layout.Email;
        passwordInputField?.Text = layout.Password;
    }

    private static Action Send(eLoginButtonID id) => () => EventQueue.SendEvent(new LoginButtonEvent(id));

    private void LoadChoices(LoginLayout layout)
    {
        MenuPage.SetTitle((layout.AuthWithFacebook ? PhraseKey_Connect_With_Facebook : PhraseKey_Login).Translate());
        // While an outside sign-in was asked for, the page has only its title. EndOutsideLogin
        // clears the flags to bring the buttons back.
        if (layout.AuthWithFacebook || layout.AuthWithApple) return;
        goToEmailLoginButton = Page.Button(
            nameof(goToEmailLoginButton), PhraseKey_Login_With_Email.Translate(), LoginIcon, Send(eLoginButtonID.GoToEmailLogin));
        (Rows, FirstFocus) = ([goToEmailLoginButton.Object], goToEmailLoginButton.Button);
        if (layout.ExternalLoginIssuer is not null) return;
        if (SamlClient.MayHaveInstitutions) shibbolethLoginButton = Choice(nameof(shibbolethLoginButton), PhraseKey_ShibbolethLogin, "Education", eLoginButtonID.GoToShibboleth);
        if (ServiceSettings.Current.HasApple) appleLoginButton = Choice(nameof(appleLoginButton), PhraseKey_Login_With_Apple, "Apple", eLoginButtonID.LoginWithApple);
        if (ServiceSettings.Current.HasFacebook) facebookLoginButton = Choice(nameof(facebookLoginButton), PhraseKey_Login_With_Facebook, "Facebook", eLoginButtonID.LoginWithFacebook);
        // Choices that are not offered are null and drop out, while the order stays fixed. Without
        // Apple the rows are e-mail, institution, Facebook.
        Rows = [.. Rows, .. new[] { shibbolethLoginButton, appleLoginButton, facebookLoginButton }.OfType<StandardMenuButton>().Select(button => button.Object)];

        StandardMenuButton Choice(string name, GUIPhraseKey text, string icon, eLoginButtonID id) =>
            Page.OutlinedButton(name, text.Translate(), $"UIAtlas/SmallIcon-{icon}", Send(id));
    }

    private void LoadEmailForm(LoginLayout layout)
    {
        // Null means an e-mail account. Otherwise the institution may supply its own labels and
        // kinds of input, and each one it leaves out has a default.
        var issuer = layout.ExternalLoginIssuer;
        MenuPage.SetTitle((issuer is null ? PhraseKey_Login_With_Email : PhraseKey_ShibbolethLogin).Translate());
        var email = issuer is null
            ? LoadEmailField(layout, PhraseKey_Email.Translate(), ContentKind.Email)
            : LoadEmailField(
                layout, LabelOr(issuer.ExternalCredentialLabel, "Username"), (issuer.ExternalCredentialType ?? eCredentialType.Alphanumeric).GetContentType());
        var password = passwordInputField = Page.Field(
            nameof(passwordInputField),
            LabelOr(issuer?.ExternalPasswordLabel, PhraseKey_Password.Translate()),
            (issuer?.ExternalPasswordType ?? eCredentialType.Password).GetContentType(),
            characterLimit: 0);
        passwordErrorMessage = Page.Error(nameof(passwordErrorMessage), password, PhraseKey_PasswordIsBlank.Translate());
        password.TextField.Changed += text => layout.Password = text;
        // While the learner types, the button's look follows the input, but no error is asked for;
        // that waits until the form is sent.
        foreach (var box in (MenuEditableTextBox[])[email, password]) box.TextField.Changed += _ => ValidateLoginDetails(layout, displayErrorMessage: false);

        emailLoginSubmitButton = Page.Button(nameof(emailLoginSubmitButton), PhraseKey_Login.Translate(), LoginIcon, SubmitLogin, ButtonTemplates.LargerPath);
        emailLoginSubmitButton.Get<ButtonFace>()!.IsMain = false;
        Rows = [email.Object, emailErrorMessage!.Object, password.Object, passwordErrorMessage.Object, Page.Spacer("spacer"), emailLoginSubmitButton.Object];
        // A first choice of focus, which LoadCredentials may replace once the device's store has
        // answered.
        BeginInEmptyField(layout);
        // The way to a new password is only for e-mail accounts; an institution's form ends with
        // the submit button.
        if (issuer is not null) return;
        forgottenPasswordButton = Page.OutlinedButton(
            nameof(forgottenPasswordButton), PhraseKey_ForgottenPassword.Translate(), "UIAtlas/SmallIcon-Question", Send(eLoginButtonID.GoToForgotPassword));
        Rows = [.. Rows, forgottenPasswordButton.Object];

        static string LabelOr(string? label, string otherwise) => string.IsNullOrEmpty(label) ? otherwise : label;
    }

    /// <summary>
    /// Shared by the sign-in form and the form for a new password. Both write to layout.Email, so
    /// an address typed in one is there in the other.
    /// </summary>
    private MenuEditableTextBox LoadEmailField(LoginLayout layout, string caption, ContentKind kind)
    {
        var email = emailInputField = Page.Field(nameof(emailInputField), caption, kind, LongestEmail);
        emailErrorMessage = Page.Error(nameof(emailErrorMessage), email, PhraseKey_InvalidEmailAddress.Translate());
        email.TextField.Changed += text => layout.Email = text;
        TrimWhenEnded(email);
        return email;
    }

    /// <summary>Fills an empty form from the device's store. What is kept for an e-mail account is nothing for an institution to see.</summary>
    private async Task LoadCredentials(IActivityUIContext<LoginLayout> context)
    {
        var layout = context.Layout;
        // All four conditions must hold, so nothing already typed is overwritten. A learner who
        // comes back from the new password page with an address in the layout keeps it.
        if (layout is not { SavedCredential: null, Email: "", Password: "", ExternalLoginIssuer: null }) return;
        var (status, credential) = await SmartLockUtility.LoadCredentials(SmartLockCredentials.Instance);
        // The page may have been replaced during the wait. Its button could then be null, and the
        // layout no longer this page's to fill.
        if (context.CancellationToken.Cancelled) return;
        if (status == Status.Success && credential is not null)
        {
            (layout.Email, layout.Password, layout.SavedCredential) = (credential.ID, credential.Password, credential);
            // Both fields are filled, so the only step left is to send the form.
            FirstFocus = emailLoginSubmitButton!.Button;
            return;
        }
        PlatformDebug.VerboseWarning($"Smart lock failed with status: {status}. Falling back to profile data");
        // The profile gives an address but no password. With a known address the focus goes to the
        // password box, and with an empty one to the address box.
        layout.Email = UserDataManager.UserProfileData.Email;
        BeginInEmptyField(layout);
    }

    private void BeginInEmptyField(LoginLayout layout) =>
        FirstFocus = (layout.Email.Length == 0 ? emailInputField : passwordInputField)!.TextField;

    private void LoadForgottenPasswordForm(LoginLayout layout)
    {
        MenuPage.SetTitle(PhraseKey_ForgottenPassword.Translate());
        var email = LoadEmailField(layout, PhraseKey_Email.Translate(), ContentKind.Email);
        var error = emailErrorMessage!;
        // Checked on each change and again at the end of editing, so the error and the button
        // follow the final text too.
        email.TextField.Changed += Check;
        email.TextField.Ended += Check;
        resetPasswordButton = Page.Button(
            nameof(resetPasswordButton),
            PhraseKey_ResetPassword.Translate(),
            "UIAtlas/SmallIcon-Tick",
            () => EventQueue.SendEvent(new ForgotPasswordRequestEvent(email.Text)));
        (Rows, FirstFocus) = ([email.Object, error.Object, Page.Spacer("spacer"), resetPasswordButton.Object], email.TextField);

        void Check(string text)
        {
            // The end of editing can also be reported when the box is already gone, and its error
            // and button must then be left alone.
            if (!email.Alive) return;
            error.IsShown = !NorviStringValidator.ValidateEmail(text);
            // The stored flag is passed on, not true, so typing while a request is running cannot
            // enable the button again.
            SetResetPasswordEnabled(IsResetPasswordEnabled);
        }
    }

    private void LoadSentPage()
    {
        MenuPage.SetTitle(PhraseKey_ForgottenPassword.Translate());
        var message = Page.Text("forgotPasswordMessage", (ServiceSettings.UsesBuiltInService ? PhraseKey_ResetPasswordOpened : PhraseKey_ResetPasswordSent).Translate());
        // OK sends the same event as the back button; from this page GoBack leads to the e-mail
        // form.
        var ok = Page.Button("forgotPasswordOkButton", PhraseKey_OK.Translate(), null, Send(eLoginButtonID.Back));
        (Rows, FirstFocus) = ([message.Object, Page.Spacer("spacer"), ok.Object], ok.Button);
    }
}
