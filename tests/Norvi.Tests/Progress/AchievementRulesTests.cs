/*
 * Turns short scripts of deeds into the events and calls of real play and compares the
 * achievements that are complete afterwards. Do splits a script, carries out the deeds one by one
 * and keeps the current topic in a field; Finish reports the end of a game. The clock moves as the
 * script says, which decides the achievements that depend on time. A scripted service supplies the
 * topic catalogue, and UseCatalogue has to load it before the deeds that depend on its topics.
 */
using System.Globalization;
using Norvi.app.achievements;
using Norvi.app.activities.game;
using Norvi.app.events.game;
using Norvi.app.topics;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.webapi.platform;
using static Norvi.app.achievements.AchievementType;
using static Norvi.Tests.Progress.LearnerFiles;
using Topic = Norvi.shared.models.Topic;

namespace Norvi.Tests.Progress;

/// <summary>What a learner does, and the achievements that it completes.</summary>
[Collection(ApplicationTests.Name)]
public sealed class AchievementRulesTests : IDisposable
{
    /// <summary>
    /// Five different games with a middling score: enough to count as played, without earning the
    /// awards for high or low scores.
    /// </summary>
    private const string FiveGames = "end Easy .6; end Hard .6; end Speaking .6; end Memory .6; end Recall .6";
    private const string PerfectTopic = "end Easy 1; end Hard 1; end Speaking 1; end Memory 1; end Recall 1";

    private readonly ServiceRun run = new();
    /// <summary>
    /// The deed "in" replaces the topic code here, and it holds for the deeds after it until the
    /// next "in".
    /// </summary>
    private ActivityKey topic = new(Language.French, eActivityType.va, "other");

    public AchievementRulesTests()
    {
        // Reading a static member makes the runtime initialise the class, so this happens before a
        // test sends its first event.
        _ = UserAnswersManager.LastSyncTime;
        Manager.SetLanguage(Language.French);
    }

    private static AchievementManager Manager => AchievementManager.Instance;

    /// <summary>
    /// Sorted by number, so the expected numbers of the cases have to be in ascending order as
    /// well.
    /// </summary>
    private static IEnumerable<int> Completed =>
        Manager.UserAchievementData.GetOrAddAchievements(Language.French).Completed.Select(type => (int)type).Order();

    public void Dispose() => run.Dispose();

