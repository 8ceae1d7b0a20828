/*
 * Builds a form with the present address, a box for the new one and an error line. Each change of
 * the text is judged without a demand to display the error, while a press asks for it and sends
 * SubmitEmail with the text only if the address is valid. ToggleConfirmDetailsButton shows and
 * ends the wait for the answer.
 */
using static Norvi.app.events.settings.SettingsActivityButtonEvent;
using static Norvi.app.ui.localization.GUIDictionaryKeys;

namespace Norvi.app.activities.settings;

// The form for a new e-mail address.
public sealed partial class SettingsUI
{
    private const int LongestEmail = 256;

    private MenuEditableTextBox? secondaryEmailInputField;
    private StandardMenuButton? confirmEmailButton;

    /// <param name="zEnable">False while the service is asked.</param>
    public void ToggleConfirmDetailsButton(bool zEnable) => SetBusy(confirmEmailButton, !zEnable);

    private void LoadSettingsEditEmailPage()
    {
        SetTitle(PhraseKey_EditAccountDetails);
        // As firstField the box gets the focus from LayoutPrefabs, unless a modal is open or the
        // focus is already in the form.
        var box = firstField = secondaryEmailInputField = Field(nameof(secondaryEmailInputField), PhraseKey_Email, ContentKind.Email, LongestEmail);
        var error = page.Error("emailErrorMessage", box, PhraseKey_InvalidEmailAddress.Translate());
        confirmEmailButton = SubmitButton(nameof(confirmEmailButton), PhraseKey_Confirm, Tick, () =>
        {
            if (ValidateEmail(displayError: true)) EventQueue.SendEvent(new SettingsActivityButtonEvent(eButtonID.SubmitEmail, box.Text));
        });
        box.TextField.Changed += _ => ValidateEmail(displayError: false);
        // Gives the button its first look. It has to wait until confirmEmailButton is set, since
        // ValidateEmail uses it.
        ValidateEmail(displayError: false);
        formRows = [EmailLine().Object, Gap(), box.Object, error.Object, Gap(), confirmEmailButton.Object];

        // The outlined button can be pressed, and then says what is wrong.
        bool ValidateEmail(bool displayError)
        {
            var isValid = error.Judge(NorviStringValidator.ValidateEmail(box.Text), displayError);
            confirmEmailButton!.Get<ButtonFace>()!.IsMain = isValid;
            return isValid;
        }
    }
}
