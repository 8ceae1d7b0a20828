/*
 * Builds the widgets for the layout's current page and keeps references to those that are needed
 * later. What is typed goes straight into the layout, and FillFields copies it back into the
 * boxes. SubmitRegistration validates, locks the form and sends a RegisterRequestEvent;
 * RegisterActivity answers with EnableSubmit if the request is refused. Other buttons just send a
 * RegisterButtonEvent, so this class never changes the page itself.
 */
using static Norvi.app.activities.ActivityPage;
using static Norvi.app.events.register.RegisterButtonEvent;
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.register;

/// <summary>Builds the pages of the sign-up screen, and checks its form while the learner types. Each page has only its own widgets.</summary>
public sealed class RegisterUI : AccountUI<RegisterLayout>
{
    private const int LongestFirstName = 64;
    /// <summary>
    /// Marks the labels of fields that must be filled in. The note at the end of LoadSmallPrint
    /// explains the mark.
    /// </summary>
    private const string Required = "*";

    /// <summary>
    /// These references are null on pages without the widget. The password field and its error
    /// exist only in a form without a session, which is why they are tested apart from the others.
    /// </summary>
    private MenuEditableTextBox? firstNameField;
    private MenuEditableTextBox? emEmailInputField;
    private MenuEditableTextBox? passwordField;
    private FieldError? emailErrorMessage;
    private FieldError? newPasswordErrorMessage;
    private DoubleSmallTextOnlyButton? viewTermsAndPPButton;
    private StandardMenuButton? submitCreateUserButton;

    /// <summary>False while the account is being made, also for the widgets of a later build.</summary>
    private bool isEnabled = true;

    /// <summary>The layout's address is the learner's own. One that came with an identity is not offered: another one is wanted.</summary>
    private bool isEmailTyped;

    public override void Remove()
    {
        // The references are dropped so that later calls don't touch removed widgets. isEnabled
        // and isEmailTyped are not reset here.
        base.Remove();
        (firstNameField, emEmailInputField, passwordField) = (null, null, null);
        (emailErrorMessage, newPasswordErrorMessage, viewTermsAndPPButton, submitCreateUserButton) = (null, null, null, null);
    }

    /// <summary>Whether the form can be sent; false on a page without it. The first name may stay empty.</summary>
    public bool ValidateInputs(bool showErrors)
    {
        // LoadRegisterEmail sets this button after the e-mail box and its error, so a button that
        // is there vouches for both. The null-forgiving marks below rest on that order.
        if (submitCreateUserButton is null) return false;
        var isValid = emailErrorMessage!.Judge(NorviStringValidator.ValidateEmail(emEmailInputField!.Text), showErrors);
        // The compound assignment, unlike a short-circuiting test, judges the password even if the
        // address has failed. With a bad address and a short password, both fields are judged in
        // one go.
        if (passwordField is not null) isValid &= newPasswordErrorMessage!.Judge(NorviPasswordValidator.Validate(passwordField.Text), showErrors);
        submitCreateUserButton.Get<ButtonFace>()!.IsMain = isValid;
        return isValid;
    }

    /// <summary>Sends the form once, if it is valid; else it shows what is wrong.</summary>
    public void SubmitRegistration(RegisterLayout layout)
    {
        // isEnabled stops a second press or submit event while the first request is on its way.
        if (!isEnabled || !ValidateInputs(showErrors: true)) return;
        // Locking comes before sending, because RegisterRequested may unlock the form again when
        // it turns the request down. The other order could leave a refused form locked.
        DisableSubmit();
        var password = layout.RegisterPasswordField;
        // The form asks for the password once, so it fills both places of the event and the
        // comparison in RegisterActivity holds. The address comes from the layout, whereas the box
        // was validated; the box's Changed handler keeps the two alike.
        EventQueue.SendEvent(new RegisterRequestEvent(layout.FirstName.Trim(), layout.Email, password, password));
    }

    public void EnableSubmit() => Enable(true);

    public void DisableSubmit() => Enable(false);

    protected override async Task LoadPage(IActivityUIContext<RegisterLayout> context)
    {
        switch (context.Layout.CurrentPage)
        {
            case ePage.RegisterSignUpChoices:
                LoadSignUpChoices();
                break;
            case ePage.RegisterEmail:
                LoadRegisterEmail(context.Layout);
                break;
            case ePage.RegisterShibboleth:
                await LoadInstitutions(context);
                break;
            case ePage.RegisterReward:
                LoadAccountCreated(context.Layout);
                break;
        }
        // Freshly built widgets know nothing of a running registration, so the lock is applied to
        // them again.
        if (!isEnabled) DisableSubmit();
    }

    protected override void FillFields(RegisterLayout layout)
    {
        firstNameField?.Text = layout.FirstName;
        // An address that came with an identity is kept out of the box until the learner types
        // one. As the box is what gets validated, that address can't be sent unseen.
        if (layout.SamlLoginSession is null || isEmailTyped) emEmailInputField?.Text = layout.Email;
        passwordField?.Text = layout.RegisterPasswordField;
    }

