/*
 * Restarts the application several times on one data folder that holds a guest's progress, and
 * checks the question whether to keep it. Prepare leaves the folder with a stored learner and the
 * guest's answers, and Open starts a run on it and demands the question on the language page. The
 * question must return after a run that ignored it and after one whose answer couldn't be stored,
 * and stay away once an answer has succeeded.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.events.browse;
using Norvi.app.user;
using Norvi.shared.models;
using Norvi.Tests.Accounts;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;
using Norvi.util.eventsystem;
using Norvi.util.json;
using static Norvi.Tests.Accounts.AccountRun;

namespace Norvi.Tests.Screens.Home;

/// <summary>Somebody has played on Anna's computer before she signed in.</summary>
[Collection(ApplicationTests.Name)]
public sealed class GuestQuestionTests
{
    private const string Question = "Keep your progress?";

    /// <summary>
    /// The entry lies under language 3, which is French, at the place that KnownPhrases reads.
    /// </summary>
    private const string Answers = """
        {"LanguageAnswerData":{"3":{"ActivityAnswerData":{"va":{"TopicAnswerData":{"animals":{
          "phrases":{"cat":{"ri":3,"wr":1,"pr":true,"re":false}},"<UpdateTime>k__BackingField":"2026-01-01T10:00:00Z"}}}}}}}
        """;

    [Theory]
    [InlineData("Add progress", "cat")]
    [InlineData("Delete progress", null)]
    public void It_is_asked_on_the_page_of_a_language_too_and_comes_back_until_it_is_answered(string answer, string? known)
    {
        using var folder = Prepare();
        // This run ends without an answer, so the next Open finds the question again.
        Open(folder).Dispose();
        using (var run = Open(folder))
        {
            // The account's file can't be written.
            var path = LocalDataHelper.GetLocalPath(UserAnswersManager.ANSWERS_FILE, LearnerFiles.Anna);
            // A folder at the file's path makes the write fail. It's removed before the next run,
            // where the same answer must succeed.
            Directory.CreateDirectory(path);
            run.Dismiss("Add progress");
            Assert.DoesNotContain(Question, Dialog ?? "");
            Directory.Delete(path);
        }
        using (var run = Open(folder))
        {
            run.Dismiss(answer);
            // The guest's progress is gone after either answer. The phrase is known to the account
            // only if it was added; otherwise SingleOrDefault gives null.
            Assert.Equal((false, known), (GuestProgress.Exists, KnownPhrases.SingleOrDefault()));
        }
        using (var run = new AccountRun(new TestApp(folder.Path))) Assert.Null(Dialog);
    }

    private static IEnumerable<string> KnownPhrases =>
        UserAnswersManager.GetRightAnswerPhraseCounts(Language.French, eActivityType.va, "animals").Keys;

    private static AccountRun Open(TemporaryFolder folder)
    {
        var run = new AccountRun(new TestApp(folder.Path));
        Assert.Equal(BrowseActivity.eBrowseState.LanguageSelected, ((BrowseLayout)ActivityManager.CurrentLayout!).BrowseState);
        Assert.StartsWith(Question, Dialog);
        return run;
    }

    private static TemporaryFolder Prepare()
    {
        var folder = StoredLearner.Leave();
        using var app = new TestApp(folder.Path);
        app.UntilShown<BrowseActivity>();
        // The last played topic makes the next start open on the French page, which Open checks.
        EventQueue.SendEvent(new LastPlayedTopicUpdatedEvent(Language.French, "animals", "", eActivityType.va, "", false, Guid.Empty));
        UserDataManager.SaveTempLastPlayedTopic();
        LearnerFiles.Write(UserAnswersManager.ANSWERS_FILE, Answers);
        return folder;
    }
}
