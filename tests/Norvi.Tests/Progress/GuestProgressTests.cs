/*
 * Checks that a guest's settings and answers survive on the device alone. Each test plays the easy
 * game in a GameRun on a temporary folder, lets that run end, and then looks at what the folder
 * holds, in the first test also through a second application started on it. The expected counts
 * are worked out by CountAnswers from the answers that the run has recorded, and KeysOfRecords
 * reduces the stored file to its member names.
 */
using System.Text.Json;
using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.events.userpreferences;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Progress;

/// <summary>
/// The application's state is static, and xUnit doesn't run classes of one collection at the same
/// time.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class GuestProgressTests
{
    [Fact]
    public void A_guest_without_a_network_finds_everything_again()
    {
        using var folder = new TemporaryFolder();
        Dictionary<string, int> right, wrong;
        // The run has to end before the file is read and the next application starts, hence the
        // inner block.
        using (var run = new GameRun(folder.Path))
        {
            GUILang.LoadLanguage(Language.French);
            EventQueue.SendEvent(new SourceLanguageChangedEvent(Language.French));
            UserDataManager.SetUIFontSize(UserProfileData.FontSizeSetting.xLarge);
            // The language is loaded in the background, so the games are opened only when its
            // texts are there.
            run.App.Until(() => GUILang.Ready);

            run.OpenGames(Language.German);
            run.App.Click("game-EasyGame");
            run.App.UntilShown<EasyGameActivity>();
            run.PressStart();
            run.PickWrong();
            for (var round = 0; round < 10; round++) run.PickRight();
            run.App.UntilShown<ScoreActivity>();
            (right, wrong) = (CountAnswers(run, correct: true), CountAnswers(run, correct: false));
            // One wrong pick makes two wrong answers, one for the card's own phrase and one for
            // the phrase asked for. The ten right picks count once each.
            Assert.Equal((10, 2), (right.Values.Sum(), wrong.Values.Sum()));
            Assert.Single(run.App.Entries, entry => entry.Message.Contains("the service is told nothing of this game"));
        }

        // Pins the member names of the stored file, since renaming one would make files that are
        // already on devices unreadable in that place. Taking out right.Keys is enough, because
        // CountAnswers keeps a phrase with a count of zero and so both dictionaries have the same
        // keys.
        Assert.Equal(
            [
                "<LastSyncTime>k__BackingField", "<UpdateTime>k__BackingField", "ActivityAnswerData", "LanguageAnswerData", "TopicAnswerData",
                "new", "phrases", "pr", "re", "ri", "wr",
            ],
            KeysOfRecords(File.ReadAllText(folder[Path.Combine("localData", "answers.txt")]), ["4", "va", "animals", .. right.Keys]));

        // A new application on the same folder, which can know the settings and answers only from
        // there.
        using (var app = new TestApp(folder.Path))
        {
            app.Until(() => GUILang.Ready);
            var profile = UserDataManager.UserProfileData;
            Assert.Equal((Language.French, UserProfileData.FontSizeSetting.xLarge), (GUILang.CurrentLanguage, profile.CurrentFontSizeSetting));
            Assert.Equal((Language.German, "animals"), (profile.LastPlayedLanguage, profile.LastPlayedTopic));
            Assert.Equal(right, UserAnswersManager.GetRightAnswerPhraseCounts(Language.German, eActivityType.va, "animals"));
            Assert.Equal(wrong, UserAnswersManager.GetWrongAnswerPhraseCounts(Language.German, eActivityType.va, "animals"));
        }
    }

    [Fact]
    public void Answers_outlast_a_window_that_is_closed_in_the_middle_of_a_game()
    {
        using var folder = new TemporaryFolder();
        string answered;
        using (var run = new GameRun(folder.Path))
        {
            run.OpenGames(Language.German);
            run.App.Click("game-EasyGame");
            run.App.UntilShown<EasyGameActivity>();
            run.PressStart();
            run.PickRight();
            // Exactly one answer has been given, and the block ends without the score page having
            // been reached.
            answered = run.Answers.Single().PhraseKey;
        }
        // Read after the run is disposed, so saving may happen as late as on closing.
        Assert.Contains(answered, File.ReadAllText(folder[Path.Combine("localData", "answers.txt")]));
    }

    /// <summary>How often each phrase that was asked for was answered so.</summary>
    /// <summary>A wrong card counts against its own phrase and the one that was asked for.</summary>
    private static Dictionary<string, int> CountAnswers(GameRun run, bool correct) => run.Answers
        .SelectMany(answer => new[] { answer.PhraseKey, answer.MissedPhraseKey }.OfType<string>().Select(key => (key, answer.Correct)))
        .GroupBy(answer => answer.key)
        .ToDictionary(answers => answers.Key, answers => answers.Count(answer => answer.Correct == correct));

    /// <summary>The names of all members in alphabetical order, without those that name what is counted.</summary>
    private static string[] KeysOfRecords(string json, string[] counted)
    {
        using var document = JsonDocument.Parse(json);
        // Except also drops repetitions, so a name that each record has appears once. The array is
        // filled before the document is disposed, which the lazy Keys needs.
        return [.. Keys(document.RootElement).Except(counted).Order(StringComparer.Ordinal)];

        // Goes down through objects only: a value of another kind, an array included, yields no
        // names.
        static IEnumerable<string> Keys(JsonElement element) => element.ValueKind != JsonValueKind.Object
            ? []
            : element.EnumerateObject().SelectMany(member => Keys(member.Value).Append(member.Name));
    }
}
