/*
 * Offers up to six games for a topic and reports the learner's choice or departure through events.
 * Populate puts an icon into each place that has a game, and ShowModal chooses the buttons and
 * backdrop, covers the contents with the loading overlay and scales the container to nothing. From
 * there two things run side by side: OnUpdate counts frames until the container gets its size back
 * and dims the page, and the next UIFinishedUpdatingEvent takes the overlay away and may set the
 * focus. Populate adds to mGameButtons without emptying it, so ClearGameButtons belongs before a
 * second call.
 */
using System.Numerics;
using static Norvi.app.events.browse.BrowseActivityButtonEvent;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.ui.activities;

/// <summary>The choice of games for a topic, with what the learner has reached in each. Whoever shows the panel starts the game.</summary>
public sealed class GameLaunchModalPanel : Component
{
    private const float RingSeconds = 0.6f;
    private const float DelayBetweenRings = 0.05f;
    private const int FramesUntilShown = 2;
    private const int FramesToDim = 6;
    private const float mBackgroundAlphaVisible = 0.75f;

    private readonly List<BrowserIconActivity> mGameButtons = [];
    private readonly IDisposableEventRegister eventRegistry = EventQueue.CreateEventRegistry();
    /// <summary>
    /// False until the first ShowModal, so that a refresh before it leaves the loading overlay
    /// alone.
    /// </summary>
    private bool mModalVisible;
    /// <summary>
    /// Counts updates while the container is not at full size, and is back at 0 once it is.
    /// </summary>
    private int mFrameCounter;
    private float mBackgroundAlpha;

    [Part] private readonly Label modalTitle = null!;
    [Part] private readonly SceneObject m_IconOne = null!;
    [Part] private readonly SceneObject m_IconTwo = null!;
    [Part] private readonly SceneObject m_IconThree = null!;
    [Part] private readonly SceneObject m_IconFour = null!;
    [Part] private readonly SceneObject m_IconFive = null!;
    [Part] private readonly SceneObject m_IconSix = null!;
    [Part] private readonly RectTransform m_ModalContainer = null!;
    [Part] private readonly Panel m_BackgroundOverlay = null!;
    [Part] private readonly SceneObject m_LoadingOverlay = null!;
    [Part] private readonly Button m_DismissButton = null!;
    [Part] private readonly SceneObject m_NavigationMenu = null!;
    [Part] private readonly MenuButton m_FinishButton = null!;

    public event Action<GameType>? OnGameLaunch;

    /// <summary>The panel was left, by whichever of its buttons is shown.</summary>
    public event Action? OnDismiss;

    public enum DismissKind
    {
        CloseModal = 0,
        FinishButton = 1,
    }

    public enum BackgroundKind
    {
        None = 0,
        Modal = 1,
    }

    public MenuButton FinishButton => m_FinishButton;

    /// <summary>Lets one press on an icon or on the button that closes count.</summary>
    public ButtonThrottleToken ButtonThrottle { get; } = new(0.5f);

    /// <summary>
    /// The order in which games take their places: the first game goes to m_IconOne.
    /// </summary>
    private SceneObject[] Places => [m_IconOne, m_IconTwo, m_IconThree, m_IconFour, m_IconFive, m_IconSix];

    /// <summary>Chooses whether the panel is a dialog over a page or a page of its own, and has it appear.</summary>
    public void ShowModal(DismissKind dismissKind, BackgroundKind backgroundKind)
    {
        m_NavigationMenu.ActiveSelf = dismissKind == DismissKind.FinishButton;
        m_DismissButton.Object.ActiveSelf = dismissKind == DismissKind.CloseModal;
        // The backdrop closes the panel under the same condition as the close button. With a
        // finish button, a press beside the panel does nothing.
        if (m_BackgroundOverlay.Get<Button>() is { } beside) beside.Interactable = dismissKind == DismissKind.CloseModal;
        m_BackgroundOverlay.Object.ActiveSelf = backgroundKind == BackgroundKind.Modal;
        m_LoadingOverlay.ActiveSelf = true;
        Hide();
        (mFrameCounter, mModalVisible) = (0, true);
    }

    public void SetTitle(string title, Language titleLanguage)
    {
        modalTitle.Text = title;
        if (modalTitle.Get<DynamicTextStyleTMP>() is not { } style) return;
        style.LanguageOverride = titleLanguage;
        style.UpdateTextStyle();
    }

#pragma warning disable IDE0060 // Whoever shows the panel names what is played.
    /// <param name="widgets">Makes the icons.</param>
    /// <param name="activityType">Says which games there are.</param>
    /// <param name="language">The language that is learned.</param>
    /// <param name="topic">What is played.</param>
    /// <param name="getScore">What the learner has reached in a game, from 0 to 1.</param>
    public void Populate(
        IGameObjectContext widgets, eActivityType activityType, Language language, Topic topic, Func<GameType, float> getScore)
#pragma warning restore IDE0060
    {
        var games = GameTypeUtility.GamesOf(activityType, topic.IsQuiz);
        // Returns before any place is touched, which also keeps the index from the end below
        // valid: past this point there is at least one icon.
        if (games.Length == 0)
        {
            Log.Error($"Unhandled activity type in game launch modal: {activityType}");
            return;
        }
        // Games beyond the sixth are logged and left out.
        foreach (var game in games.Skip(Places.Length)) Log.Error($"The choice of games has no place for {game}");
        // Staggers the rings. Practice games use up no delay because their rings are full from the
        // start: for a practice game followed by two others, the others begin at 0 and 0.05 s.
        var delay = 0f;
        for (var index = 0; index < Places.Length; index++)
        {
            var hasGame = index < games.Length;
            Places[index].ActiveSelf = hasGame;
            if (!hasGame) continue;
            AddGameButton(widgets, Places[index], games[index], getScore(games[index]), delay);
            if (!GameTypeUtility.IsPractice(games[index])) delay += DelayBetweenRings;
        }
        // The photo goes to the icon added last, that of the last game that found a place.
        if (topic.IsQuiz) mGameButtons[^1].SetPhoto(BrowseIconUtility.GetTopicSprite(topic));
    }

