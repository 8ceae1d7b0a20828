/*
 * Opens the easy game from the lesson path, the recently played topics, the phrase book and the
 * start of the application, then replaces it with a made-up result and reads the category in the
 * recap. A stored learner's folder supplies the account and outlives a restart, so whatever one
 * application stored is there for the next. Begin must run first, because it creates the
 * application through App and waits for the browse screen. The Press methods let the screen settle
 * after each click, so that the next button can be found.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.tasks;
using ActivityKey = Norvi.app.assetmanagement.ActivityKey;

namespace Norvi.Tests.Screens;

/// <summary>Anna starts a game from each place that there is, and sees the recap of its result.</summary>
[Collection(ApplicationTests.Name)]
public sealed class StartPlaceTests : IDisposable
{
    private readonly TemporaryFolder folder = StoredLearner.Leave();
    private TestApp? app;

    /// <summary>
    /// Creates the application on first use, and again after Restart has set the field to null. The
    /// folder stays the same.
    /// </summary>
    private TestApp App => app ??= new TestApp(folder.Path, height: 1000);

    public void Dispose()
    {
        app?.Dispose();
        folder.Dispose();
    }

    [Theory]
    [InlineData("path", "home", "At home")]
    [InlineData("path", "places", "Travel and places")]
    [InlineData("recently played", "animals", "Getting started")]
    [InlineData("recently played", "clothes", "At home")]
    [InlineData("phrase book", "transport", "Travel and places")]
    [InlineData("start", "home", "At home")]
    public void A_recap_names_the_topic_s_own_category(string place, string topic, string category)
    {
        Begin();
        switch (place)
        {
            case "start":
                // The last played topic is set in the profile and must be stored before the
                // restart, or the new application couldn't read it. It then opens with the topic's
                // games on offer, so this case presses nothing.
                UserDataManager.UserProfileData.SetLastPlayedTopic(Language.French, default, topic, "", eActivityType.va, "", true, default, Clock.UtcNow);
                UserDataManager.StoreProfileLocally();
                Restart();
                break;
            case "path":
                Press("recent-language-3");
                // The icon is found by the text of a label inside it. Single throws if no icon, or
                // more than one, shows that category.
                Press(Scene.Root.FindAll<CategoryIcon>().Single(icon => icon.Object.FindAll<Label>().Any(label => label.Text == category)).Object);
                Press("topic-" + topic + "-va");
                break;
            case "recently played":
                var scores = UserDataManager.GetStore<UserScoreData>("scores.txt").Data;
                // The score is entered before the language is opened, so that its page can list
                // the topic as recently played.
                scores.UpdateScore(ActivityKey.GetKey(Language.French, eActivityType.va, topic), GameType.EasyGame, ScoreSheet.GetSheet(.5f));
                Press("recent-language-3");
                Press("recent-topic-" + topic + "-va");
                break;
            case "phrase book":
                // A phrase of the topic is put in the book first, so that the book has something
                // to learn. The category must then be found through the phrase's topic.
                UserDataManager.PhraseBook.AddOrRemoveFromPhraseBook(Language.British_English, Language.French, "train", topic, "va", "the train", "le train", "");
                Press("recent-language-3");
                foreach (var button in new[] { "m_GoToPhraseBookButton", "m_ButtonB", "m_SubMenuToggle", "learn" }) Press(button);
                break;
        }
        App.Click("game-EasyGame");
        App.UntilShown<EasyGameActivity>();

        // The game is only opened, not played. Result is made for "animals", so the topic is
        // replaced both here and in the context of the switch.
        var result = ScoreRun.Result(GameType.EasyGame, .5f);
        result.TopicLongCode = topic;
        ActivityManager.SwitchToActivity<ScoreActivity, ScoreLayout>(result, new TopicContext(result.ActivityType, topic, result.Language)).RunWithoutAwait();
        App.Until(() => App.Shows("gameEndRecapSlide"), what: "The recap");
        Assert.Equal(category, App["categoryLabel"].Get<Label>()!.Text);
        // The profile keeps the category as a phrase key, which has to be translated before it can
        // be compared with the name on the screen.
        Assert.Equal(category, GUIPhraseKey.FromString(UserDataManager.UserProfileData.LastPlayedCategory).Translate());
    }

    private void Begin()
    {
        App.UntilShown<BrowseActivity>();
        App.Settle(seconds: 1);
    }

    private void Restart()
    {
        // An application must be running. Setting the field to null makes the next use of App, in
        // Begin, create a new one.
        app!.Dispose();
        app = null;
        // The test's clock begins anew with each run.
        Begin();
    }

    private void Press(string name)
    {
        App.Click(name);
        App.Settle(seconds: 1);
    }

    private void Press(SceneObject button)
    {
        App.Click(button);
        App.Settle(seconds: 1);
    }
}
