using static Norvi.app.ui.localization.GUIDictionaryKeys;

namespace Norvi.app.activities.browse;

// What lies over the page.
public sealed partial class BrowseStoreUI
{
    private IAutoPrefab<GameLaunchModalPanel>? gameLaunchModal;
    private IAutoPrefab<ModalPanel>? modal;
    private PageDialog? pageDialog;
    private PhrasebookModal? phrasebookModal;

    public static string NotAvailableOfflineText => PhraseKey_NotAvailableOfflineDescription.Translate($"'{PhraseKey_Download.Translate()}'");

    /// <summary>Opens the choice of games for the selected topic, if it has any.</summary>
    public async Task ShowLaunchGameModal(IActivityUIContext<BrowseLayout> context)
    {
        var layout = context.Layout;
        if (layout.SelectedTopic is not { IsQuiz: false } topic || gameLaunchModal?.Prefab is not { } panel)
        {
            layout.ShowGameLaunchModal = false;
            return;
        }
        var root = LayoutManager.CoreLayout!;
        root.EnableActivityCanvasLayout(false);
        layout.ShowGameLaunchModal = true;
        panel.ClearGameButtons();
        panel.Populate(context.GameObjectContext, topic.ActivityType, layout.SelectedLanguage, topic, game => GetScore(layout, game));
        SystemManager.Instance.ReportTiming(
            $"BrowseUI.ShowLaunchGameModal: SelectedLanguage={layout.SelectedLanguage}, SelectedTopic={topic.TopicCode}");
        panel.SetTitle(
            GUIPhraseKey.FromString(topic.PhraseCode ?? "").Translate(),
            topic.IsCountrySpecificTopic ? layout.SelectedLanguage : GUILang.CurrentLanguage);
        panel.ShowModal(GameLaunchModalPanel.DismissKind.CloseModal, GameLaunchModalPanel.BackgroundKind.Modal);
        panel.Object.ActiveSelf = true;
        root.AttachGameObjectToPanel(CorePanelLayout.ePanel.GameLaunchModalLayer, panel.Object, attachAsPrimary: true);
        await Frame.Next;
        if (!context.CancellationToken.Cancelled) await DynamicUIManager.UpdateUIElements(full: true);
    }

    public void HideGameLaunchModal()
    {
        if (gameLaunchModal is not { HasLoadedPrefab: true, gameObject: { } panel }) return;
        LayoutManager.CoreLayout!.EnableActivityCanvasLayout(true);
        LayoutManager.CoreLayout.DetachGameObjectFromParent(panel);
        panel.ActiveSelf = false;
    }

    public void HideModal()
    {
        if (modal is { HasLoadedPrefab: true }) EnableModalPanel(false);
    }

    /// <summary>A spinner in the page's dialog, until its owner puts something else there or closes it.</summary>
    public PageDialog ShowLoadingModal()
    {
        EnableModalPanel(true);
        modal!.Prefab!.EnableButtons(false, false, false, false);
        modal.Prefab.ShowLoadingOverlay(true);
        return pageDialog = new PageDialog(dialog => dialog == pageDialog, HideModal);
    }

    /// <summary>Turns the loading dialog into the question. The task gives the answer, and the dialog stays.</summary>
    public Task<bool> ShowDownloadSizeModal(float megabytes, bool isTicked, Action<bool> dontAskAgain)
    {
        var answer = new TaskCompletionSource<bool>();
        var size = GameDownloadProgress.RoundSize(megabytes);
        ShowMessage(new ModalDescription
        {
            Title = PhraseKey_Download.Translate(),
            Body = $"{PhraseKey_DownloadPrompt.Translate(size)}\n\n{PhraseKey_WishToContinue.Translate()}",
            ButtonAText = PhraseKey_Continue.Translate(),
            ButtonBText = PhraseKey_Cancel.Translate(),
            ButtonADelegate = () => answer.TrySetResult(true),
            ButtonBDelegate = () => answer.TrySetResult(false),
            OutsideDelegate = () => answer.TrySetResult(false),
            CheckBoxText = PhraseKey_DontAskAgain.Translate(),
            CheckBoxState = isTicked,
            CheckboxToggle = dontAskAgain,
        }).RunWithoutAwait();
        return answer.Task;
    }

    /// <summary>Says that a topic is not on the device and can't be fetched now.</summary>
    public Task ShowTopicNotAvailableOfflineModal(BrowseLayout layout)
    {
        layout.SelectedTopic = null;
        return ShowOfflineNotice(NotAvailableOfflineText);
    }

