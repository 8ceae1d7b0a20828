/*
 * Checks the restart, next and menu buttons of the score screen, starting from results that
 * ScoreRun makes up. A Launcher stands for the screen that opened the game and counts how often it
 * is asked to come back. Passing it in the result, or passing null, decides where the way back
 * ends. The last test also follows the recalled phrases that UserAnswersManager keeps.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.events.game;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Screens;

/// <summary>Where the three buttons of the score screen lead.</summary>
[Collection(ApplicationTests.Name)]
public sealed class ScoreButtonTests : IDisposable
{
    private readonly ScoreRun run = new();

    private TestApp App => run.App;

    public void Dispose() => run.Dispose();

    /// <summary>
    /// Both rows end in the easy game: restarting EasyGame repeats it, and the game after
    /// PhrasePractice is EasyGame. Escape must then reach the launcher of the first result, so the
    /// new game has to have inherited it.
    /// </summary>
    [Theory]
    [InlineData(GameType.EasyGame, "gameRestartButton")]
    [InlineData(GameType.PhrasePractice, "gameNextButton")]
    public void A_game_that_follows_leads_back_where_the_first_one_was_started(GameType played, string button)
    {
        var launcher = new Launcher();
        run.Show(ScoreRun.Result(played, 0.5f, launcher));
        App.DeclineInvitation();
        App.Click(button);
        App.UntilShown<EasyGameActivity>();
        App.Press(Key.Escape);
        App.Until(() => launcher.TimesOpened > 0, what: "The way back");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_menu_is_where_the_game_was_started(bool isLauncher)
    {
        var launcher = new Launcher();
        run.Show(ScoreRun.Result(GameType.EasyGame, 0.5f, isLauncher ? launcher : null));
        App.DeclineInvitation();
        App.Click("gameMenuButton");
        App.Pass(2);
        // With a launcher its GoBack only counts, so the score screen stays current and the pair
        // is (true, 1). Without one the menu button opens the browse screen and the pair is
        // (false, 0).
        Assert.Equal((isLauncher, isLauncher ? 1 : 0), (ActivityManager.CurrentActivity is ScoreActivity, launcher.TimesOpened));
        Assert.Equal(!isLauncher, ActivityManager.CurrentActivity is BrowseActivity);
    }

    /// <summary>While the question is open nothing else can be chosen; afterwards everything can.</summary>
    [Fact]
    public void All_that_was_recalled_is_forgotten_only_when_the_learner_agrees()
    {
        Assert.Empty(Recalled);
        // The answer is sent as an event, without playing, and leaves "dog" among the recalled
        // phrases.
        EventQueue.SendEvent(new AnswerGivenEvent(Language.French, eActivityType.va, "animals", GameType.RecallGame, "dog", true, false));
        run.Show(ScoreRun.Result(GameType.RecallGame, 1));
        App.DeclineInvitation();
        App.Click("gameRestartButton");
        App.Until(() => App.Shows("m_ButtonB"), what: "The question");
        // The event goes straight to the queue because it stands for a menu choice made behind the
        // question. It must have no effect: the score screen is still current after m_ButtonB has
        // closed the question.
        EventQueue.SendEvent(new ScoreButtonEvent(ScoreButtonEvent.eButtonID.Menu));
        App.Pass(1);
        App.Click("m_ButtonB");
        App.Pass(1);
        Assert.IsType<ScoreActivity>(ActivityManager.CurrentActivity);
        Assert.Equal(["dog"], Recalled);

        App.Click("gameRestartButton");
        App.Pass(1);
        App.Click("m_ButtonA");
        Assert.Empty(Recalled);
    }

    private static IEnumerable<string> Recalled => UserAnswersManager.GetRecalledPhrases(Language.French, eActivityType.va, "animals");

    /// <summary>The screen that started the first game.</summary>
    private sealed class Launcher : IForcedLayout
    {
        public Launcher() => GoBack = new ForcedFunction(() => TimesOpened++);

        public int TimesOpened { get; private set; }

        public IForcedFunction GoBack { get; }
    }
}
