namespace Norvi.app.activities.login;

/// <summary>A dialog that says why a sign-in or a sign-up has not worked. Showing it also ends the loading overlay.</summary>
/// <param name="Title">What was tried.</param>
/// <param name="Message">What went wrong.</param>
/// <param name="OffersSupport">Where the learner can do nothing about it.</param>
internal sealed record AccountNotice(ITranslatable Title, ITranslatable Message, bool OffersSupport = false)
{
    public void Show(ModalDismissCallback? dismissed = null) =>
        ModalManager.SendNotificationModalRequest(Title, Message, OffersSupport, dismissed, eModalIcon.Exclamation).RunWithoutAwait();
}
