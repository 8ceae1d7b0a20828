/*
 * Drives the help that covers a game until it can start: its text, download bar, buttons, keys and
 * rebuilding. Open switches to HelpedScreen, whose HelpedUI shows the overlay while its prefabs
 * load, and the tests then steer the panel through the core layout and click or press keys. What
 * the app reports back lands in the list told, filled by the cancel event and by the start action
 * that the constructor registers, so the list shows both whether and how often something happened.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.events.game;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Application;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class HelpPanelTests : IDisposable
{
    private readonly TestApp app = new();
    private readonly List<string> told = [];

    public HelpPanelTests()
    {
        EventQueue.CreateEventRegistry().RegisterEventHandler<GameCancelledEvent>(_ => told.Add("cancelled"));
        // The start action hides the overlay itself; the later check that IsHelp is false rests on
        // this call.
        GameHelp.SetStart(GameType.EasyGame, () =>
        {
            told.Add("started");
            Layout.HideGameHelpOverlay();
        });
        app.UntilShown<BrowseActivity>();
    }

    private static CorePanelLayout Layout => LayoutManager.CoreLayout!;

    public void Dispose() => app.Dispose();

    [Fact]
    public void A_game_is_explained_until_it_can_start()
    {
        Open();
        Assert.True(app.Sees("Easy Game") && app.Sees("Learn four phrases at a time"));
        Assert.Equal((true, false), (app.Shows("cancelDownloadButton"), app.Shows("StartGameButton")));

        Layout.ShowLoadingProgress(true, 12);
        // Progress may only grow: after 0.5 neither 0.2 nor NaN moves the bar, and its right
        // anchor is still at 0.5 a second later.
        Layout.UpdateDownloadProgress(0.5f, true);
        app.Pass(1);
        Layout.UpdateDownloadProgress(0.2f, true);
        Layout.UpdateDownloadProgress(float.NaN, true);
        app.Pass(1);
        Assert.Equal(0.5f, app["m_ProgressFill"].Rect.AnchorMax.X, 0.001f);

        // The start button does not come with the next frame but within a second after it, so a
        // test has to wait for it before clicking.
        Layout.DisplayHelpButton();
        app.NextFrame();
        Assert.False(app.Shows("StartGameButton"));
        app.Until(() => app.Shows("StartGameButton"), withinSeconds: 1);
        Assert.False(app.Shows("cancelDownloadButton") || app.Shows("m_DownloadProgress"));

        app.Click("StartGameButton");
        Assert.Equal(["started"], told);
        Assert.False(Layout.IsHelp);
        Assert.Equal(NorviColorPallette.Yellow, ColourSwitcher.CurrentColor);
    }

    [Fact]
    public void Whoever_does_not_want_to_wait_cancels()
    {
        Open();
        app.Click("cancelDownloadButton");
        Assert.Equal(["cancelled"], told);
    }

    [Fact]
    public void The_keys_work_on_the_help_and_not_on_the_game_beneath()
    {
        Open();
        // The card lies on the activity panel below the help and holds the focus, the case in
        // which Return could play the game unseen.
        var card = new SceneObject("card") { Components = { new Panel(), new Button() } };
        card.Get<Button>()!.Clicked += () => told.Add("played");
        Layout.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, card);
        Focus.Current = card;
        app.Press(Key.Return);
        app.Press(Key.Tab);
        Assert.Equal("cancelDownloadButton", Focus.Current?.Name);
        Assert.Empty(told);
    }

    [Fact]
    public void Return_starts_a_game_that_is_ready_once_a_dialog_above_it_is_answered()
    {
        Open();
        // The game is not ready yet, so this Return must leave told empty. Later one Return closes
        // the dialog and only the next starts the game.
        app.Press(Key.Return);
        app.Await(ModalManager.SendNotificationModalRequest("Title", "Text", false, null, null, null, eModalIcon.Book));
        Layout.DisplayHelpButton();
        app.Pass(3);
        app.Press(Key.Return);
        Assert.False(ModalManager.IsDisplayingModal);
        Assert.Empty(told);
        app.Press(Key.Return);
        Assert.Equal(["started"], told);
    }

    [Fact]
    public void The_help_goes_with_its_screen_and_the_next_game_has_its_own()
    {
        Open();
        // Leaving the screen has to take the help with it, without a call to hide it. The second
        // Open then checks that nothing of the first is left in the way.
        app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(new BrowseLayout(), null));
        app.UntilShown<BrowseActivity>();
        Assert.False(Layout.IsHelp || app.Sees("Learn four phrases at a time"));
        Open();
        Layout.DisplayHelpButton();
        app.Until(() => app.Shows("StartGameButton"), withinSeconds: 3);
        app.Click("StartGameButton");
        Assert.Equal(["started"], told);
    }

    [Fact]
    public void A_new_column_has_the_buttons_and_the_bar_of_the_one_before()
    {
        Open();
        Layout.DisplayHelpButton();
        app.Until(() => app.Shows("StartGameButton"), withinSeconds: 3);
        var (help, start) = (Layout.Object.Find<HelpPanel>()!, app["StartGameButton"]);

        // Destroying the column must spare the start button, since the rebuilt panel has to hold
        // the same instance, still working.
        help.DestroyUpdateableObjects();
        app.NextFrame();
        Assert.False(app.Sees("Learn four phrases at a time") || app.Shows("StartGameButton"));

        help.BuildPanel(((HelpedScreen)ActivityManager.CurrentActivity!).ActivityUIContext.GameObjectContext);
        app.Pass(1);
        Assert.True(app.Sees("Learn four phrases at a time"));
        Assert.Same(start, app["StartGameButton"]);
        app.Click("StartGameButton");
        Assert.Equal(["started"], told);
    }

    /// <summary>Opens the help as a game's screen does, with widgets that end with the screen.</summary>
    private void Open()
    {
        var screen = new HelpedLayout();
        app.Await(ActivityManager.SwitchToActivity<HelpedScreen, HelpedLayout>(screen, null));
        // Both conditions are awaited, as keys do nothing while a screen loads.
        app.Until(() => Layout.IsHelp && !LayoutManager.IsLoading, withinSeconds: 5);
    }

    private sealed class HelpedLayout : IActivityLayout
    {
        public void Initialise(ActivityPage.ePage page) { }
    }

    private sealed class HelpedScreen : Activity<HelpedLayout, HelpedUI>
    {
        public override Task Initialise(HelpedLayout? layout)
        {
            (ActivityUI, ActivityLayout) = (new HelpedUI(), layout!);
            return base.Initialise(layout);
        }

        public override void GoBack() { }
    }

    private sealed class HelpedUI : ActivityUI<HelpedLayout>
    {
        public override Task LoadAllPrefabs(IActivityUIContext<HelpedLayout> context)
        {
            Layout.ShowGameHelpOverlay(context.GameObjectContext, GameType.EasyGame, Language.French, "animals", eActivityType.va);
            return Task.CompletedTask;
        }

        public override Task LayoutPrefabs(IActivityUIContext<HelpedLayout> context) => DynamicUIManager.UpdateUIElements(full: true);
    }
}
