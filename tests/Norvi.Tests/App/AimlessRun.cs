using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.settings;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Accounts;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;
using Norvi.util.aicc;
using Norvi.util.diagnostics;

namespace Norvi.Tests.Application;

/// <summary>
/// The whole application in an aimless hand, for one stretch after another. Each begins at a place that chance alone would seldom
/// reach, and ends at home, where nothing may be left of it. A managed lesson has no home: it ends with the program.
/// </summary>
internal sealed class AimlessRun : IDisposable
{
    /// <summary>Seconds. Several calls in a row may each have to run out of time.</summary>
    public const int LongestOverlay = 400;

    private const int StrayingSteps = 8;
    private const int MostVisits = 2;

    /// <summary>Dialogs may wait in a row, and a sign-up can't be left before the service has answered or its time is up.</summary>
    private const int MostPresses = 200;

    /// <summary>The only error lines that are in order, and only when the service makes trouble: they report a call that has failed.</summary>
    private static readonly string[] FailedCalls =
    [
        "ServerException: 403", "ServerException: 500", "Nothing can be reached", "Nothing received for", "Couldn't save answers to server",
        "whilst logging user phrase search selection", "Bad request returned. QueryPhrase", "error sending AICC command",
        "exit request failed", "the end of the learning-management session: TimeoutException", "The service has no address for",
        "due to server error",
    ];

    private readonly bool isSignedIn;
    private readonly Trouble trouble;
    private readonly string? shipped;
    private AimlessHand hand = null!;

    /// <param name="shipped">What the application is shipped with in place of its own content.</param>
    public AimlessRun(bool isSignedIn, Trouble trouble, string? shipped = null)
    {
        (this.isSignedIn, this.trouble, this.shipped) = (isSignedIn, trouble, shipped);
        Start();
    }

    public FickleService Service { get; } = new();

    public GameRun Games { get; private set; } = null!;

    public TestApp App => Games.App;

    /// <summary>The game, the page of a screen that has several, or else the kind of screen.</summary>
    private string Place => ActivityManager.CurrentActivity switch
    {
        _ when App.Ended => "the end",
        IGame game => $"{game.GameActivityType}",
        SettingsActivity { ActivityLayout: { } settings } => $"{settings.CurrentPage}",
        BrowseActivity { ActivityLayout: { } home } => Scene.Root.Find<ModalPanelNoPadding>() is null ? $"{home.BrowseState}" : "PhraseBook",
        _ => AccountRun.Place.Replace("Layout", ""),
    };

    /// <summary>For what has no home to go to: does so many things, and then looks for faults.</summary>
    /// <param name="inOrder">Parts of the error lines that are none.</param>
    public static void Stay(TestApp app, string place, int steps, params string[] inOrder)
    {
        var hand = new AimlessHand(app, AimlessHand.ChanceFor(place));
        for (; steps > 0; steps--) hand.Act();
        Assert.True(FaultsOf(app, inOrder) is "", $"{hand}\n{FaultsOf(app, inOrder)}");
    }

    public static void ExpectNoVideoProcess() =>
        Assert.True(SpinWait.SpinUntil(() => Decoders.OfThisRun.Running == 0, TimeSpan.FromSeconds(30)), "A video process is left over.");

    /// <summary>Does so many things at a place. Whenever that leads away, it strays a little, goes home, and comes once more.</summary>
    public void Wander(string place, int steps, Action go)
    {
        for (var visits = 0; steps > 0 && visits < MostVisits; visits++)
        {
            Visit(place, go, visits, () =>
            {
                for (; steps > 0 && Place == place; steps--) Act(hand.Act);
                Act(hand.BreakOffRecording);
                for (var step = 0; step < StrayingSteps; step++) Act(hand.Act);
            });
        }
    }

    /// <summary>Goes straight home from a state in which the hand would seldom leave.</summary>
    public void Leave(string place, Action go) => Visit(place, go, 0, () => { });

    /// <summary>Does what the way to a place needs of the service, which makes no trouble meanwhile.</summary>
    public void Calmly(Action step)
    {
        Service.Trouble = Trouble.None;
        step();
        Service.Trouble = trouble;
    }

