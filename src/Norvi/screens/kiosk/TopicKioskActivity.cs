namespace Norvi.app.ui.activities;

/// <summary>Takes the place of the home screen in a managed session: the games of one topic, and a button that ends the session.</summary>
public sealed class TopicKioskActivity : Activity<TopicKioskLayout, TopicKioskGame>
{
    public override Task Initialise(TopicKioskLayout? layout)
    {
        ActivityLayout = layout ?? throw new ArgumentNullException(nameof(layout), "can't load TopicKioskActivity without a valid kiosk layout");
        ActivityUI = layout.IsInEndState ? new TopicKioskFinishedUI() : CreateGames();
        return base.Initialise(layout);
    }

    /// <summary>Ends the session, which knows what follows and ends only once. After it there is only the program left to close.</summary>
    public override void GoBack()
    {
        if (ActivityLayout.Session is not { } session)
        {
            App.RequestQuit();
            return;
        }
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        session.Exit(ExitKind.OK).RunWithoutAwait();
    }

    private TopicKioskGameLaunchUI CreateGames()
    {
        var games = new TopicKioskGameLaunchUI();
        games.OnQuitClicked += GoBack;
        games.OnGameLaunched += game => LaunchGame(game).RunWithoutAwait();
        return games;
    }

    private Task LaunchGame(GameType gameType) => GameUtility.SwitchToGame(
        gameType,
        new TopicContext(GameTypeUtility.GetActivityType(gameType), ActivityLayout.Topic!.TopicCode ?? "", ActivityLayout.Language),
        ActivityLayout);
}
