using Norvi.app.ui.localization;

namespace Norvi.app.ui;

/// <summary>Shows one dialog at a time. So far there are none, and what they would say goes to the log.</summary>
public static class ModalManager
{
    public static bool IsDisplayingModal => false;

    public static bool CurrentModalHasCloseButton() => false;

    public static void CurrentModalDismiss() { }

    public static void ClearAll() { }

    /// <summary>A message with one button, and another that leads to the support page. The task ends when it is on the screen.</summary>
    public static Task SendNotificationModalRequest(
        ITranslatable titlePhrase, ITranslatable messagePhrase, bool showSupportLinkButton, ModalDismissCallback? dismissCallback, eModalIcon modalIcon)
    {
        Log.Warning($"{titlePhrase.Translate()}: {messagePhrase.Translate()}");
        return DynamicUIManager.UpdateUIElements(full: true);
    }
}
