/*
 * Builds a form with two password boxes and a button that sends both texts in a
 * ConvertShibbolethAccountEvent. The boxes and the button are kept in fields, so the public
 * methods can empty them or show a request under way. Those methods do nothing while the controls
 * are missing or no longer alive.
 */
using static Norvi.app.ui.localization.GUIDictionaryKeys;

namespace Norvi.app.activities.settings;

// The form that gives an institution's account a password of its own.
public sealed partial class SettingsUI
{
    private MenuEditableTextBox? convertShibbolethPassword;
    private MenuEditableTextBox? convertShibbolethConfirmPassword;
    private StandardMenuButton? convertShibbolethSubmitButton;

    public void DisableConvertShibbolethAccount() => SetBusy(convertShibbolethSubmitButton, true);

    public void EnableConvertShibbolethAccount() => SetBusy(convertShibbolethSubmitButton, false);

    public void ResetConvertAccountPasswords() => ResetFields(convertShibbolethPassword, convertShibbolethConfirmPassword);

    private void LoadConvertShibbolethPage()
    {
        SetTitle(PhraseKey_ConvertShibbolethAccount);
        var description = page.Text("convertShibbolethDescription", PhraseKey_ConvertShibbolethAccountDescription.Translate());
        var password = convertShibbolethPassword = PasswordField(nameof(convertShibbolethPassword), PhraseKey_Password);
        var repeated = convertShibbolethConfirmPassword = PasswordField(nameof(convertShibbolethConfirmPassword), PhraseKey_ConfirmPassword);
        // Made after both boxes, because SubmitButton ties the Return key to the fields that exist
        // when it is called.
        convertShibbolethSubmitButton = SubmitButton(nameof(convertShibbolethSubmitButton), PhraseKey_ConvertShibbolethAccount, Tick, () =>
            EventQueue.SendEvent(new ConvertShibbolethAccountEvent(password.Text, repeated.Text)));
        formRows = [description.Object, Gap(), password.Object, repeated.Object, Gap(), convertShibbolethSubmitButton.Object];
    }
}
