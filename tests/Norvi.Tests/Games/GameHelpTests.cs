/*
 * Walks from the list of games to a game's help and back, with the whole application running.
 * OpenHelp clicks the game and waits until its help has loaded, and ExpectGames checks that the
 * list is back and usable. The first test leaves the help in two ways and then plays a round, so
 * anything left over from an abandoned start would show there. The second opens the help of
 * Italian picture topics under five interface languages.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.ui.localization;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.tasks;

namespace Norvi.Tests.Games;

/// <summary>What lies between the choice of a game and its first round.</summary>
[Collection(ApplicationTests.Name)]
public sealed class GameHelpTests : IDisposable
{
    private readonly GameRun run = new();

    private TestApp App => run.App;

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_game_that_was_left_at_its_help_can_be_chosen_again()
    {
        run.OpenGames(Language.French);
        OpenHelp();
        Assert.True(App.Sees("Easy Game") && App.Sees("Learn four phrases at a time"));
        Assert.True(App.Shows("m_ProgressFillRing") && App.Shows("m_ProgressFill"));
        Assert.False(App.Shows("StartGameButton"));

        App.Click("cancelDownloadButton");
        ExpectGames();

        OpenHelp();
        // Leaves without the cancel button, so the help has to be cleared by the change of
        // activity itself.
        App.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>());
        ExpectGames();

        OpenHelp();
        run.PressStart();
        run.PickRight();
        Assert.Empty(App.Faults);
    }

    [Theory]
    [InlineData(Language.British_English, "Easy Game")]
    [InlineData(Language.French, "Jeu facile")]
    [InlineData(Language.German, "Leichtes Spiel")]
    [InlineData(Language.Spanish, "Juego fácil")]
    [InlineData(Language.Modern_Standard_Arabic, "اللعبة السهلة")]
    public void Every_topic_with_pictures_opens_in_every_language_of_the_interface(Language language, string title)
    {
        GUILang.LoadLanguage(language);
        App.Until(() => GUILang.Ready);
        var topics = TopicManager.GetTopicsInLanguage(Language.Italian).Where(topic => topic.ActivityType == eActivityType.va).ToList();
        // A fixed count keeps the loop below from passing on an empty list.
        Assert.Equal(8, topics.Count);
        foreach (var topic in topics)
        {
            // The switch is not awaited; the start button's appearance tells that the help is
            // ready.
            GameUtility.SwitchToGame(GameType.EasyGame, new TopicContext(topic.ActivityType, topic.TopicCode!, Language.Italian)).RunWithoutAwait();
            App.Until(() => App.Shows("StartGameButton"), what: topic.TopicCode);
            Assert.Contains(title, App.Texts);
            run.GoBack();
            App.UntilShown<BrowseActivity>();
        }
        Assert.Empty(App.Faults);
    }

    private void OpenHelp()
    {
        App.Click("game-EasyGame");
        App.Until(() => LayoutManager.CoreLayout!.IsHelp && !LayoutManager.IsLoading, what: "The help");
    }

    /// <summary>The learner is back where the game was chosen.</summary>
    private void ExpectGames()
    {
        App.UntilShown<BrowseActivity>();
        // A further second gives a late help page the chance to appear before the checks.
        run.Settle();
        Assert.False(LayoutManager.CoreLayout!.IsHelp);
        Assert.True(App.Shows("game-EasyGame"));
    }
}