    /// <summary>
    /// The numbers after a script are the complete result, so an achievement too many fails as
    /// well. Many cases come in pairs on both sides of a limit: with a wait of 60 minutes before
    /// the fifth game 301 is not earned, with 59 it is.
    /// </summary>
    [Theory]
    // Answers.
    [InlineData("14 right Easy; wrong Easy; 14 right Easy", 1)]
    [InlineData("14 right Easy; badRecording Speaking; right Easy; wrong Easy", 1, 8)]
    [InlineData("4 wrong Easy")]
    [InlineData("5 wrong Speaking", 11, 12)]
    [InlineData("15 recording Speaking; 4 recording PhrasePractice; 4 wrong Recall")]
    [InlineData("5 recording PhrasePractice; 5 badRecording Recall", 13, 14)]
    // Leaving early.
    [InlineData("wrong Easy; 5 quit PhrasePractice 0; 5 quit Recall 0")]
    [InlineData("wrong Easy; 5 quit PhrasePracticeVideo 0; 5 quit DialoguePracticeVideo 0; 5 quit RecallVideo 0")]
    [InlineData("wrong Easy; 5 quit Easy 0", 115, 116)]
    [InlineData("wrong Easy; right Easy; 5 quit Easy 1", 1, 101, 115)]
    // Scores.
    [InlineData("end Easy .5; end Recall 0; end RecallVideo 0; end PhrasePractice 0")]
    [InlineData("end Easy .25", 113)]
    [InlineData("end Easy .24", 113, 114)]
    [InlineData("5 end Easy 1; wait 60; 4 end Easy 1; end Hard 1", 101, 301)]
    [InlineData("10 end Easy 1", 101, 104, 301, 302)]
    // A game's own score is seen at the end of the next one.
    [InlineData("end Recall 1", 101)]
    [InlineData("end Recall 1; end Recall 0", 101, 107)]
    [InlineData($"in family; {PerfectTopic}; wait 60; end Easy 1", 101, 201, 213, 301)]
    [InlineData("in a; end Hard .8; in b; end Hard .8; in c; end Hard .8; in d; end Hard .8; wait 60; in e; 2 end Hard .8", 111, 203)]
    // Topics.
    [InlineData("in shopping; 2 end Easy .8; in clothes; 2 end Hard .9", 222)]
    [InlineData("in shopping003; 2 end Easy .9; in clothes; 2 end Hard .9")]
    [InlineData($"in travelling; right PhrasePractice; {FiveGames}; end Easy .6; in transport; {FiveGames}; end Easy .6", 1, 301, 302)]
    [InlineData(
        $"in travelling; right PhrasePractice; {FiveGames}; end Easy .6; in transport; {FiveGames}; right PhrasePractice; end PhrasePractice 0",
        1, 214, 301, 302)]
    [InlineData(
        $"in home; right PhrasePractice; {FiveGames}; quit Recall 0; in accommodation; right PhrasePractice; {FiveGames}; end Easy .6", 1, 301, 302)]
    [InlineData(
        $"in home; right PhrasePractice; {FiveGames}; quit Recall 0; in accommodation; right PhrasePractice; {FiveGames}; quit Recall 0",
        1, 218, 301, 302)]
    // Time.
    [InlineData("4 end Easy .6; wait 60; end Easy .6")]
    [InlineData("4 end Easy .6; wait 59; end Easy .6", 301)]
    [InlineData("end Easy .6; wait 1440; play 61")]
    [InlineData("2 end Easy .6; wait 1440; play 61", 305)]
    [InlineData("2 end Easy .6; wait 1440; play 59; quit Recall 0; wait 5")]
    [InlineData("2 end Easy .6; wait 1440; play 59; quit Recall 0; play 2", 305)]
    [InlineData("2 end Easy .6; wait 1440; play 30; leave; idle 61")]
    public void Deeds_complete_achievements(string deeds, params int[] completed)
    {
        SignIn(Anna);
        UseCatalogue("travelling", "transport", "clothes", "body", "home", "accommodation", "family");
        Do(deeds);
        Assert.Equal(completed, Completed);
    }

    [Theory]
    [InlineData("", 1, 1, "")]
    [InlineData("body clothes home", 1, 3, "222")]
    [InlineData("body doctor home accommodation a b c", 3, 7, "206 216 218")]
    public void The_catalogue_decides_what_there_is_to_earn(string topics, int half, int all, string aboutTopics)
    {
        // An empty text means that no catalogue is loaded, and the targets are then 1 instead of
        // 0.
        if (topics.Length > 0) UseCatalogue(topics.Split(' '));
        var table = Manager.GetAchievements(Language.French);
        Assert.Equal(aboutTopics, string.Join(' ', table.Select(achievement => achievement.ID).Where(id => id is > 204 and < 300)));
        // The targets of 202 to 204 follow the number of topics: all, half and all. Half is
        // rounded down, so 7 topics give 3 and 3 give 1.
        Assert.Equal([all, half, all], table.Where(achievement => achievement.ID is >= 202 and <= 204).Select(achievement => achievement.GetTarget()));
        Assert.DoesNotContain(table, achievement => achievement.Completed);
    }

    [Fact]
    public void All_shipped_topics_make_a_grand_master_though_the_quiz_has_no_score()
    {
        // The answer has to be in place before the sign-in and the loading that follow.
        run.Answers["topic/get_core_data_and_topics"] = ScriptedService.ShippedCatalogue;
        SignIn(Anna);
        run.Await(TopicManager.LoadCoreData(false));
        Do("end Easy 0");
        foreach (var shipped in TopicManager.Topics.Where(shipped => !shipped.IsQuiz))
        {
            topic = new ActivityKey(Language.French, shipped.ActivityType, shipped.TopicCode!);
            // Each rewarded game of each topic but the quizzes is finished with full score. Finish
            // is called directly, so no GameEnteredEvent is sent here.
            foreach (var game in GameScoreUtility.Rewards[shipped.ActivityType].Keys) Finish(game, true, 1);
        }
        // Not yet complete, because the score of the very last game is written after its
        // achievements were checked. The next finished game finds it.
        Assert.False(Manager.GetAchievement(Topic_Score_100_All)!.Completed);
        Do("end Easy 1");
        Assert.True(Manager.GetAchievement(Topic_Score_100_All)!.Completed);
    }

