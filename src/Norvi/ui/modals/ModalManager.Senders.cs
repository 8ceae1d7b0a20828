namespace Norvi.app.ui;

/// <summary>The dialogs that the application asks for, ready-made. Keys are translated when the dialog is asked for.</summary>
public static partial class ModalManager
{
    /// <summary>A message with "OK", and on request a link to the support page.</summary>
    public static Task<Modal> SendNotificationModalRequest(
        ITranslatable titlePhrase, ITranslatable messagePhrase, bool showSupportLinkButton,
        ModalDismissCallback? dismissCallback, eModalIcon modalIcon) => SendNotificationModalRequest(
        titlePhrase.Translate(), messagePhrase.Translate(), showSupportLinkButton, null, null, dismissCallback, modalIcon);

    /// <summary>The same with a link of its own, which leads to the support page where nothing else is given.</summary>
    public static Task<Modal> SendNotificationModalRequest(
        string titlePhrase, string messagePhrase, bool showSupportLinkButton, string? linkButtonText, string? linkButtonUrl,
        ModalDismissCallback? dismissCallback, eModalIcon modalIcon, bool isPlainText = false) =>
        AddModalRequest(new OKCancelModalRequest
        {
            IsPlainText = isPlainText,
            Title = titlePhrase,
            Message = messagePhrase,
            ShowLinkbutton = showSupportLinkButton,
            ThirdButtonText = string.IsNullOrEmpty(linkButtonText) ? SupportText : linkButtonText,
            LinkButtonUrl = string.IsNullOrEmpty(linkButtonUrl) ? URLs.SUPPORT_URL : linkButtonUrl,
            OKCallback = dismissCallback ?? Nothing,
            ModalIcon = modalIcon,
        });

    public static Task<Modal> SendOKCancelModalRequest(
        ITranslatable title, ITranslatable message, ITranslatable ok, ITranslatable dismiss,
        ModalDismissCallback? okCallback, ModalDismissCallback? cancelCallback, Sprite? modalIcon) =>
        AddModalRequest(new OKCancelModalRequest
        {
            Title = title.Translate(),
            Message = message.Translate(),
            OKButtonText = ok.Translate(),
            DismissButtonText = dismiss.Translate(),
            OKCallback = okCallback ?? Nothing,
            CancelCallback = cancelCallback ?? Nothing,
            Icon = modalIcon,
        });

    public static void SendOKCancelModalRequest(
        ITranslatable title, ITranslatable message, ModalDismissCallback? okCallback, ModalDismissCallback? cancelCallback, Sprite? modalIcon) =>
        SendOKCancelModalRequest(
            title, message, GUIDictionaryKeys.PhraseKey_OK, GUIDictionaryKeys.PhraseKey_Cancel, okCallback, cancelCallback, modalIcon).RunWithoutAwait();

    public static void SendOKCancelModalRequest(
        ITranslatable title, ITranslatable message, ModalDismissCallback? okCallback, ModalDismissCallback? cancelCallback, eModalIcon modalIcon) =>
        SendOKCancelModalRequest(title, message, okCallback, cancelCallback, GetSpriteFromAtlas(modalIcon));

    /// <summary>"OK", and above it a button of one's own.</summary>
    public static Task<Modal> SendThreeButtonModalRequest(
        ITranslatable titlePhrase, ITranslatable messagePhrase, ITranslatable thirdButtonPhrase,
        ModalDismissCallback? dismissCallback, ModalDismissCallback? thirdButtonCallback, Sprite? modalIcon) =>
        AddModalRequest(new OKCancelModalRequest
        {
            Title = titlePhrase.Translate(),
            Message = messagePhrase.Translate(),
            ThirdButtonText = thirdButtonPhrase.Translate(),
            OKCallback = dismissCallback ?? Nothing,
            ThirdButtonCallback = thirdButtonCallback ?? Nothing,
            Icon = modalIcon,
        });