    /// <summary>
    /// Returns an action, so the event goes out at the press and not while the page is being built.
    /// </summary>
    private static Action Send(eRegisterButtonID id) => () => EventQueue.SendEvent(new RegisterButtonEvent(id));

    private void Enable(bool enable)
    {
        // The state is stored before any widget is touched, so it also holds on a page that has
        // none of them. LoadPage reads it after the next build.
        isEnabled = enable;
        foreach (var box in (MenuEditableTextBox?[])[firstNameField, emEmailInputField, passwordField]) box?.EnableEditing(enable);
        viewTermsAndPPButton?.SetButtonInteractable(enable);
        // The spinner is the reverse of the button's state: it turns while input is locked.
        submitCreateUserButton?.EnableLoadingSpinner(!enable);
        submitCreateUserButton?.Button.Interactable = enable;
        submitCreateUserButton?.Select();
    }

    private void LoadSignUpChoices()
    {
        MenuPage.SetTitle(PhraseKey_SignUp.Translate());
        var email = Page.Button(
            "signUpEmailButton", PhraseKey_SignUpWithEmail.Translate(), "UIAtlas/SmallIcon-Email", Send(eRegisterButtonID.GoToSignUpEmailPage));
        var settings = ServiceSettings.Current;
        (bool IsSetUp, string Name, GUIPhraseKey Text, string Icon, eRegisterButtonID Sends)[] others =
        [
            (SamlClient.MayHaveInstitutions, "signUpShibbolethButton", PhraseKey_SignUpWithShibboleth, "Education", eRegisterButtonID.GoToSignUpShibbolethPage),
            (settings.HasApple, "appleSignUpButton", PhraseKey_Sign_Up_With_Apple, "Apple", eRegisterButtonID.LoginWithApple),
            (settings.HasFacebook, "facebookSignUpButton", PhraseKey_Sign_Up_With_Facebook, "Facebook", eRegisterButtonID.LoginWithFacebook),
        ];
        // The query is lazy: the buttons are created when Rows is put together below. Going
        // through it a second time would create them again.
        var buttons = others.Where(way => way.IsSetUp)
            .Select(way => Page.OutlinedButton(way.Name, way.Text.Translate(), $"UIAtlas/SmallIcon-{way.Icon}", Send(way.Sends)).Object);
        var message = ServiceSettings.UsesBuiltInService ? PhraseKey_SignUp_Message_This_Computer : PhraseKey_SignUp_Message_Short;
        var text = Page.Text("signUpChoicesText", message.Translate(), TextPreset.Standard);
        var logo = Page.Create<SceneObject>(MenuTemplates.LogoPath, "norviLogo");
        Rows = [logo, Page.Spacer("spacer1"), email.Object, .. buttons, Page.Spacer("spacer2"), text.Object];
        FirstFocus = email.Button;
    }

    private void LoadRegisterEmail(RegisterLayout layout)
    {
        // The local variable is never null, while the field may be. The handlers below work with
        // the layout that this page was built for.
        var firstName = firstNameField = Page.Field(nameof(firstNameField), PhraseKey_FirstName.Translate(), ContentKind.Standard, LongestFirstName);
        firstName.TextField.Changed += text => layout.FirstName = text;
        TrimWhenEnded(firstName);

        var email = emEmailInputField = Page.Field(nameof(emEmailInputField), $"{PhraseKey_Email.Translate()} {Required}", ContentKind.Email, LongestEmail);
        emailErrorMessage = Page.Error(nameof(emailErrorMessage), email, PhraseKey_InvalidEmailAddress.Translate());
        email.TextField.Changed += text =>
        {
            (layout.Email, isEmailTyped) = (text, true);
            // While typing, the check runs with showErrors false; it is submitting that asks for
            // the errors.
            ValidateInputs(showErrors: false);
        };
        TrimWhenEnded(email);

        var submit = submitCreateUserButton = Page.Button(
            nameof(submitCreateUserButton), PhraseKey_SignUp.Translate(), "UIAtlas/SmallIcon-Tick", () => SubmitRegistration(layout), ButtonTemplates.LargerPath);
        // The form starts without a valid address, so the button is not the main one until
        // ValidateInputs finds the form complete.
        submit.Get<ButtonFace>()!.IsMain = false;
        FirstFocus = firstName.TextField;

        SceneObject[] fields = [firstName.Object, email.Object, emailErrorMessage.Object];
        SceneObject[] button = [Page.Spacer("spacer1"), submit.Object];
        // The session's provider decides what the form needs. Without a session it asks for a
        // password and shows the terms; Facebook needs just the name and address; any other
        // provider also gets its name and a warning to use a personal address.
        switch (layout.SamlLoginSession?.IdentityProvider)
        {
            case null:
                MenuPage.SetTitle(PhraseKey_SignUpWithEmail.Translate());
                // Only this case calls LoadPasswordField. In the others passwordField stays null,
                // and ValidateInputs judges the address alone.
                Rows = [.. fields, .. LoadPasswordField(layout), .. button, .. LoadSmallPrint()];
                break;
            case { EntityID: FacebookUtilities.ENTITY_ID }:
                MenuPage.SetTitle(PhraseKey_Sign_Up_With_Facebook.Translate());
                Rows = [.. fields, .. button];
                break;
            case var provider:
                MenuPage.SetTitle(PhraseKey_SignUpWithShibbolethTitle.Translate());
                var warning = Page.Text(
                    "usePersonalEmailWarning", PhraseKey_UsePersonalEmailWarning.Translate(SamlLoginUI.NameOf(provider)), TextPreset.Standard);
                // The text contains the institution's name, which must appear as it is and not be
                // read as markup.
                warning.Get<Label>()!.Markup = false;
                Rows = [.. LoadOrganisation(provider), .. fields, warning.Object, .. button];
                break;
        }
    }

