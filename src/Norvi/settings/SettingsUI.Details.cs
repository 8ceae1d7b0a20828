/*
 * Builds the account page from the profile and a draft of the name that lives in the layout.
 * Typing changes only the draft, and ApplyChanges hands the boxes' names to UserDataManager. Rows
 * that don't apply to the account are null and are dropped when formRows is put together. The
 * public methods reach the controls through fields, and check that these are alive because another
 * page may be showing.
 */
using static Norvi.app.events.settings.SettingsActivityButtonEvent;
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.settings;

// The page of the account: its address, the learner's name, and the ways to change the rest.
public sealed partial class SettingsUI
{
    private const int LongestName = 64;

    /// <summary>
    /// Set by EmailLine, which the page for a new address uses too, so UpdateEmailAddress works on
    /// both pages.
    /// </summary>
    private TextBlock? userEmailAddressLabel;
    private MenuEditableTextBox? firstNameInputField;
    private MenuEditableTextBox? lastNameInputField;
    private StandardMenuButton? confirmDetailsButton;
    private StandardMenuButton? changePasswordButton;
    private StandardMenuButton? changeEmailButton;

    /// <summary>Makes the name in the form the learner's.</summary>
    public void ApplyChanges()
    {
        // Both boxes must be alive. Otherwise nothing is changed, rather than half a name.
        if (firstNameInputField is { Alive: true } first && lastNameInputField is { Alive: true } last) UserDataManager.ChangeName(first.Text, last.Text);
    }

    public void DisableSaveProfile() => SetSavingProfile(true);

    public void EnableSaveProfile() => SetSavingProfile(false);

    /// <summary>
    /// The third box belongs to the page for a new address. ResetFields skips what is null or gone,
    /// so one call serves both pages.
    /// </summary>
    public void ResetSettingsEditFields() => ResetFields(firstNameInputField, lastNameInputField, secondaryEmailInputField);

    /// <summary>Shows the address that the profile has now.</summary>
    public void UpdateEmailAddress()
    {
        if (userEmailAddressLabel is { Alive: true } line) line.SetText($"{PhraseKey_YourEmail.Translate()}\n{UserDataManager.UserProfileData.Email}");
    }

    private static void ShowConfirmDeleteAccountModal() => ModalManager.SendOKCancelModalRequest(
        PhraseKey_DeleteAccount, PhraseKey_ConfirmDeleteAccount, PhraseKey_DeleteAccount, PhraseKey_Cancel, DeleteAccount, null, null).RunWithoutAwait();

    /// <summary>An account is deleted on a page in the browser. Whoever can't get there stays signed in.</summary>
    private static void DeleteAccount()
    {
        // The sign-out is sent only after OpenURL returned true. A missing address and a page that
        // didn't open both end in the failure notice.
        if (URLs.DELETE_ACCOUNT_URL is { } page && URLs.OpenURL(page)) Send(eButtonID.SignOut);
        else SettingsNotices.Failure.Show();
    }

    private void SetSavingProfile(bool isSaving)
    {
        // Only the pressed button gets the spinner. The ways to other pages are merely switched
        // off while the profile is saved, and may be null if the account has no password.
        SetBusy(confirmDetailsButton, isSaving);
        foreach (var way in (StandardMenuButton?[])[changePasswordButton, changeEmailButton])
        {
            if (way is { Alive: true }) way.Button.Interactable = !isSaving;
        }
    }

    private void LoadSettingsEditDetailsPage(SettingsLayout layout)
    {
        SetTitle(PhraseKey_EditAccountDetails);
        var profile = UserDataManager.UserProfileData;
        // Written to the layout first, because the notice and the button for a new verification
        // mail are chosen from it further down.
        layout.EmailVerified = UserDataManager.Verified;
        // A draft wins over the profile. With the draft "Anna" and the profile "Ana" the box
        // starts with "Anna", and with an empty draft it starts with "Ana".
        if (layout.FirstName.Length == 0) layout.FirstName = profile.FirstName;
        if (layout.LastName.Length == 0) layout.LastName = profile.LastName;
        firstNameInputField = Field(nameof(firstNameInputField), PhraseKey_FirstName, ContentKind.Standard, LongestName, layout.FirstName);
        lastNameInputField = Field(nameof(lastNameInputField), PhraseKey_LastName, ContentKind.Standard, LongestName, layout.LastName);
        // Keeps the draft in step with the box, so a later build of the page can start from it.
        firstNameInputField.TextField.Changed += text => layout.FirstName = text;
        lastNameInputField.TextField.Changed += text => layout.LastName = text;
        // Comes after both name boxes, or Return in them would not press it.
        confirmDetailsButton = SubmitButton(nameof(confirmDetailsButton), PhraseKey_Confirm, Tick, () => Send(eButtonID.SubmitDetails));

        // Someone who signed in through another service counts as well, provided the account also
        // has a password. This decides on the buttons for password, address and deletion.
        var hasPassword = IsSignedIn && (UserDataManager.GetLoginType() == LoginType.Email || UserDataManager.AccountHasPassword);
        // Offer gives null when the button isn't shown, which also replaces a reference left from
        // an earlier build.
        changePasswordButton = Offer(hasPassword, nameof(changePasswordButton), PhraseKey_ChangePassword, "Lock", () => Send(eButtonID.GoToEditPassword));
        changeEmailButton = Offer(hasPassword, nameof(changeEmailButton), PhraseKey_ChangeEmail, "UserAccount", () => Send(eButtonID.GoToEditEmail));
        Component?[] above =
        [
            EmailLine(),
            Notice(!layout.EmailVerified, "emailVerifiedStatusLabel", PhraseKey_EmailAddressNotVerified),
            Notice(UserDataManager.GetExternalLoginIssuer() == FacebookUtilities.ENTITY_ID, "accountConnectedToFacebookLabel", PhraseKey_Connected_With_Facebook),
            firstNameInputField,
            lastNameInputField,
        ];
        Component?[] buttons =
        [
            confirmDetailsButton,
            changePasswordButton,
            changeEmailButton,
            Offer(!layout.EmailVerified, "resendVerificationEmailButton", PhraseKey_ResendVerification, "UserAccount", () => Send(eButtonID.ResendVerificationEmail)),
            Offer(hasPassword && URLs.DELETE_ACCOUNT_URL is not null, "deleteAccountButton", PhraseKey_DeleteAccount, "Exit", ShowConfirmDeleteAccountModal),
        ];
        formRows = [.. Shown(above), Gap(), .. Shown(buttons)];

        // OfType passes over null, so a row that isn't offered takes no place in the form.
        static IEnumerable<SceneObject> Shown(Component?[] rows) => rows.OfType<Component>().Select(row => row.Object);

        StandardMenuButton? Offer(bool isShown, string name, GUIPhraseKey text, string icon, Action pressed) =>
            isShown ? page.OutlinedButton(name, text.Translate(), $"UIAtlas/SmallIcon-{icon}", pressed) : null;

        TextBlock? Notice(bool isShown, string name, GUIPhraseKey text) => isShown ? page.Text(name, text.Translate(), TextPreset.Small) : null;
    }

    private TextBlock EmailLine()
    {
        // Created empty and stored in the field first, because UpdateEmailAddress writes through
        // that field.
        userEmailAddressLabel = page.Text(nameof(userEmailAddressLabel), "", TextPreset.Standard);
        // The address is shown literally, with no part of it read as formatting.
        userEmailAddressLabel.Get<Label>()!.Markup = false;
        UpdateEmailAddress();
        return userEmailAddressLabel;
    }
}
