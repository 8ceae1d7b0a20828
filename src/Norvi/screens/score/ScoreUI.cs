/*
 * Builds the score screen's widgets, puts them into the core layout and moves the slides on when
 * told to. LoadAllPrefabs must run first, since it fills the fields that the other methods use.
 * LayoutPrefabs is then called in two roles, told apart by the layout's Init: first it attaches
 * everything, later it only fills the recap. ScoreActivity sets the pace through FillScoreGraphic,
 * NextSlide and GetSlideDuration, and the buttons answer to it through the event queue.
 */
using static Norvi.app.ui.CorePanelLayout;
using Slider = Norvi.app.ui.Slider;

namespace Norvi.app.activities.score;

/// <summary>The widgets of the score screen: a show of slides, and below it three buttons.</summary>
public sealed class ScoreUI : ActivityUI<ScoreLayout>
{
    /// <summary>
    /// In seconds, like the two below; GetSlideDuration makes 5000 milliseconds of 5.
    /// </summary>
    private const float ScoreSlideDuration = 5;
    private const float AchievementSlideDuration = 5;
    private const float RecapSlideDuration = 5;

    /// <summary>
    /// These widgets are null until LoadAllPrefabs has made them, though their types don't say so.
    /// </summary>
    private ScorePanel scorePanel = null!;
    private Slider slider = null!;
    private IconWithText scoreSlide = null!;
    private PercentageFillIcon scoreGraphic = null!;
    private GameEndRecapPanel gameEndRecapSlide = null!;
    private FooterBar footerbar = null!;
    private IconButton gameRestartButton = null!;
    private IconButton gameMenuButton = null!;
    /// <summary>
    /// Stays null after the last game, which has none to follow it.
    /// </summary>
    private IconButton? gameNextButton;

    /// <summary>The recap shows its figures, and will unfold the buttons.</summary>
    public bool HasRecap { get; private set; }

    public int CurrentSlide => slider.CurrentSlide;

    /// <summary>
    /// Counts the score, the achievements and the recap: two achievements give 4. ShowAchievements
    /// moves on while the slide is below length minus 2, here from 0 and 1, and so stops at slide
    /// 2, just before the recap.
    /// </summary>
    public int SlideLength => slider.Length;

    /// <summary>The name of a game, as the bar and the score's slide show it.</summary>
    public static string GetActivityName(GameType zGameType) =>
        GameHelp.Of(zGameType)?.Title.Translate() ?? throw new ArgumentOutOfRangeException(nameof(zGameType), zGameType, null);

    /// <summary>
    /// The order in which slides are added is the order in which they show: score, achievements,
    /// recap. Other code counts on the recap being last.
    /// </summary>
    public override async Task LoadAllPrefabs(IActivityUIContext<ScoreLayout> context)
    {
        var (layout, widgets) = (context.Layout, context.GameObjectContext);
        scorePanel = widgets.CreatePrefab<ScorePanel>(ScoreTemplates.PanelPath, nameof(scorePanel));
        slider = scorePanel.ScoreSlider;
        scoreSlide = widgets.CreatePrefab<IconWithText>(MenuTemplates.GlassPicturePath, nameof(scoreSlide));
        scoreSlide.SetText(GUIDictionaryKeys.PhraseKey_Game_Complete.Translate(), GetActivityName(layout.CurrentGameActivity));
        scoreGraphic = widgets.CreatePrefab<PercentageFillIcon>(ScoreTemplates.DialPath, nameof(scoreGraphic));
        scoreSlide.AddObjectToPanel(scoreGraphic.Object);
        slider.AddSlide(scoreSlide.Object, ScoreSlideDuration);

        // ScoreActivity has put a finished task here before the widgets are built, so it is
        // neither null nor slow.
        var achievements = await layout.Achievements!;
        // The screen may have gone during the wait. Nothing more is made then, and the recap, the
        // buttons and the footer remain null.
        if (context.CancellationToken.Cancelled) return;
        // Must keep the order of the list, because ScoreActivity finds the sound of slide n at
        // place n - 1 among its clips.
        foreach (var achievement in achievements)
        {
            var slide = widgets.CreatePrefab<IconWithText>(MenuTemplates.GlassPicturePath);
            slide.SetText(
                GUIDictionaryKeys.PhraseKey_New_Achievement.Translate() + "\n" + achievement.GetNamePhraseKey().Translate(),
                achievement.GetDescriptionPhraseKey().Translate());
            slide.SetSprite(Resources.Load<Sprite>(achievement.GetIconPath()));
            slider.AddSlide(slide.Object, AchievementSlideDuration);
        }
        gameEndRecapSlide = widgets.CreatePrefab<GameEndRecapPanel>(ScoreTemplates.RecapPath, nameof(gameEndRecapSlide));
        // Still without figures; InitializeRecapScreen fills it once the other slides have been
        // shown.
        slider.AddSlide(gameEndRecapSlide.Object, RecapSlideDuration);
        // Called when the slides are complete. The learner can't turn them, as ShowScores keeps
        // them in step with the sounds.
        slider.InitialiseSlider(widgets, createPips: false, enableInteraction: false);

        gameRestartButton = CreateButton(widgets, "UIAtlas/ButtonIcon-Restart", ScoreButtonEvent.eButtonID.ReplayGame, nameof(gameRestartButton));
        gameMenuButton = CreateButton(widgets, "UIAtlas/ButtonIcon-BackToMenu", ScoreButtonEvent.eButtonID.Menu, nameof(gameMenuButton));
        if (!GameTypeUtility.IsLastGame(layout.CurrentGameActivity))
            gameNextButton = CreateButton(widgets, "UIAtlas/ButtonIcon-Next", ScoreButtonEvent.eButtonID.NextGame, nameof(gameNextButton));
        footerbar = widgets.CreatePrefab<FooterBar>(GameTemplates.FooterPath, nameof(footerbar));
        // It rises as a whole while its room unfolds.
        footerbar.Object.Add<LayoutElement>().MinHeight = FrameTemplates.LargeFooterHeight;
    }