    private SceneObject[] LoadPasswordField(RegisterLayout layout)
    {
        passwordField = Page.Field(nameof(passwordField), $"{PhraseKey_Password.Translate()} {Required}", ContentKind.Password, characterLimit: 0);
        newPasswordErrorMessage = Page.Error(
            nameof(newPasswordErrorMessage), passwordField, PhraseKey_PasswordTooShort.Translate(NorviPasswordValidator.MIN_PASSWORD_LENGTH));
        // As with the address, each change goes to the layout first, and the check then updates
        // the submit button.
        passwordField.TextField.Changed += text =>
        {
            layout.RegisterPasswordField = text;
            ValidateInputs(showErrors: false);
        };
        return [passwordField.Object, newPasswordErrorMessage.Object];
    }

    private SceneObject[] LoadSmallPrint()
    {
        var thanks = $"{PhraseKey_ThanksForChoosingNorvi.Translate()}\n{PhraseKey_WeWillHelpYou.Translate()}";
        var about = Page.Text("registrationAboutText", $"{thanks}\n\n{PhraseKey_YouAgreeToTermsAndPrivacyPolicy.Translate()}", TextPreset.Small);
        viewTermsAndPPButton = Page.Create<DoubleSmallTextOnlyButton>(ButtonTemplates.DoubleTextPath, nameof(viewTermsAndPPButton));
        viewTermsAndPPButton.SetButtonText(PhraseKey_TermsAndConditions.Translate(), PhraseKey_ViewPrivacyPolicy.Translate());
        // The two actions stand in the same order as the two texts above: terms first, then
        // privacy policy.
        viewTermsAndPPButton.SetOnClickListener(Send(eRegisterButtonID.ViewTermsAndConditions), Send(eRegisterButtonID.ViewPrivacyPolicy));
        var note = Page.Text("requiredFieldText", $"{Required} {PhraseKey_Required_Field.Translate()}", TextPreset.Small);
        return [about.Object, viewTermsAndPPButton.Object, note.Object];
    }

    private SceneObject[] LoadOrganisation(IdentityProvider provider)
    {
        var name = Page.Create<TextBox>(MenuTemplates.LabelPath, "organisationValue");
        name.SetSize(TextPreset.Large);
        name.SetAlignment(DynamicTextAlignment.Centered);
        SamlLoginUI.ShowName(name, provider);
        return [name.Object, Page.Text("organisationLabel", PhraseKey_CreatingLinkedAccount.Translate()).Object, Page.Spacer("spacer2")];
    }

    private void LoadAccountCreated(RegisterLayout layout)
    {
        MenuPage.SetTitle(PhraseKey_AccountCreated.Translate(), ToolBarPanel.ToolBarMode.TitleOnly);
        var slide = Page.Create<IconWithText>(MenuTemplates.PicturePath, "registrationSlide");
        slide.SetSprite(SpriteAssets.UIAssets?.Find("UIAtlas/Norvi-Account"));
        slide.SetText(null, PhraseKey_RegisterComplete.Translate());
        // Somebody who came from another screen is offered to continue. Without a previous layout
        // there is a welcome text and a button to the home screen instead.
        if (layout.PreviousLayout is not null)
        {
            var onwards = Page.Button(
                "continueButton", PhraseKey_Continue.Translate(), "UIAtlas/SmallIcon-Play", Send(eRegisterButtonID.ContinueAfterRegistration));
            (Rows, FirstFocus) = ([slide.Object, onwards.Object], onwards.Button);
            return;
        }
        var info = Page.Text(
            "registrationInfo", $"{PhraseKey_Thanks_For_Signing_Up.Translate()}\n\n{PhraseKey_Welcome_Start_Learning.Translate()}", TextPreset.Standard);
        var home = Page.Button("homeButton", PhraseKey_Start.Translate(), "UIAtlas/SmallIcon-Home", Send(eRegisterButtonID.GoHome));
        (Rows, FirstFocus) = ([slide.Object, info.Object, Page.Spacer("spacer"), home.Object], home.Button);
    }
}
