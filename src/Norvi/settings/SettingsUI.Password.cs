/*
 * Builds a form of three password boxes, each with an error line below it, and keeps what is typed
 * in the layout. When a box changes or ends, the texts go through NorviPasswordValidator, whose
 * results then set the button and the error lines. A press sends the texts in a
 * ChangePasswordRequestEvent. While that request runs, isChangingPassword keeps the button off
 * whatever is typed.
 */
using static Norvi.app.ui.localization.GUIDictionaryKeys;

namespace Norvi.app.activities.settings;

// The form for a new password. Its boxes hold exactly what was typed.
public sealed partial class SettingsUI
{
    /// <summary>
    /// In the order current, new, repeated, which UpdateConfirmPasswordButton relies on. It is
    /// empty until the page is first built.
    /// </summary>
    private MenuEditableTextBox[] passwordFields = [];
    private StandardMenuButton? confirmPasswordButton;
    /// <summary>
    /// Kept apart from the button, because the button's state is worked out again at each change
    /// and typing would otherwise turn it back on during a request.
    /// </summary>
    private bool isChangingPassword;

    public void DisableChangePassword() => SetChangingPassword(true);

    public void EnableChangePassword() => SetChangingPassword(false);

    /// <summary>From the last to the first, so that the repetition never differs on the way.</summary>
    public void ResetPasswordEditFields() => ResetFields([.. Enumerable.Reverse(passwordFields)]);

    private void SetChangingPassword(bool isChanging)
    {
        isChangingPassword = isChanging;
        UpdateConfirmPasswordButton();
    }

    private void UpdateConfirmPasswordButton()
    {
        // Also guards the indexes below, since the array is filled in the same build that makes
        // the button.
        if (confirmPasswordButton is not { Alive: true } button) return;
        // Leaves its results in the validator's properties, so it must run before PasswordsValid
        // is read here and before the error lines read the others.
        NorviPasswordValidator.ValidatePasswords(passwordFields[0].Text, passwordFields[1].Text, passwordFields[2].Text);
        button.EnableLoadingSpinner(isChangingPassword);
        button.Button.Interactable = !isChangingPassword && NorviPasswordValidator.PasswordsValid;
    }

    private void LoadSettingsEditPasswordPage(SettingsLayout layout)
    {
        SetTitle(PhraseKey_EditPassword);
        var current = firstField = PasswordField("currentPasswordInputField", PhraseKey_CurrentPassword, layout.CurrentPassword);
        var next = PasswordField("newPasswordInputField", PhraseKey_NewPassword, layout.NewPassword);
        var repeated = PasswordField("confirmNewPasswordInputField", PhraseKey_ConfirmNewPassword, layout.ConfirmNewPassword);
        var isBlank = page.Error("currentPasswordErrorMessage", current, PhraseKey_PasswordIsBlank.Translate());
        var isShort = page.Error("newPasswordErrorMessage", next, PhraseKey_PasswordTooShort.Translate(NorviPasswordValidator.MIN_PASSWORD_LENGTH));
        var differs = page.Error("confirmNewPasswordErrorMessage", repeated, PhraseKey_PasswordsDoNotMatch.Translate());
        confirmPasswordButton = SubmitButton(nameof(confirmPasswordButton), PhraseKey_Confirm, Tick, () =>
            EventQueue.SendEvent(new ChangePasswordRequestEvent(current.Text, next.Text, repeated.Text)));
        // Must be set before the first call of UpdateConfirmPasswordButton, which reads all three
        // places.
        passwordFields = [current, next, repeated];
        foreach (var box in passwordFields)
        {
            box.TextField.Changed += _ =>
            {
                (layout.CurrentPassword, layout.NewPassword, layout.ConfirmNewPassword) = (current.Text, next.Text, repeated.Text);
                // Typing the current password doesn't bring up errors about a new one that may not
                // have been started.
                ValidatePasswords(checkNewPasswords: box != current);
            };
            WhenEnded(box, () => ValidatePasswords(checkNewPasswords: box != current));
        }
        // Judges the texts taken from the layout, and gives a rebuilt button its spinner if a
        // request is still under way.
        UpdateConfirmPasswordButton();
        formRows = [current.Object, isBlank.Object, next.Object, isShort.Object, repeated.Object, differs.Object, Gap(), confirmPasswordButton.Object];

        void ValidatePasswords(bool checkNewPasswords)
        {
            // Comes first, because it refreshes the results that the lines below read.
            UpdateConfirmPasswordButton();
            isBlank.IsShown = NorviPasswordValidator.IsCurrentPasswordEmpty;
            if (!checkNewPasswords) return;
            isShort.IsShown = !NorviPasswordValidator.IsMinLengthMet;
            // An empty repetition is not yet a mistake, so the line is left as it was. With "abc"
            // against "abcd" it appears, and it goes once they match.
            if (repeated.Text.Length > 0) differs.IsShown = !NorviPasswordValidator.IsMatching;
        }
    }

    private MenuEditableTextBox PasswordField(string name, GUIPhraseKey caption, string text = "") =>
        Field(name, caption, ContentKind.Password, characterLimit: 0, text);
}
