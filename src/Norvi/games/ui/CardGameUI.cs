using static Norvi.app.ui.CorePanelLayout;

namespace Norvi.app.activities.game;

/// <summary>
/// The base of the screens of card games: the table, and below it the footer with the button that repeats the question, the markers
/// of the rounds and the counts of the answers.
/// </summary>
public abstract class CardGameUI<T> : ActivityUI<T> where T : ScoredGame
{
    private IconCounter? correctCounter;
    private IconCounter? incorrectCounter;

    public ImageBoxPanel imageBoxPanel { get; private set; } = null!;

    protected GamePanel gamePanel { get; private set; } = null!;
    protected DynamicEasyGameGrid dynamicGrid { get; private set; } = null!;
    protected FooterBar footerbar { get; private set; } = null!;
    protected IconButton phrasePlayButton { get; private set; } = null!;

    /// <summary>Null until <see cref="CreateProgress"/>, like the counts.</summary>
    protected ProgressPips? progressPips { get; private set; }

    /// <summary>What stands in the footer, from left to right.</summary>
    protected virtual IEnumerable<Component> Controls => [phrasePlayButton, progressPips!, correctCounter!, incorrectCounter!];

    public override Task LayoutPrefabs(IActivityUIContext<T> context)
    {
        Place(context.Layout);
        EventQueue.SendEvent(new DisplayLoadingEvent(true, true));
        return DynamicUIManager.UpdateUIElements(full: true);
    }

    public void UpdateScores(T layout)
    {
        if (correctCounter is not null) correctCounter.Count = layout.CorrectAnswerCount;
        if (incorrectCounter is not null) incorrectCounter.Count = layout.IncorrectAnswerCount;
    }

    public void EnablePlaybackButton(bool enabled) => phrasePlayButton.SetInteractable(enabled);

    public void MarkButton(int index, bool correct)
    {
        imageBoxPanel.MarkButton(index, correct);
        imageBoxPanel.EnableAllImageBoxButtons(false);
    }

    /// <summary>Has a card show that it speaks, or that it has ended.</summary>
    public void PlayAudioAnimation(bool zActive, int zButtonIndex)
    {
        if (zActive) imageBoxPanel.ResetAnimationTrigger(ImageBox.ANIM_STOP_AUDIO, zButtonIndex);
        imageBoxPanel.PlayAnimation(zActive ? ImageBox.ANIM_PLAY_AUDIO : ImageBox.ANIM_STOP_AUDIO, zButtonIndex);
    }

    /// <summary>A round button that can't be used before the first question.</summary>
    protected static IconButton CreateButton(IGameObjectContext widgets, string name, string icon, Action pressed)
    {
        var button = widgets.CreateRoundButton(name, icon, pressed);
        button.SetInteractable(false);
        return button;
    }

    /// <summary>Tells the game that the learner wants to hear the question again.</summary>
    protected abstract void ReplayPressed();

    /// <summary>The table, still without cards, and the footer with its first button.</summary>
    protected void CreateTable(IGameObjectContext widgets)
    {
        gamePanel = widgets.CreatePrefab<GamePanel>(CardTemplates.GamePanelPath);
        imageBoxPanel = widgets.CreatePrefab<ImageBoxPanel>(CardTemplates.GridPath);
        dynamicGrid = imageBoxPanel.Object.Add<DynamicEasyGameGrid>();
        phrasePlayButton = CreateButton(widgets, nameof(phrasePlayButton), "UIAtlas/Speaker", ReplayPressed);
        footerbar = widgets.CreatePrefab<FooterBar>(GameTemplates.FooterPath);
    }

    /// <summary>New cards, all hidden, take the place of the old ones.</summary>
    protected void CreateCards(IGameObjectContext widgets, int count)
    {
        imageBoxPanel.LoadImageBoxPrefabs(count, widgets);
        dynamicGrid.SetChildCount(count);
    }

    protected void CreateProgress(IGameObjectContext widgets, int rounds)
    {
        progressPips = widgets.CreatePrefab<ProgressPips>(DialogTemplates.PipsPath);
        progressPips.CreateProgressPips(widgets, rounds);
        correctCounter = CreateCounter(widgets, NorviColorPallette.Green);
        incorrectCounter = CreateCounter(widgets, NorviColorPallette.Red);
    }

    /// <summary>Puts new widgets on the screen. They find their sizes by themselves, so no other window needs this again.</summary>
    protected void Place(T layout)
    {
        if (LayoutManager.CoreLayout is not { } core) return;
        using (core.TemporaryInactive(ePanel.ActivityPanel))
        using (core.TemporaryInactive(ePanel.ActivityFooterBarSmall))
        {
            core.AttachGameObjectToPanel(ePanel.ActivityPanel, gamePanel.Object);
            core.AttachGameObjectToParent(gamePanel.ActivityArea, imageBoxPanel.Object);
            core.AttachGameObjectToPanel(ePanel.ActivityFooterBarSmall, footerbar.Object);
            foreach (var control in Controls) core.AttachGameObjectToParent(footerbar.m_ButtonPanelSmall, control.Object);
            UpdateScores(layout);
            Attach(core, layout);
        }
    }

    /// <summary>The place for what a game has besides the table and the footer.</summary>
    protected virtual void Attach(CorePanelLayout core, T layout) { }

    private static IconCounter CreateCounter(IGameObjectContext widgets, Color color)
    {
        var counter = widgets.CreatePrefab<IconCounter>(GameTemplates.CounterPath);
        counter.SetColor(color, true);
        return counter;
    }
}