    public override Task LayoutPrefabs(IActivityUIContext<ScoreLayout> context)
    {
        // The second pass, after the achievements. The widgets are in their places already, so
        // only the recap's figures are set.
        if (!context.Layout.Init)
        {
            InitializeRecapScreen(context.Layout);
            return Task.CompletedTask;
        }
        if (LayoutManager.CoreLayout is not { } core) return Task.CompletedTask;
        // Both panels are inactive while their children are attached, and come back at the end of
        // the block, before the update below.
        using (core.TemporaryInactive(ePanel.ActivityPanel))
        using (core.TemporaryInactive(ePanel.ActivityFooterBarLarge))
        {
            core.NavigationBar.SetToolbarMode(ToolBarPanel.ToolBarMode.Game);
            core.NavigationBar.CenterTitle = GetActivityName(context.Layout.CurrentGameActivity);
            core.AttachGameObjectToPanel(ePanel.ActivityPanel, scorePanel.Object);
            core.AttachGameObjectToPanel(ePanel.ActivityFooterBarLarge, footerbar.Object);
            // The null of a missing next button is passed over, and the other two are attached in
            // this order.
            foreach (var button in (IconButton?[])[gameRestartButton, gameMenuButton, gameNextButton])
            {
                if (button is not null) core.AttachGameObjectToParent(footerbar.m_ButtonPanelLarge, button.Object);
            }
        }
        EventQueue.SendEvent(new DisplayLoadingEvent());
        return DynamicUIManager.UpdateUIElements(full: true);
    }

    public override void Remove()
    {
        // Folds up the room that was opened for the buttons, so that the next screen doesn't
        // inherit it.
        LayoutManager.CoreLayout?.HideLargeFooter();
        base.Remove();
    }

    /// <summary>Ends when the dial has come to rest.</summary>
    public async Task FillScoreGraphic(ScoreLayout layout)
    {
        var filled = new TaskCompletionSource();
        // Attached before the value is set, or a dial that stops at once would go unnoticed and
        // the wait would never end. The handler stays on, and TrySetResult lets later stops pass
        // without an error.
        scoreGraphic.OnStopAnimating += () => filled.TrySetResult();
        // The second figure is what a full score of 1 is worth in this game, so the text can set
        // the points against their maximum.
        scoreGraphic.SetScoreText(layout.PointScore, layout.CurrentGameActivity.GameScoreToPointScore(1));
        scoreGraphic.SetValue(layout.Score, layout.HighScore);
        await filled.Task;
    }

    /// <returns>The slide that shows now. The last one stays.</returns>
    public int NextSlide()
    {
        // With 4 slides the move is made from 0, 1 and 2; at 3 nothing happens and 3 is returned
        // again.
        if (CurrentSlide < SlideLength - 1) slider.NextSlide();
        return CurrentSlide;
    }

    /// <summary>In milliseconds.</summary>
    public int GetSlideDuration(int index) => (int)MathF.Ceiling(slider[index] * 1000);

    /// <summary>Fills the last slide. By now the game's result is among the learner's scores.</summary>
    public void InitializeRecapScreen(ScoreLayout layout)
    {
        var recap = ScoreRecap.Of(layout);
        var (topic, whole) = (recap.Topic, recap.Whole);
        // A topic that isn't found, or has no phrase code, gets an empty name; the recap is shown
        // nevertheless.
        var topicName = recap.PlayedTopic?.PhraseCode is { } name ? GUIPhraseKey.FromString(name).Translate() : "";
        var topicSprite = recap.PlayedTopic is { } played ? Resources.Load<Sprite>(played.GetIconResourcesPath()) : null;
        var isQuiz = recap.PlayedTopic is { IsQuiz: true };
        // There is a category only when the topic was played along a lesson path. Its bar then
        // shows the category's progress: with 60 points of 200, 10 of them new, it goes from 0.25
        // to 0.3. Otherwise the bar belongs to the whole language.
        if (recap.Category is { } category)
        {
            gameEndRecapSlide.PopulateCategoryAndTopic(
                GUIPhraseKey.FromString(category.PhraseCode ?? ""), recap.TopicPoints, whole.Old, whole.New,
                topicName, topicSprite, isQuiz, topic.Old, topic.New);
        }
        else
        {
            var languageSprite = Resources.Load<Sprite>(IconPaths.GetIconResourcesPath(layout.Language));
            gameEndRecapSlide.PopulateLanguageAndTopic(
                layout.Language.GetPhraseKey().Translate(), languageSprite, whole.Old, whole.New,
                topicName, topicSprite, isQuiz, topic.Old, topic.New);
        }
        // Set last on purpose: if anything above throws, it stays false, and ShowScores opens the
        // footer itself.
        HasRecap = true;
    }

    /// <summary>
    /// The button does nothing but send its ID through the queue; what follows is decided in
    /// ScoreActivity's handler.
    /// </summary>
    private static IconButton CreateButton(IGameObjectContext widgets, string icon, ScoreButtonEvent.eButtonID id, string name)
    {
        var button = widgets.CreatePrefab<IconButton>(ButtonTemplates.LargeCirclePath, name);
        button.AllowButtonAudio(true);
        button.SetSprite(SpriteAssets.UIAssets?.Find(icon));
        button.Button.Clicked += () => EventQueue.SendEvent(new ScoreButtonEvent(id));
        return button;
    }
}