    /// <summary>Two buttons below each other, each only when it has something to call.</summary>
    public static Task<Modal> SendTwoButtonVerticalStackedModalRequest(
        string title, string message, string actionAText, string actionBText,
        ModalDismissCallback? actionACallback, ModalDismissCallback? dismissCallback, eModalIcon modalIcon) =>
        AddModalRequest(new OKCancelModalRequest
        {
            Title = title,
            Message = message,
            ThirdButtonText = actionAText,
            DismissButtonText = actionBText,
            ThirdButtonCallback = actionACallback,
            CancelCallback = dismissCallback,
            ModalIcon = modalIcon,
        });

    /// <summary>Asks whether a new account takes over what its learner did as a guest.</summary>
    public static Task<Modal> SendMergeFreePlayProgressRequest(ModalDismissCallback? yesCallback, ModalDismissCallback? noCallback) =>
        AddModalRequest(new OKCancelModalRequest
        {
            Title = GUIDictionaryKeys.PhraseKey_FreePlayMergeTitle.Translate(),
            Message = GUIDictionaryKeys.PhraseKey_FreePlayRegisterAskMerge.Translate(),
            OKButtonText = GUIDictionaryKeys.PhraseKey_FreePlayMergeYes.Translate(),
            DismissButtonText = GUIDictionaryKeys.PhraseKey_FreePlayMergeNo.Translate(),
            OKCallback = yesCallback,
            CancelCallback = noCallback,
            ModalIcon = eModalIcon.Exclamation,
        });

    /// <summary>Invites a guest to make an account.</summary>
    public static Task<Modal> SendFreePlayRegisterPromptRequest(ModalDismissCallback? yesCallback, ModalDismissCallback? noCallback) =>
        AddModalRequest(new OKCancelModalRequest
        {
            Title = GUIDictionaryKeys.PhraseKey_FreePlayRegisterPromptTitle.Translate(),
            Message = GUIDictionaryKeys.PhraseKey_FreePlayRegisterPrompt.Translate(),
            OKButtonText = GUIDictionaryKeys.PhraseKey_FreePlayRegisterYes.Translate(),
            DismissButtonText = GUIDictionaryKeys.PhraseKey_FreePlayRegisterNo.Translate(),
            OKCallback = yesCallback,
            CancelCallback = noCallback,
            ModalIcon = eModalIcon.ZoboHappy,
        });

    /// <summary>Says that the microphone may not be used.</summary>
    public static Task<Modal> SendMicUnauthorizedRequest(ModalDismissCallback? dismissCallback) => SendNotificationModalRequest(
        GUIDictionaryKeys.PhraseKey_MicErrorTitle, GUIDictionaryKeys.PhraseKey_MicUnauthorised, true, dismissCallback, eModalIcon.Exclamation);

    /// <summary>Shows the progress of downloads until the owner dismisses it, whichever way they end.</summary>
    /// <param name="downloadProgressCallback">Asked for the latest figures ten times a second.</param>
    /// <param name="onDismiss">The learner wants to stop, or has read that all is done.</param>
    /// <param name="itemCount">How many things are downloaded.</param>
    public static Task<Modal> SendDownloadModalRequest(
        UpdateDownloadModalProgressCallback? downloadProgressCallback, ModalDismissCallback? onDismiss, int itemCount) =>
        AddModalRequest(new DownloadModalRequest
        {
            Title = GUIDictionaryKeys.PhraseKey_Downloading.Translate(),
            Message = GUIDictionaryKeys.PhraseKey_DownloadingPleaseWait.Translate(),
            CancelCallback = onDismiss,
            DownloadProgressCallback = downloadProgressCallback,
            DownloadItems = itemCount,
        });

    private static string SupportText => GUIDictionaryKeys.PhraseKey_Visit_the_Norvi_Website_support_page.Translate();

    private static void Nothing() { }
}