    public Task ShowNetworkErrorModal() => ShowOfflineNotice(PhraseKey_NetworkErrorDescription.Translate());

    /// <summary>Opens the phrase book, or builds the open one anew.</summary>
    public Task ShowPhrasebookModal(BrowseLayout layout)
    {
        if (layout.PhrasebookModalLayout?.Language != layout.SelectedLanguage)
        {
            ClosePhrasebookModal();
            layout.PhrasebookModalLayout = new PhrasebookModalLayout(layout.SelectedLanguage);
        }
        if (phrasebookModal is null)
        {
            phrasebookModal = new PhrasebookModal(new PhrasebookModalRequest(
                layout.PhrasebookModalLayout, () => (layout.ShowPhrasebookModal, layout.PhrasebookModalLayout, phrasebookModal) = (false, null, null)));
        }
        else
        {
            phrasebookModal.ModalUI.LoadAllPrefabs();
            phrasebookModal.ModalUI.LayoutPrefabs();
        }
        return DynamicUIManager.UpdateUIElements(full: true);
    }

    /// <summary>Takes its widgets away while the page is built anew. A search goes on.</summary>
    public void HidePhrasebookModal() => phrasebookModal?.ModalUI.Remove();

    public void ClosePhrasebookModal()
    {
        phrasebookModal?.Remove();
        phrasebookModal = null;
    }

    /// <summary>Practice is for its own sake and always counts as complete.</summary>
    private static float GetScore(BrowseLayout layout, GameType gameType) =>
        GameTypeUtility.IsPractice(gameType) ? 1 : UserScoresManager.GetGameScore(layout, gameType);

    private void CreateGameLaunchModal(IGameObjectContext widgets)
    {
        gameLaunchModal?.Delete();
        gameLaunchModal = new AutoGeneratePrefab<GameLaunchModalPanel>(widgets, GameLaunchTemplate.PanelPath);
        gameLaunchModal.Prefab!.OnGameLaunch += BrowsePanel.SelectGame;
        // Nothing in it moves until it is opened.
        gameLaunchModal.gameObject!.ActiveSelf = false;
    }

    private Task ShowOfflineNotice(string text)
    {
        if (modal is null) return Task.CompletedTask;
        EnableModalPanel(true);
        return ShowMessage(new ModalDescription
        {
            Title = PhraseKey_NotAvailableOffline.Translate(),
            Body = text,
            ButtonAText = PhraseKey_OK.Translate(),
            ButtonADelegate = HideModal,
            OutsideDelegate = HideModal,
        });
    }

    private Task ShowMessage(ModalDescription message)
    {
        var panel = modal!.Prefab!;
        EventQueue.SendEvent(new DisplayLoadingEvent(false));
        panel.ShowLoadingOverlay(false);
        panel.ClearAllDelegates();
        var filled = panel.UpdateWithData(message with
        {
            Sprite = SpriteAssets.UIAssets?.Find("UIAtlas/Exclamation"),
            GraphicStyle = ModalDescription.eGraphicStyle.IconFull,
        });
        // There is no button to close it, and still a press beside it does.
        panel.OutsideButton.Interactable = true;
        // A panel that comes from loading has long appeared, and does not take the focus again by itself.
        if (pageDialog is not null) Focus.Current = panel.ButtonA.Object;
        return filled;
    }

    /// <summary>Whoever had the panel loses it. Each dialog gets a new one, so that nothing of the last shows through a spinner.</summary>
    private void EnableModalPanel(bool enable)
    {
        var root = LayoutManager.CoreLayout!;
        pageDialog = null;
        root.EnableActivityCanvasLayout(!enable && !ModalManager.IsDisplayingModal);
        if (enable) root.AttachGameObjectToPanel(CorePanelLayout.ePanel.ModalLayer, modal!.gameObject);
        else modal!.Delete();
    }

    /// <summary>Opens again what was open when the page was left.</summary>
    private async Task LayoutModels(IActivityUIContext<BrowseLayout> context)
    {
        // The choice of games lies above the phrase book.
        if (context.Layout.ShowPhrasebookModal) ShowPhrasebookModal(context.Layout).RunWithoutAwait();
        if (context.Layout.ShowGameLaunchModal) await ShowLaunchGameModal(context);
    }
}
