using System.Collections;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>
/// Lies over a game until it is ready: says what to do in it, shows how far the learner has come and how far the download is,
/// and ends with the button that starts it. Its widgets belong to the game's screen and go with it, which closes the panel too.
/// </summary>
public sealed class HelpPanel : Component, IActivityKey
{
    private static readonly TimeSpan SettlingTime = TimeSpan.FromSeconds(0.5);

    private MenuPanel? centeredPanelLayout;
    private IconButton? startGameButton;
    private IconButton? cancelDownloadButton;
    private BrowserIconActivity? gameIcon;
    private TextBlock? mTitleText;
    private TextBlock? helpText;
    private GameDownloadProgress? mGameDownload;
    private IActivityLoader? openedBy;
    private GameType gameType;
    private bool isOpen;
    private bool mGameIsReady;
    private bool mProgressBarComplete;
    private bool mGameIsLoading;
    private bool mModalPopulated;

    public Language Language { get; private set; }
    public eActivityType ActivityType { get; private set; }
    public string TopicLongCode { get; private set; } = "";

    public bool IsOpen => isOpen && mPrefabsLoaded;

    public IconButton? StartGameButton => startGameButton is { Alive: true } ? startGameButton : null;

    private bool mPrefabsLoaded => centeredPanelLayout is { Alive: true };

    private Component?[] Controls => [startGameButton, cancelDownloadButton, mGameDownload];

    private static CorePanelLayout CoreLayout => LayoutManager.CoreLayout!;

    /// <param name="gameObjectContext">That of the game's screen.</param>
    /// <param name="zGameType">What is explained.</param>
    /// <param name="zLanguage">The language that is learned.</param>
    /// <param name="zTopicLongCode">The topic that is played, for the learner's score.</param>
    /// <param name="zActivityType">Of the topic.</param>
    public void ShowHelpPanel(
        IGameObjectContext gameObjectContext, GameType zGameType, Language zLanguage, string zTopicLongCode, eActivityType zActivityType)
    {
        (mModalPopulated, isOpen, openedBy) = (false, true, ActivityManager.CurrentActivity);
        (gameType, Language, TopicLongCode, ActivityType) = (zGameType, zLanguage, zTopicLongCode, zActivityType);
        BuildPanel(gameObjectContext);
    }

    /// <summary>Makes the widgets that are missing, and fills them for the game.</summary>
    public void BuildPanel(IGameObjectContext gameObjectContext)
    {
        if (!mPrefabsLoaded)
        {
            LoadPrefabs(gameObjectContext);
            LayoutPrefabs();
        }
        PopulateHelpPanel();
        Run(UpdateHelpPanelElements());
        centeredPanelLayout!.m_DynamicVectorLayout?.TriggerUIUpdate();
    }

    /// <summary>Shows the bar empty, or hides it. Sizes mean nothing to most learners, so there is no text beside it.</summary>
    public void ShowDownloadProgress(bool zEnabled)
    {
        if (mGameDownload is { Alive: true }) mGameDownload.ShowDownloadProgress(zEnabled, "", 0);
    }

    public void UpdateDownloadProgress(float zProgress, bool zIsDownloading)
    {
        if (mGameDownload is { Alive: true }) mGameDownload.UpdateDownloadProgress(zProgress, zIsDownloading, "");
    }

    /// <summary>The game can start. The button comes when the bar is full.</summary>
    public void GameIsReady()
    {
        mGameIsReady = true;
        UpdateDownloadProgress(1, false);
    }

    public void ProgressBarComplete() => mProgressBarComplete = true;

    /// <summary>The game begins, or the learner goes back: the screen takes the game's colour.</summary>
    public void HideHelpPanel()
    {
        if (openedBy == ActivityManager.CurrentActivity && isOpen)
        {
            EventQueue.SendEvent(new EnableBackgroundImageEvent(false));
            EventQueue.SendEvent(new BackroundPatternUpdatedEvent(Language));
            EventQueue.SendEvent(new EnableBackgroundPatternEvent(true));
            if (GameHelp.Of(gameType) is { } game) ColourSwitcher.SwitchColor(game.Color);
        }
        CoreLayout.NavigationBar.ForceUpdateToolbarTitle();
        DestroyAllObjects();
    }

    public void DestroyAllObjects()
    {
        (isOpen, openedBy) = (false, null);
        foreach (var control in Controls) control?.Object.Destroy();
        DestroyUpdateableObjects();
    }

    /// <summary>Destroys the column with what it says about the game. The buttons and the bar live on unseen, for the next column.</summary>
    public void DestroyUpdateableObjects()
    {
        foreach (var control in Controls) control?.Object.SetParent(GameObjectUtils.TopLevel);
        centeredPanelLayout?.Object.Destroy();
        centeredPanelLayout = null;
    }

    protected override void OnUpdate()
    {
        if (!IsOpen) return;
        if (mGameIsLoading && mGameIsReady && mProgressBarComplete) ShowGameIsReady();
        // The start is all that is left to choose, so the keys work on it whenever nothing lies above it.
        if (!mGameIsLoading && !LayoutManager.IsLoading && CoreLayout.GetModal() is null) Focus.Current = StartGameButton?.Button.Object;
    }