    public void ClearGameButtons()
    {
        foreach (var icon in mGameButtons)
        {
            // An icon may already be gone, for instance with its parent, and is then just dropped
            // from the list.
            if (icon.Alive) icon.Object.Destroy();
        }
        mGameButtons.Clear();
    }

    public void CloseButtonPressed()
    {
        if (ButtonThrottle.Ready()) EventQueue.SendEvent(new BrowseActivityButtonEvent(eButtonID.CloseLessonPlanGameLaunchModal));
    }

    protected override void OnCreate()
    {
        eventRegistry.RegisterEventHandler<UIFinishedUpdatingEvent>(_ =>
        {
            // The overlay's own state makes this happen once for each ShowModal, so later
            // refreshes do not take the focus back to the first icon.
            if (mModalVisible && m_LoadingOverlay.ActiveSelf) Uncover();
        });
        ShowBackground(0);
        foreach (var button in (Button[])[m_DismissButton, m_BackgroundOverlay.Get<Button>()!])
        {
            var sound = button.Get<AudioEventTrigger>() ?? button.Object.Add<AudioEventTrigger>();
            sound.SetAudioResource(AudioPlaybackController.ButtonBack);
            button.Clicked += CloseButtonPressed;
        }
        // The close button thus does two things, sending the event above and raising OnDismiss,
        // while the finish button raises OnDismiss alone.
        foreach (var button in (Button[])[m_DismissButton, m_FinishButton.Button])
            button.Clicked += () => Guard.Tell(OnDismiss, handler => handler(), Origin(nameof(OnDismiss)));
    }

    protected override void OnStart() => m_FinishButton.Text = GUIDictionaryKeys.PhraseKey_Done.Translate();

    protected override void OnUpdate()
    {
        // The scale itself serves as the flag, since this class sets it to nothing else than zero
        // or one. After ShowModal two updates raise the counter to 2, and the third shows the
        // container.
        if (m_ModalContainer.Scale != Vector2.One)
        {
            // By then its contents have found their places.
            if (mFrameCounter < FramesUntilShown) mFrameCounter++;
            else (m_ModalContainer.Scale, mFrameCounter) = (Vector2.One, 0);
        }
        // Steps by frames, not by time: 0.75 / 6 is 0.125 for each update, so the page is fully
        // dimmed after six.
        if (mBackgroundAlpha < mBackgroundAlphaVisible) ShowBackground(mBackgroundAlpha + mBackgroundAlphaVisible / FramesToDim);
    }

    protected override void OnDisable() => Hide();

    protected override void OnDestroy() => eventRegistry.Dispose();

    private void Uncover()
    {
        m_LoadingOverlay.ActiveSelf = false;
        // Moves the focus for a learner who uses the keys, unless the layout has a modal of its
        // own that should keep it.
        if (Focus.KeysInUse && LayoutManager.CoreLayout?.GetModal() is null) Focus.Current = m_IconOne.Find<Button>()?.Object;
    }

    /// <summary>
    /// Scales the container instead of switching it off, so that its contents can be laid out
    /// before they are seen. OnUpdate brings it back.
    /// </summary>
    private void Hide()
    {
        m_ModalContainer.Scale = Vector2.Zero;
        ShowBackground(0);
    }

    private void ShowBackground(float alpha)
    {
        mBackgroundAlpha = Math.Min(alpha, mBackgroundAlphaVisible);
        m_BackgroundOverlay.Color = m_BackgroundOverlay.Color.WithAlpha(mBackgroundAlpha);
    }

    private void AddGameButton(IGameObjectContext widgets, SceneObject place, GameType game, float score, float delay)
    {
        var look = GameHelp.Of(game)!;
        var icon = BrowseIconUtility.AddGameButton(widgets, place, Choose, look.Title.Translate(), ButtonThrottle);
        mGameButtons.Add(icon);
        icon.Object.Name = $"game-{game}";
        icon.SetIcon(SpriteAssets.UIAssets?.Find(look.Icon));
        icon.DiscColor = look.Color;
        // A practice game shows a full ring at once. Its score is asked for in Populate all the
        // same, but not used.
        if (GameTypeUtility.IsPractice(game)) icon.SetProgress(1);
        else icon.AnimateProgress(score, delay, RingSeconds);

        // Captures the game of this call, so each icon reports its own.
        void Choose() => Guard.Tell(OnGameLaunch, handler => handler(game), Origin(nameof(OnGameLaunch)));
    }
}
