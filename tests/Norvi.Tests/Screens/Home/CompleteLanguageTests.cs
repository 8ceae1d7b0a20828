/*
 * Signs a learner in, writes a winning result for every game of every French topic, then opens the
 * French page and checks that the earned points equal the maximum and that each visible topic icon
 * has its tick.
 */
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.events.game;
using Norvi.app.topics;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;

namespace Norvi.Tests.Screens.Home;

[Collection(ApplicationTests.Name)]
public sealed class CompleteLanguageTests
{
    [Fact]
    public void A_language_of_which_every_game_was_perfect_has_a_full_bar_and_a_tick_on_each_topic()
    {
        using var run = new HomeRun();
        run.SignIn(LearnerFiles.Anna);
        var topics = TopicManager.GetTopicsInLanguage(Language.French).ToArray();
        // GamesOf depends on the activity type and on whether the topic is a quiz. The page is
        // opened after the last write, so it's built from finished scores.
        foreach (var topic in topics)
            foreach (var game in GameTypeUtility.GamesOf(topic.ActivityType, topic.IsQuiz))
                run.App.Await(UserScoresManager.WriteUserScores(
                    new GameFinishedEvent(app.assetmanagement.ActivityKey.GetKey(Language.French, topic), game, true, ScoreSheet.GetSheet(1))));
        run.Open(Language.French);

        Assert.Equal(UserScoresManager.GetMaxPointScore(Language.French), UserScoresManager.GetLanguagePointScore(Language.French));
        var icons = Scene.Root.FindAll<BrowserIconTopic>().Where(icon => icon.Object.ActiveInHierarchy).ToArray();
        // Assert.All accepts an empty array, so this line makes sure that icons were found, a quiz
        // among them.
        Assert.Contains(icons, icon => icon.Object.Name.EndsWith(BrowseIconUtility.NameOf(topics.First(topic => topic.IsQuiz))));
        Assert.All(icons, icon => Assert.True(icon.Object.FindChild("m_TickGraphic")!.ActiveSelf, icon.Object.Name));
    }
}
