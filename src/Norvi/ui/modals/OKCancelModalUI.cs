/*
 * Builds the standard dialog from a request and turns presses on its four buttons into events.
 * LoadAllPrefabs has to run first, since it creates the panel that LayoutPrefabs then attaches and
 * arranges. The request's callbacks are not invoked here: whether they are null only decides which
 * buttons are enabled, and a press sends an OKCancelButtonEvent with the button's id.
 */
using static Norvi.app.events.modals.OKCancelButtonEvent;

namespace Norvi.app.ui;

/// <summary>The widgets of the standard dialog.</summary>
public sealed class OKCancelModalUI(OKCancelModalRequest request) : IModalUI
{
    private ModalPanel? mModalPanel;

    public IGameObjectContext GameObjectContext { get; } = GameObjectUtils.CreateContext();

    public void LoadAllPrefabs()
    {
        var panel = mModalPanel = GameObjectContext.CreatePrefab<ModalPanel>(DialogTemplates.StandardPath);
        panel.ThrottleGroup = ModalManager.Presses;
        panel.SetText(request.Title, request.Message);
        if (request.IsPlainText)
        {
            // Inactive labels are included, so that one shown later does not read its text as
            // markup either.
            foreach (var label in panel.Object.FindAll<Label>(inactiveToo: true)) label.Markup = false;
        }
        panel.SetIconFull(request.Icon ?? ModalManager.GetSpriteFromAtlas(request.ModalIcon));
        panel.SetButtonAText(request.OKButtonText ?? GUIDictionaryKeys.PhraseKey_OK.Translate());
        panel.SetButtonBText(request.DismissButtonText ?? GUIDictionaryKeys.PhraseKey_Cancel.Translate());
        panel.SetButtonCText(request.ThirdButtonText);
        panel.SetButtonDText(request.FourthButtonText);
        // The third button needs no callback of its own when it serves as the link button.
        panel.EnableButtons(
            request.OKCallback is not null,
            request.CancelCallback is not null,
            request.ThirdButtonCallback is not null || request.ShowLinkbutton,
            request.FourthButtonCallback is not null);

        Listen(panel.ButtonA, eButtonID.OK);
        Listen(panel.ButtonB, eButtonID.Cancel);
        Listen(panel.ButtonC, eButtonID.ThirdButton);
        Listen(panel.ButtonD, eButtonID.FourthButton);
        if (request is { ShowLinkbutton: true, LinkButtonUrl.Length: > 0 }) WebPopupButton.Create(panel.ButtonC.Object, request.LinkButtonUrl);

        void Listen(Button button, eButtonID id) =>
            button.AddOnClickThrottled(() => EventQueue.SendEvent(new OKCancelButtonEvent(id)), panel.ThrottleGroup);
    }

    public void LayoutPrefabs()
    {
        ModalManager.Attach(mModalPanel!);
        mModalPanel!.SetThreeButtonLayout(request.ThreeButtonLayout);
    }

    public void Remove()
    {
        // A missing panel is only logged; the context is disposed of either way.
        if (mModalPanel is null) Log.Warning("Trying to remove a null ModelPanel, unexpected behaviour that needs investigating");
        GameObjectContext.Dispose();
    }

    /// <summary>
    /// False before loading and once the panel is no longer alive.
    /// </summary>
    public bool HasCloseButton() => mModalPanel is { Alive: true } panel && panel.CloseButton.IsActive && panel.OutsideButton.Interactable;
}
