using Norvi.app.activities.game;
using Norvi.app.events.ui;
using Norvi.app.system;
using Norvi.app.ui;
using Norvi.app.ui.activities;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.util.eventsystem;

namespace Norvi.app.activities.browse;

// What lies over the page.
public sealed partial class BrowseStoreUI
{
    private IAutoPrefab<GameLaunchModalPanel>? gameLaunchModal;
    private IAutoPrefab<ModalPanel>? modal;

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

    /// <summary>Says that a topic is not on the device and can't be fetched now.</summary>
    public async Task ShowTopicNotAvailableOfflineModal(BrowseLayout layout)
    {
        if (modal?.Prefab is not { } panel) return;
        EnableModalPanel(true);
        EventQueue.SendEvent(new DisplayLoadingEvent(false));
        panel.ShowLoadingOverlay(false);
        layout.SelectedTopic = null;
        var download = $"'{GUIDictionaryKeys.PhraseKey_Download.Translate()}'";
        var filled = panel.UpdateWithData(new ModalDescription
        {
            Title = GUIDictionaryKeys.PhraseKey_NotAvailableOffline.Translate(),
            Body = GUIDictionaryKeys.PhraseKey_NotAvailableOfflineDescription.Translate(download),
            Sprite = SpriteAssets.UIAssets?.Find("UIAtlas/Exclamation"),
            GraphicStyle = ModalDescription.eGraphicStyle.IconFull,
            ButtonAText = GUIDictionaryKeys.PhraseKey_OK.Translate(),
            ButtonADelegate = HideModal,
            OutsideDelegate = HideModal,
        });
        // There is no button to close it, and still a press beside it does.
        panel.OutsideButton.Interactable = true;
        await filled;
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

    private void EnableModalPanel(bool enable)
    {
        var root = LayoutManager.CoreLayout!;
        var panel = modal!.gameObject!;
        root.EnableActivityCanvasLayout(!enable);
        if (enable) root.AttachGameObjectToPanel(CorePanelLayout.ePanel.ModalLayer, panel);
        else root.DetachGameObjectFromParent(panel);
        panel.ActiveSelf = enable;
    }

    /// <summary>Opens again what was open when the page was left.</summary>
    private async Task LayoutModels(IActivityUIContext<BrowseLayout> context)
    {
        if (context.Layout.ShowGameLaunchModal) await ShowLaunchGameModal(context);
    }
}
