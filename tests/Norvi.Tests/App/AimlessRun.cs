using System.Globalization;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.settings;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.Tests.Accounts;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;
using Norvi.util.diagnostics;

namespace Norvi.Tests.Application;

/// <summary>
/// The whole application in an aimless hand, for one stretch after another. Each begins at a place that chance alone would seldom
/// reach, and ends at home, where nothing may be left of it. NORVI_SEED gives other stretches than the usual ones.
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
        "whilst logging user phrase search selection", "Bad request returned. QueryPhrase",
    ];

    private readonly bool isSignedIn;
    private readonly Trouble trouble;
    private readonly int seed;
    private readonly FickleService service;
    private AimlessHand hand = null!;

    public AimlessRun(bool isSignedIn, Trouble trouble)
    {
        (this.isSignedIn, this.trouble) = (isSignedIn, trouble);
        seed = int.Parse(Environment.GetEnvironmentVariable("NORVI_SEED") ?? "1", CultureInfo.InvariantCulture);
        service = new FickleService(seed);
        Start();
    }

    public GameRun Games { get; private set; } = null!;

    public TestApp App => Games.App;

    /// <summary>The game, the page of a screen that has several, or else the kind of screen.</summary>
    private static string Place => ActivityManager.CurrentActivity switch
    {
        IGame game => $"{game.GameActivityType}",
        SettingsActivity { ActivityLayout: { } settings } => $"{settings.CurrentPage}",
        BrowseActivity { ActivityLayout: { } home } => Scene.Root.Find<ModalPanelNoPadding>() is null ? $"{home.BrowseState}" : "PhraseBook",
        _ => AccountRun.Place.Replace("Layout", ""),
    };

    /// <summary>Does so many things at a place. Whenever that leads away, it strays a little, goes home, and comes once more.</summary>
    public void Wander(string place, int steps, Action go)
    {
        try
        {
            for (var visits = 0; steps > 0 && visits < MostVisits; visits++)
            {
                Arrive(place, go, visits);
                for (; steps > 0 && Place == place; steps--) hand.Act();
                for (var step = 0; step < StrayingSteps; step++) hand.Act();
                GoHome();
                ExpectNothingLeft();
            }
        }
        catch (Exception fault)
        {
            throw new InvalidOperationException($"Seed {seed}, from {place} to {Place}, by: {string.Join(", ", hand.Trail.TakeLast(60))}", fault);
        }
    }

    public void Dispose() => Games.Dispose();

    private void Start()
    {
        service.Trouble = Trouble.None;
        Games = new GameRun(new AccountRun(service.TakeOver).App);
        _ = Games.Headset;
        // Games are short enough to come to their end.
        var debug = new DebugSettingsManager(enableDebugPanel: true);
        foreach (var game in Enum.GetValues<GameType>()) debug.SetGameRoundCount(game, 2);
        if (!isSignedIn) return;
        LearnerFiles.SignIn(LearnerFiles.Anna);
        App.Until(() => TopicManager.Status == TopicManagerStatus.Initialized);
    }

    private void Arrive(string place, Action go, int visits)
    {
        // The last stretch may have signed in or out.
        if (UserDataManager.HasLocalProfile != isSignedIn)
        {
            Dispose();
            Start();
        }
        // Real work may end a frame sooner or later and lead the hand elsewhere. That must not change the stretches after it.
        var chance = new Random($"{place} {visits} {isSignedIn} {trouble}".Aggregate(seed, (sum, letter) => sum * 31 + letter));
        hand = new AimlessHand(App, chance);
        Dice.Seed(chance.Next());
        service.Trouble = trouble;
        go();
        App.Until(() => Place == place && !LayoutManager.IsLoading, LongestOverlay, place);
    }

    /// <summary>By the key for "back", and by any button of a dialog that wants an answer.</summary>
    private void GoHome()
    {
        App.Host.Resize(1280, 800);
        for (var presses = 0; ; presses++)
        {
            App.Pass(.6);
            App.Until(() => !LayoutManager.IsLoading || WebViewPanel.Current is not null, LongestOverlay, "The end of the overlay");
            if (Place == "BrowseLanguages" && AimlessHand.Dialog is null) return;
            Assert.True(presses < MostPresses, $"There is no way home. {AccountRun.Dialog}");
            if (AimlessHand.Dialog?.FindAll<Selectable>().ToList() is [_, ..] buttons && presses % 2 == 1) hand.PressOneOf(buttons);
            else hand.Press(Key.Escape);
        }
    }

    private void ExpectNothingLeft()
    {
        App.Pass(1);
        Assert.False(Games.Headset.IsOpen, "The microphone is still open.");
        Assert.False(App.Host.KeepsAwake, "The display is still kept awake.");
        Assert.False(LayoutManager.CoreLayout!.IsHelp, "A game's help is still shown.");
        Assert.True(SpinWait.SpinUntil(() => Decoders.OfThisRun.Running == 0, TimeSpan.FromSeconds(30)), "A video process is left over.");
        List<LogEntry> faults;
        lock (App.Entries) faults = App.Entries.FindAll(entry => entry.Kind >= LogKind.Error);
        if (trouble != Trouble.None) faults.RemoveAll(fault => FailedCalls.Any(fault.Message.Contains));
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
