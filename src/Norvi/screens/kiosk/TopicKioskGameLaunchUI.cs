namespace Norvi.app.ui.activities;

/// <summary>The choice of games as a page of its own, with the session's scores in its rings.</summary>
public sealed class TopicKioskGameLaunchUI : TopicKioskGame
{
    private GameLaunchModalPanel? gameLaunchModal;

    public event Action? OnQuitClicked;
    public event Action<GameType>? OnGameLaunched;

    public override async Task LoadAllPrefabs(IActivityUIContext<TopicKioskLayout> context)
    {
        Remove(ref gameLaunchModal);
        var load = CancellationToken;
        await LanguageManager.SelectLanguageAsync(context.Layout.Language);
        if (load.Cancelled || context.CancellationToken.Cancelled) return;
        gameLaunchModal = context.GameObjectContext.CreatePrefab<GameLaunchModalPanel>(GameLaunchTemplate.PanelPath);
        gameLaunchModal.OnGameLaunch += game => OnGameLaunched?.Invoke(game);
        gameLaunchModal.OnDismiss += () => OnQuitClicked?.Invoke();
        // As a dialog it keeps clear of the bar; this layer begins below it.
        gameLaunchModal.Get<DynamicAnchorOffset>()!.mTopFactor = 0;
        AddGround(gameLaunchModal.Object);
    }

    public override async Task LayoutPrefabs(IActivityUIContext<TopicKioskLayout> context)
    {
        if (gameLaunchModal is not { } panel) return;
        var (layout, topic) = (context.Layout, context.Layout.Topic!);
        ShowFrame(layout.Language, layout.Language.GetPhraseKey().Translate());
        CoreLayout.EnableActivityCanvasLayout(true);
        CoreLayout.AttachGameObjectToPanel(MainPanel, panel.Object);
        panel.SetTitle(GUIPhraseKey.FromString(topic.PhraseCode ?? "").Translate(), GUILang.CurrentLanguage);
        panel.ClearGameButtons();
        panel.Populate(context.GameObjectContext, topic.ActivityType, layout.Language, topic, layout.GetScore);
        panel.ShowModal(GameLaunchModalPanel.DismissKind.FinishButton, GameLaunchModalPanel.BackgroundKind.None);

        // The panel writes a label of its own when it starts, which it has by the end of a refresh.
        await DynamicUIManager.UpdateUIElements(full: false);
        if (context.CancellationToken.Cancelled) return;
        panel.FinishButton.Text = GUIDictionaryKeys.PhraseKey_EndSession.Translate();
        await DynamicUIManager.UpdateUIElements(full: true);
        if (!context.CancellationToken.Cancelled) Focus.Current = panel.Object.Find<BrowserIconActivity>()?.Button.Object;
    }
}