    private static IconButton RoundButton(IGameObjectContext widgets, string name, string picture)
    {
        var button = widgets.CreatePrefab<IconButton>(ButtonTemplates.CirclePath).SetUp(name, picture);
        button.AllowButtonAudio(false);
        return button;
    }

    private static TextBlock Text(IGameObjectContext widgets, string name, string template, TextPreset size)
    {
        var block = widgets.CreatePrefab<TextBlock>(template, name);
        block.SetSize(size);
        block.SetTextAlignment(DynamicTextAlignment.Centered);
        return block;
    }

    private static void Show(Component? widget, bool visible)
    {
        if (widget is { Alive: true }) widget.Object.ActiveSelf = visible;
    }

    private void LoadPrefabs(IGameObjectContext widgets)
    {
        centeredPanelLayout = widgets.CreatePrefab<MenuPanel>(DialogTemplates.GameHelpPath);
        gameIcon = widgets.CreatePrefab<BrowserIconActivity>(DialogTemplates.GameStartIconPath);
        mTitleText = Text(widgets, nameof(mTitleText), MenuTemplates.LabelPath, TextPreset.ExtraLarge);
        mTitleText.Get<Label>()!.LineHeight = TemplateParts.LineHeightOfTitles;
        helpText = Text(widgets, nameof(helpText), MenuTemplates.TextPath, TextPreset.Large);
        if (StartGameButton is null) LoadControls(widgets);
    }

    private void LoadControls(IGameObjectContext widgets)
    {
        startGameButton = RoundButton(widgets, nameof(StartGameButton), "UIAtlas/ButtonIcon-Next");
        cancelDownloadButton = RoundButton(widgets, nameof(cancelDownloadButton), "UIAtlas/ButtonIcon-Cancel");
        cancelDownloadButton.Button.Clicked += () =>
        {
            EventQueue.SendEvent(new GameCancelledEvent());
            CoreLayout.NavigationBar.Back();
            AudioManager.PlayInterfaceSound(AudioPlaybackController.ButtonTap);
        };
        mGameDownload = widgets.CreatePrefab<GameDownloadProgress>(DialogTemplates.DownloadPath);
        mGameDownload.SetParent(this);
    }

    private void LayoutPrefabs()
    {
        centeredPanelLayout!.Object.SetParent(Object);
        foreach (var widget in (Component[])[gameIcon!, mTitleText!, helpText!, mGameDownload!, startGameButton!, cancelDownloadButton!])
            widget.Object.SetParent(centeredPanelLayout.m_MenuPanel);
        EventQueue.SendEvent(new EnableBackgroundImageEvent(true));
    }

    private void PopulateHelpPanel()
    {
        var bar = CoreLayout.NavigationBar;
        bar.SetToolbarMode(ToolBarPanel.ToolBarMode.Game);
        startGameButton!.Button.ClearClicked();
        startGameButton.StopBounceAnimation();
        Show(startGameButton, false);
        Show(cancelDownloadButton, true);
        if (centeredPanelLayout!.Object.Find<FieldWallpaper>() is { } wallpaper) wallpaper.Language = Language;
        if (GameHelp.Of(gameType) is { } game)
        {
            var title = game.Title.Translate();
            bar.CenterTitle = title;
            mTitleText!.SetText(title);
            helpText!.SetText(game.Explanation.Translate());
            gameIcon!.SetIcon(SpriteAssets.UIAssets?.Find(game.Icon));
            gameIcon.DiscColor = game.Color;
        }
        // Practice has no score, and is never unfinished.
        if (GameTypeUtility.IsPractice(gameType)) gameIcon!.SetProgress(1);
        else gameIcon!.AnimateProgress(UserScoresManager.GetGameScore(this, gameType), 0.5f, 1);
        startGameButton.Button.Clicked += () =>
        {
            GameHelp.Start(gameType);
            AudioManager.PlayInterfaceSound(AudioPlaybackController.ButtonTap);
        };
        if (!mModalPopulated) mGameIsReady = mProgressBarComplete = false;
        mGameIsLoading = mModalPopulated = true;
    }

    /// <summary>Gives sizes and texts their values for this device, and then takes the loading overlay away.</summary>
    private IEnumerator UpdateHelpPanelElements()
    {
        yield return null;
        foreach (var element in Object.FindAll<DynamicUIElement>()) element.UpdateElement();
        yield return null;
        foreach (var style in Object.FindAll<DynamicTextStyleTMP>()) style.UpdateTextStyle();
        yield return Task.Delay(SettlingTime, Clock.Provider);
        if (IsOpen) EventQueue.SendEvent(new DisplayLoadingEvent(false, false));
    }

    private void ShowGameIsReady()
    {
        Show(cancelDownloadButton, false);
        Show(startGameButton, true);
        startGameButton!.StartBounceAnimation();
        ShowDownloadProgress(false);
        mGameIsLoading = false;
    }
}