    public void OpenHome(BrowseActivity.eBrowseState state, Language language = Language.French) =>
        App.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(new BrowseLayout(language) { BrowseState = state }, null));

    /// <summary>Goes past the help of a game, where the hand would often turn back.</summary>
    public void PassHelp()
    {
        App.Until(() => GameRun.CanUse("StartGameButton") && !LayoutManager.IsLoading, LongestOverlay, "The start of the game");
        Games.PressStart();
        App.Until(() => !LayoutManager.CoreLayout!.IsHelp, what: "The end of the help");
    }

    public void Dispose() => Games.Dispose();

    private static string FaultsOf(TestApp app, string[] inOrder)
    {
        lock (app.Entries) return string.Join('\n', app.Entries.Where(entry => entry.Kind >= LogKind.Error && !inOrder.Any(entry.Message.Contains)));
    }

    private void Start()
    {
        Service.Trouble = Trouble.None;
        Games = new GameRun(new AccountRun(Service.TakeOver, shipped: shipped).App);
        _ = Games.Headset;
        // Games are short enough to come to their end.
        var debug = new DebugSettingsManager(enableDebugPanel: true);
        foreach (var game in Enum.GetValues<GameType>()) debug.SetGameRoundCount(game, 2);
        if (!isSignedIn) return;
        LearnerFiles.SignIn(LearnerFiles.Anna);
        App.Until(() => TopicManager.Status == TopicManagerStatus.Initialized);
    }

    private void Visit(string place, Action go, int visits, Action stay)
    {
        try
        {
            Arrive(place, go, visits);
            var hasLesson = ManagedSession.Current is not null;
            stay();
            GoHome();
            if (App.Ended) Assert.True(hasLesson, "The program has ended.");
            else ExpectNothingLeft();
            if (FaultsOf(App, trouble == Trouble.None ? [] : FailedCalls) is { Length: > 0 } faults) Assert.Fail(faults);
        }
        catch (Exception fault)
        {
            throw new InvalidOperationException($"From {place} to {Place}. {hand}", fault);
        }
    }

    private void Arrive(string place, Action go, int visits)
    {
        // The last stretch may have signed in or out.
        if (App.Ended || UserDataManager.HasLocalProfile != isSignedIn)
        {
            Dispose();
            Start();
        }
        // Real work may end a frame sooner or later and lead the hand elsewhere. That must not change the stretches after it.
        var chance = AimlessHand.ChanceFor($"{place} {visits} {isSignedIn} {trouble}");
        hand = new AimlessHand(App, chance) { GetsLinks = true };
        Dice.Seed(chance.Next());
        Service.Trouble = trouble;
        go();
        App.Until(() => Place == place && !LayoutManager.IsLoading, LongestOverlay, place);
    }

    /// <summary>A recording that was forgotten ends by itself after some seconds, so the way home would hide it.</summary>
    private void Act(Action step)
    {
        if (App.Ended) return;
        step();
        App.Until(() => GameRun.IsPlaying || !Games.Headset.IsOpen, withinSeconds: .5, "A closed microphone after the game");
    }

    /// <summary>By the key for "back", and by any button of a dialog that wants an answer.</summary>
    private void GoHome()
    {
        App.Host.Resize(1280, 800);
        for (var presses = 0; ; presses++)
        {
            Act(() => hand.Wait(frames: 36));
            App.Until(() => App.Ended || !LayoutManager.IsLoading || WebViewPanel.Current is not null, LongestOverlay, "The end of the overlay");
            if (App.Ended || (Place == "BrowseLanguages" && AimlessHand.Dialog is null)) return;
            Assert.True(presses < MostPresses, $"There is no way home. {AccountRun.Dialog}");
            if (AimlessHand.Dialog?.FindAll<Selectable>().ToList() is [_, ..] buttons && presses % 2 == 1) hand.PressOneOf(buttons);
            else hand.Press(Key.Escape);
        }
    }

    private void ExpectNothingLeft()
    {
        App.Pass(1);
        // Downloads go on without their dialog.
        App.Until(() => TopicBatch.Running is null, 10 * LongestOverlay, "The end of the downloads");
        Assert.False(App.Host.KeepsAwake, "The display is still kept awake.");
        Assert.False(LayoutManager.CoreLayout!.IsHelp, "A game's help is still shown.");
        ExpectNoVideoProcess();
    }
}