    [Fact]
    public void An_achievement_outlasts_a_catalogue_without_its_topics()
    {
        UseCatalogue("clothes");
        Do("in clothes; 4 end Easy .9");
        UseCatalogue("body");
        Do("right Easy");
        // The new catalogue has no entry for 222, so it can not be looked up, but the learner's
        // stored record still holds it.
        Assert.Null(Manager.GetAchievement(222));
        Assert.Contains(222, Completed);
    }

    /// <summary>
    /// Replaces the scripted answer and loads it at once, so a second call in a test changes the
    /// topics in force. The run has to be awaited, as the answer arrives through its frames.
    /// </summary>
    private void UseCatalogue(params string[] topics)
    {
        var catalogue = new GetCoreDataAndTopicsResponse
        {
            Timestamp = Clock.UtcNow,
            Categories = { [0] = [new() { CategoryPhraseCode = "all", Topics = [.. topics.Select(code => new Topic { TopicCode = code, ActivityType = "va" })] }] },
            Languages = { [(long)Language.French] = new() { EnabledTopics = [] } },
        };
        run.Answers["topic/get_core_data_and_topics"] = () => WebAnswer.Json(new JsonSerializer().Serialize(catalogue)!);
        run.Await(TopicManager.LoadCoreData(true));
    }

    /// <summary>Deeds such as "3 right Easy" or "end Hard .8", with semicolons between them.</summary>
    private void Do(string deeds)
    {
        // A game is entered before the first deed, so a script may begin with an answer or an end.
        EventQueue.SendEvent(new GameEnteredEvent(topic, GameType.EasyGame));
        foreach (var deed in deeds.Split("; ").Select(deed => deed.Split(' ')))
        {
            // "3 right Easy" is carried out three times without its first word. For "right Easy"
            // the parse fails and leaves 0, which Math.Max turns into a single time.
            var isRepeated = int.TryParse(deed[0], out var times);
            for (var time = 0; time < Math.Max(1, times); time++) Do(isRepeated ? deed[1..] : deed);
        }
    }

    private void Do(string[] deed)
    {
        switch (deed[0])
        {
            case "in":
                topic = topic with { TopicLongCode = deed[1] };
                break;
            case "right" or "wrong" or "recording" or "badRecording":
                // The first letter tells a right answer: "right" and "recording" begin with r,
                // "wrong" and "badRecording" do not. The ending "ing" marks the two recorded
                // kinds.
                EventQueue.SendEvent(new AnswerGivenEvent(
                    topic.Language, topic.ActivityType, topic.TopicLongCode, Game(), "cat", deed[0][0] == 'r', deed[0].EndsWith("ing")));
                break;
            case "end" or "quit":
                Finish(Game(), deed[0] == "end", Number());
                break;
            case "leave":
                Manager.LeaveGame();
                break;
            case "wait":
                // Waiting is in minutes and moves the clock in one jump without a frame; "wait
                // 1440" is a day.
                Clock.Advance(Number() * 60);
                break;
            default:
                // This frame takes up a jump left by an earlier "wait" before the game is entered
                // and the seconds of "play" or "idle" are counted. "idle" passes time without
                // entering a game.
                run.NextFrame();
                if (deed[0] == "play") EventQueue.SendEvent(new GameEnteredEvent(topic, GameType.EasyGame));
                run.Pass(Number());
                break;
        }

        // The first game whose name begins with the word is taken, so a longer word such as
        // "RecallVideo" is needed for a variant.
        GameType Game() => Enum.GetValues<GameType>().First(game => game.ToString().StartsWith(deed[1], StringComparison.Ordinal));

        // The number is the last word of a deed, whether a score, minutes or seconds.
        float Number() => float.Parse(deed[^1], CultureInfo.InvariantCulture);
    }

    private void Finish(GameType game, bool completed, float score)
    {
        // The order matters to the expected results: achievements are checked before the score is
        // written. "end Recall 1" alone gives 101, and 107 joins it when another Recall ends.
        var finished = new GameFinishedEvent(topic, game, completed, ScoreSheet.GetSheet(score));
        Manager.SyncAchievements(finished);
        UserScoresManager.WriteUserScores(finished);
    }
}
