using Norvi.app.events.browse;
using Norvi.app.events.game;
using Norvi.app.events.userpreferences;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Progress;

[Collection(ApplicationTests.Name)]
public sealed class GuestProgressTests
{
    [Fact]
    public void A_guest_without_a_network_finds_everything_again()
    {
        using var folder = new TemporaryFolder();
        using (var app = new TestApp(folder.Path))
        {
            app.Pass(1);
            GUILang.LoadLanguage(Language.French);
            EventQueue.SendEvent(new SourceLanguageChangedEvent(Language.French));
            UserDataManager.SetUIFontSize(UserProfileData.FontSizeSetting.xLarge);

            var topic = new ActivityKey(Language.German, eActivityType.va, "greetings");
            EventQueue.SendEvent(new LastPlayedTopicUpdatedEvent(
                topic.Language, topic.TopicLongCode, "pk_topic_greetings", topic.ActivityType, "pk_category", false, Guid.Empty));
            UserDataManager.SaveTempLastPlayedTopic();
            EventQueue.SendEvent(new GameEnteredEvent(topic, GameType.EasyGame));
            Answer("pk_hello", correct: true);
            Answer("pk_hello", correct: false);
            Answer("pk_goodbye", correct: true);
            app.Await(UserAnswersManager.SyncUserAnswers());

            void Answer(string phrase, bool correct) => EventQueue.SendEvent(
                new AnswerGivenEvent(topic.Language, topic.ActivityType, topic.TopicLongCode, GameType.EasyGame, phrase, correct, false));
        }

        var stored = File.ReadAllText(folder[Path.Combine("localData", "answers.txt")]);
        string[] keys =
        [
            "LanguageAnswerData", "ActivityAnswerData", "TopicAnswerData", "phrases", "ri", "wr", "pr", "re",
            "<UpdateTime>k__BackingField", "<LastSyncTime>k__BackingField",
        ];
        Assert.All(keys, key => Assert.Contains($"\"{key}\":", stored));

        using (var app = new TestApp(folder.Path))
        {
            app.Until(() => GUILang.Ready);
            var profile = UserDataManager.UserProfileData;
            Assert.Equal((Language.French, UserProfileData.FontSizeSetting.xLarge), (GUILang.CurrentLanguage, profile.CurrentFontSizeSetting));
            Assert.Equal((Language.German, "greetings"), (profile.LastPlayedLanguage, profile.LastPlayedTopic));
            Assert.Equal(
                new() { ["pk_hello"] = 1, ["pk_goodbye"] = 1 },
                UserAnswersManager.GetRightAnswerPhraseCounts(Language.German, eActivityType.va, "greetings"));
            Assert.Equal(
                new() { ["pk_hello"] = 1, ["pk_goodbye"] = 0 },
                UserAnswersManager.GetWrongAnswerPhraseCounts(Language.German, eActivityType.va, "greetings"));
        }
    }
}
