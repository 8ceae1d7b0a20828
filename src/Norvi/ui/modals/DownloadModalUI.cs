/*
 * Builds the download dialog from a standard panel, a progress bar and connection icons, and keeps
 * its message current. LoadAllPrefabs must run before LayoutPrefabs, which takes the widgets as
 * present. UpdateItem and UpdateProgress each store their part of the message, and UpdateMessage
 * joins both, so either can be called without the other. The routine that asks for figures starts
 * at the end of loading and is stopped by Remove.
 */
using System.Collections;

namespace Norvi.app.ui;

/// <summary>The widgets of the download dialog.</summary>
public sealed class DownloadModalUI(DownloadModalRequest request, DownloadModalUI.ProgressCheckRoutine progressCheck) : IModalUI
{
    private readonly bool isOnLocalNetwork = Network.IsLocal;
    private ModalPanel? m_ModalPanel;
    private GameDownloadProgress? m_DownloadProgress;
    private ConnectionIcons? m_ConnectionIcons;
    private Routine? m_ProgressCheck;
    private string m_CurrentItem = request.Message;
    private string m_Progress = "";
    private Language m_LanguageOverride;

    /// <summary>Asks for the latest figures until all is done.</summary>
    public delegate IEnumerator ProgressCheckRoutine();

    public IGameObjectContext GameObjectContext { get; } = GameObjectUtils.CreateContext();

    public void LoadAllPrefabs()
    {
        m_ModalPanel = GameObjectContext.CreatePrefab<ModalPanel>(DialogTemplates.StandardPath);
        m_DownloadProgress = GameObjectContext.CreatePrefab<GameDownloadProgress>(DialogTemplates.DownloadPath);
        m_ConnectionIcons = GameObjectContext.CreatePrefab<ConnectionIcons>(DialogTemplates.ConnectionPath);
        UpdateItem(null, request.Message, GUILang.CurrentLanguage);
        m_ModalPanel.EnableButtons(false, true, false, false);
        m_ModalPanel.EnableCloseButton(false, false, false);
        // The press only tells the owner; nothing here closes the dialog. The callback is read at
        // the press, and a null one makes the button do nothing.
        m_ModalPanel.ButtonB.Clicked += () => request.CancelCallback?.Invoke();
        m_ModalPanel.SetButtonBText(GUIDictionaryKeys.PhraseKey_Cancel.Translate());
        // Started last, so that the setters called with the first figures find all three widgets.
        m_ProgressCheck = m_ModalPanel.Run(progressCheck());
    }

    public void LayoutPrefabs()
    {
        ModalManager.Attach(m_ModalPanel!);
        foreach (var widget in (Component[])[m_DownloadProgress!, m_ConnectionIcons!])
        {
            widget.Object.SetParent(m_ModalPanel!.ContentPanel);
            // Each widget goes to the front in turn, so the icons end up first, the bar second,
            // and the panel's own content after them.
            widget.Object.SiblingIndex = 0;
        }
    }

    public void Remove()
    {
        // The routine stops before the context that made its widgets is disposed.
        m_ProgressCheck?.Stop();
        m_ProgressCheck = null;
        GameObjectContext.Dispose();
    }

    public bool HasCloseButton() => m_ModalPanel is { Alive: true } panel && (panel.CloseButton.IsActive || panel.OutsideButton.Interactable);

    /// <summary>Shows the item's photo; an arrow for an item without one.</summary>
    public void UpdateItem(Sprite? icon, string name, Language languageOverride)
    {
        if (icon is not null) m_ModalPanel?.SetPhotoInRing(icon);
        else m_ModalPanel?.SetIconInRing(SpriteAssets.UIAssets?.Find("UIAtlas/arrow"));
        m_ConnectionIcons?.ShowConnectionIcons(showWiFi: isOnLocalNetwork, showCellular: !isOnLocalNetwork);
        (m_CurrentItem, m_LanguageOverride) = (name, languageOverride);
        UpdateMessage();
    }

    public void UpdateProgress(int itemsComplete, int totalItems, float downloadSize, float currentTopicProgress)
    {
        // Counts the item in progress, not the finished ones: 0 of 3 done gives (1/3). The minimum
        // keeps 3 of 3 at (3/3).
        m_Progress = $"({Math.Min(itemsComplete + 1, totalItems)}/{totalItems})";
        // The current item adds its fraction: 1 done and 0.5 of the next, out of 4, gives 0.375.
        // Zero of zero items gives NaN, which the bar ignores.
        m_DownloadProgress?.UpdateDownloadProgress(
            (itemsComplete + currentTopicProgress) / totalItems,
            itemsComplete < totalItems,
            GUIDictionaryKeys.PhraseKey_Downloading.Translate() + GameDownloadProgress.SizeText(downloadSize));
        UpdateMessage();
    }

    /// <summary>Everything has arrived: the learner may close the dialog.</summary>
    public void Finished()
    {
        // Comes before the closing text, because it writes the downloading message again, which
        // SetText below then replaces.
        UpdateItem(null, "", GUILang.CurrentLanguage);
        m_DownloadProgress?.UpdateDownloadProgress(1, false, "");
        m_ModalPanel?.SetText(request.Title, GUIDictionaryKeys.PhraseKey_DownloadComplete.Translate());
        // Only the label changes. The button keeps its click handler, so OK calls the same
        // CancelCallback as Cancel did.
        m_ModalPanel?.SetButtonBText(GUIDictionaryKeys.PhraseKey_OK.Translate());
    }

    private void UpdateMessage() =>
        m_ModalPanel?.SetText(request.Title, GUIDictionaryKeys.PhraseKey_DownloadMessage.Translate(m_CurrentItem, m_Progress), m_LanguageOverride);
}
