/*
 * Fills formRows with one of two pages, which LayoutPrefabs later puts on the card. Pressing the
 * code form's button sends a ConnectBbAccountEvent with the typed text, and the success page's
 * button sends Back. The latest error is kept in the layout as well as on the page, so
 * LayoutPrefabs can show it again after the page was built anew.
 */
using static Norvi.app.events.settings.SettingsActivityButtonEvent;
using static Norvi.app.ui.localization.GUIDictionaryKeys;

namespace Norvi.app.activities.settings;

// The form for a Blackboard code, and the page that follows when the code was taken.
public sealed partial class SettingsUI
{
    private const int LongestCode = 100;

    private FieldError connectBbErrorMessage = null!;

    private void LoadConnectBbAccountPage(SettingsLayout layout)
    {
        var description = BlackboardDescription("connectBbDescription");
        var code = Field("connectBbCode", PhraseKey_ConnectBbCode, ContentKind.Integer, LongestCode);
        var submit = SubmitButton("connectBbSubmitButton", PhraseKey_ConnectBbAccount, null, () => EventQueue.SendEvent(new ConnectBbAccountEvent(code.Text)));
        connectBbErrorMessage = page.Error(nameof(connectBbErrorMessage), code, "");
        // The box starts empty, so the button starts off, and the handler below turns it on with
        // the first character.
        submit.Button.Interactable = false;
        // Typing "7" turns the button on and clears an earlier error. Deleting it again turns the
        // button off and shows the invalid-code message.
        code.TextField.Changed += text =>
        {
            submit.Button.Interactable = text.Length > 0;
            ShowConnectBbError(layout.ConnectBbErrorMessage = text.Length > 0 ? "" : PhraseKey_ConnectErrorInvalidCode.Translate());
        };
        formRows = [description, Gap(), .. InstitutionRows(layout.ConnectedInstitutions ?? []), code.Object, submit.Object, connectBbErrorMessage.Object];
    }

    private void LoadConnectBbSuccessPage() => formRows =
    [
        BlackboardDescription("connectBbSuccessDescription"),
        Gap(),
        page.Button("connectBbSuccessContinueButton", PhraseKey_Continue.Translate(), null, () => Send(eButtonID.Back)).Object,
    ];

    private SceneObject BlackboardDescription(string name)
    {
        SetTitle(PhraseKey_ConnectBbAccount);
        return page.Text(name, PhraseKey_ConnectBbAccountDescription.Translate()).Object;
    }

    private SceneObject[] InstitutionRows(string[] institutions)
    {
        // Without institutions the title and the gap are left out too, so the description's own
        // gap is followed directly by the code box.
        if (institutions.Length == 0) return [];
        var list = page.Create<UIText>(MenuTemplates.SmallTextPath, "connectedInstitutionsList");
        list.Text = string.Join("\n\n", institutions);
        var title = Caption("connectedInstitutionsTitle", PhraseKey_ConnectBbInstitutionsListTitle);
        title.Get<TextBlock>()!.SetTextAlignment(DynamicTextAlignment.Centered);
        return [title, list.Object, Gap()];
    }

    /// <summary>An empty message hides the line.</summary>
    private void ShowConnectBbError(string message)
    {
        connectBbErrorMessage.Object.Get<TextBlock>()!.SetText(message);
        connectBbErrorMessage.IsShown = message.Length > 0;
    }
}
