/*
 * Follows a learner's statistics and achievements through sign-in, play, synchronisation and the
 * merging of a guest's record. Answer scripts the reply for a path, Play sends the events of a
 * game and starts a synchronisation, and Uploads and Written read from the recorded calls what was
 * sent. Replies arrive as the run's frames pass, so a test has to call Pass or Await before it
 * looks at results. The manager is reached through a static instance, and the local files show
 * what was stored for whom.
 */
using System.Text.Json.Nodes;
using Norvi.app.achievements;
using Norvi.app.activities.game;
using Norvi.app.events.game;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.json;
using static Norvi.app.achievements.AchievementStatType;
using static Norvi.Tests.Progress.LearnerFiles;

namespace Norvi.Tests.Progress;

/// <summary>Statistics and achievements on their way between the device and a service that a script plays.</summary>
[Collection(ApplicationTests.Name)]
public sealed class AchievementSyncTests : IDisposable
{
    /// <summary>
    /// This name hides System.IO.File inside the class, so the file class has to be written with
    /// its namespace.
    /// </summary>
    private const string File = AchievementManager.ACHIEVEMENTS_FILE;
    private const string ReadAll = "userAchievements/read_user_achievement_stats_all";
    private const string ReadChanged = "userAchievements/read_user_achievement_stats_timestamp";
    private const string SaveStats = "userAchievements/save_user_achievement_stats_multiple";
    private const string Write = "userAchievements/write_user_achievements";
    private const string Earlier = "2026-01-01T00:00:00Z";
    private const string Later = "2026-01-02T00:00:00Z";

    private readonly ServiceRun run = new();

    public AchievementSyncTests()
    {
        run.Answers["topic/get_core_data_and_topics"] = ScriptedService.ShippedCatalogue;
        _ = Manager;
    }

    private static AchievementManager Manager => AchievementManager.Instance;

    public void Dispose() => run.Dispose();

    /// <summary>Heard the other way round, a sign-in would ask with the session of whoever was there before.</summary>
    [Fact]
    public void A_sign_in_opens_the_session_before_the_statistics_are_asked_for()
    {
        AnswerReads("[]");
        // The second learner is the telling one: a request sent too early would carry Anna's token
        // in place of Ben's.
        foreach (var learner in new[] { Anna, Ben })
        {
            SignIn(learner);
            run.Pass(1);
        }
        Assert.Equal(
            [TokenOf(Anna), TokenOf(Ben)],
            run.Calls.Where(call => call.Address.AbsolutePath == "/" + ReadAll).Select(call => (Guid)JsonNode.Parse(call.Text)!["Token"]!));
    }

    /// <summary>This device has 12 right answers in French.</summary>
    [Theory]
    [InlineData(null, Later, 15, 0, 15, 15, true)]
    [InlineData(Earlier, Later, 15, 0, 15, 15, true)]
    [InlineData(Earlier, Later, 9, 0, 12, 12, true)]
    [InlineData(Later, Earlier, 15, 0, 15, null, true)]
    [InlineData(Later, Earlier, 9, 0, 12, 12, true)]
    [InlineData("2030-01-01T00:00:00Z", Earlier, 9, 0, 12, 12, true)]
    [InlineData(Earlier, Later, 15, 1, 12, 12, true)]
    [InlineData(Earlier, Later, 15, 4, 12, null, false)]
    public void The_larger_value_holds_and_what_changed_goes_up(
        string? lastSync, string changed, int atService, int errorCode, int merged, int? uploaded, bool isSynchronised)
    {
        // Language 3 has 12 under statistic 1, and the null for language 4 must not disturb the
        // reading. Without an earlier synchronisation the time is the smallest date.
        LearnerFiles.Write(File, $$$"""
            {"LanguageStatsData":{"3":{"StatsData":{"1":12},"LastUpdated":"{{{changed}}}"},"4":null},"LastStatsSyncTime":"{{{lastSync ?? "0001-01-01T00:00:00"}}}"}
            """, Anna);
        // The text for language 6 is not JSON and must not keep the record for language 3 from
        // being used. With an error code the value of 15 is not taken over, and 12 stays.
        AnswerReads($"[{Record(6, "no record")},{Record(3, $$$"""{"StatsData":{"1":{{{atService}}}}}""", errorCode)}]", afterSeconds: 2);
        Answer(SaveStats, """{"ErrorCode":1}""");
        // The reply takes two seconds, but the time stored is that of asking. Changes made
        // elsewhere in between are thus not missed by the next request.
        var asked = Clock.UtcNow;
        SignIn(Anna);
        Manager.SetLanguage(Language.French);
        run.Pass(4);

        Assert.Equal(merged, Value(Answers_Correct_Total));
        // SingleOrDefault gives null when nothing was uploaded and throws if there was more than
        // one upload. Nothing goes up when the service has 15 and the last change here is older
        // than the last synchronisation.
        Assert.Equal(uploaded, Uploads.Select(sent => (int?)sent["StatsData"]!["1"]).SingleOrDefault());
        Assert.Equal(isSynchronised, JsonNode.Parse(Read(File, Anna))!["LastStatsSyncTime"]!.GetValue<DateTime>() == asked);
    }

    [Fact]
    public void One_synchronisation_runs_at_a_time_and_a_failed_upload_is_made_again()
    {
        AnswerReads("[]", afterSeconds: 2);
        SignIn(Anna);
        run.Pass(3);
        for (var game = 0; game < 3; game++) Play("+");
        // The first game starts a reading that takes two seconds, so the other two end while it is
        // still under way.
        run.Pass(1);
        Assert.Single(run.Paths, ReadChanged);
        run.Pass(10);
        // Both later games share one further synchronisation; three readings would mean one for
        // each game.
        Assert.Equal(2, run.Paths.Count(path => path == ReadChanged));

        run.Calls.Clear();
        // Until now no reply was scripted for uploads, so they failed. No new game is played, so
        // the three right answers can come just from what was still owed.
        Answer(SaveStats, """{"ErrorCode":0}""");
        Manager.SyncStats();
        run.Pass(3);
        Assert.Equal(3, (int)Assert.Single(Uploads)["StatsData"]!["1"]!);
    }

    [Fact]
    public void A_broken_streak_does_not_come_back_from_the_service()
    {
        AnswerReads("[]");
        Answer(SaveStats, """{"ErrorCode":0}""");
        SignIn(Anna);
        run.Pass(1);
        Play("++++++++++");
        run.Pass(1);
        // The service now returns exactly what it was sent, with a streak of 10. By the rule of
        // the larger value that would beat the new streak.
        AnswerReads($"[{Record(3, Uploads.Single().ToJsonString())}]");
        // The wrong answer ends the streak and the right one begins it again at 1, while the total
        // rises from 10 to 11.
        Play("-+");
        run.Pass(1);
        Assert.Equal((11, 1), (Value(Answers_Correct_Total), Value(Answers_Correct_Streak)));
    }

    [Fact]
    public void Achievements_wait_for_the_service_and_those_of_another_device_are_taken_over()
    {
        SignIn(Anna);
        // No reply is scripted for achievements yet, so nothing is reported as earned although the
        // game completes 1 and 101.
        Assert.Empty(run.Await(Play("+", score: 1)));

        Answer("userAchievements/read_user_achievements", """[{"AchievementEnumCode":8,"Redeemed":true},{"AchievementEnumCode":1}]""");
        // Both are sent, but 1 comes back with an error code and is left out of the result, which
        // holds 101 with its 10 points.
        Answer(Write, """[{"AchievementEnumCode":1,"ErrorCode":1},{"AchievementEnumCode":101,"PointsAwarded":10}]""");
        var earned = Assert.Single(run.Await(Play("+")));
        Assert.Equal((101, 10), (earned.ID, earned.PointsAwarded));
        Assert.Equal(["3:1", "3:101"], Written);
        // Achievement 8 was not earned here; it comes from the service's list and is stored with
        // the others.
        Assert.Contains("\"8\":true", Read(File, Anna));
    }

    [Fact]
    public void A_guest_s_record_is_folded_into_the_account_before_the_service_is_heard()
    {
        Play("+++", language: Language.Italian);
        Play("++", score: 1);
        SignIn(Anna);
        Play("+----");
        Answer(
            "userAchievements/read_all_user_achievements",
            """[{"AchievementEnumCode":1,"LanguageEnumCode":3,"Redeemed":true},{"AchievementEnumCode":101,"LanguageEnumCode":3}]""");
        Answer(Write, """[{"AchievementEnumCode":101,"ErrorCode":1},{"AchievementEnumCode":1,"PointsAwarded":10}]""");

        // Not awaited yet: the next three checks show that the local part is done before the call
        // returns, without a frame or a reply.
        var merge = Manager.MergeAchievementsAndStats(TestContext.Current.CancellationToken);
        Assert.False(LocalDataHelper.HasLocalData(File));
        // The larger value is kept, not the sum: the guest had 2 right answers in French and Anna
        // 1, which gives 2. The histories are joined, so both French games are there.
        Assert.Equal((2, 4), (Value(Answers_Correct_Total), Value(Answers_Incorrect_Total)));
        Assert.Equal(2, JsonNode.Parse(Read(File, Anna))!["LanguageStatsData"]!["3"]!["GameHistory"]!.AsArray().Count);
        run.Await(merge);
        // 3:1 is missing because the service already has it as redeemed. 3:101 is known there but
        // not redeemed, and 6:1 is new from the guest.
        Assert.Equal(["3:101", "6:1"], Written);
        // The points were for the Italian one.
        Assert.Equal(0, Manager.GetAchievement(1)!.PointsAwarded);
    }

    [Fact]
    public void A_guest_s_record_that_the_account_can_not_store_stays_with_the_guest()
    {
        Play("+++");
        SignIn(Anna);
        Play("+----");
        var file = LocalDataHelper.GetLocalPath(File, Anna);
        // With a folder in place of Anna's file the merged record can not be stored. Her values
        // must then stay as they were, and the guest's file must not be deleted.
        System.IO.File.Delete(file);
        // Nothing can take the place of a folder.
        Directory.CreateDirectory(file);

        run.Await(Manager.MergeAchievementsAndStats(TestContext.Current.CancellationToken));
        Assert.Equal((1, 4), (Value(Answers_Correct_Total), Value(Answers_Incorrect_Total)));
        Assert.True(LocalDataHelper.HasLocalData(File));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Statistics_that_come_late_reach_only_the_learner_who_asked(bool nextSignsIn)
    {
        AnswerReads($"[{Record(3, """{"StatsData":{"1":500}}""")}]", afterSeconds: 5);
        SignIn(Anna);
        Play("+");
        run.Pass(1);
        // Anna's request is already on its way and keeps its reply. Without this, Ben's sign-in
        // would receive the same statistics.
        run.Answers.Remove(ReadAll);
        UserDataManager.ClearLastLoggedIn(storeEmail: true);
        Assert.Equal(Language.Unknown, Manager.CurrentLanguage);
        if (nextSignsIn) SignIn(Ben);
        Play("++");
        run.Pass(10);

        // The two right answers belong to Ben or to a guest. Neither the 500 nor the time of
        // Anna's synchronisation may reach them, while her own file does receive the 500.
        Assert.Equal((2, null), (Value(Answers_Correct_Total), Manager.LastStatsSyncTime));
        Assert.Empty(Uploads);
        Assert.Contains("\"1\":500", Read(File, Anna));
    }

    [Fact]
    public void A_damaged_file_is_kept_and_the_learner_begins_anew()
    {
        LearnerFiles.Write(File, """{"LanguageStatsData":{"French":""", Anna);
        SignIn(Anna);
        Play("+");
        // The unreadable text is kept beside the file under an added ending, and a fresh record
        // takes the old name.
        Assert.EndsWith("\"French\":", Read(File + ".damaged", Anna));
        Assert.Contains("\"LanguageAchievementData\":{\"3\":{\"AchievementData\":{\"1\":true,", Read(File, Anna));
    }

    /// <summary>
    /// The statistics travel as JSON text inside a JSON item, so they are parsed a second time.
    /// </summary>
    private IEnumerable<JsonNode> Uploads => Items(SaveStats).Select(item => JsonNode.Parse((string)item["SerializedJSON"]!)!);

    /// <summary>
    /// Language and achievement numbers in the order sent, such as "3:101" for French.
    /// </summary>
    private IEnumerable<string> Written => Items(Write).Select(item => $"{item["LanguageEnumCode"]}:{item["AchievementEnumCode"]}");

    private static int Value(AchievementStatType type) => Manager.GetAchievementStat(type)!.Value;

    /// <summary>
    /// The text is put in as it stands, so a test can also pass something that is not JSON.
    /// </summary>
    private static string Record(int language, string text, int errorCode = 0) =>
        new JsonObject { ["LanguageEnumCode"] = language, ["SerializedJSON"] = text, ["ErrorCode"] = errorCode }.ToJsonString();

    private IEnumerable<JsonNode> Items(string path) =>
        run.Calls.Where(call => call.Address.AbsolutePath == "/" + path).SelectMany(call => JsonNode.Parse(call.Text)!.AsArray())!;

    private void Answer(string path, string reply, double afterSeconds = 0) =>
        run.Answers[path] = () => WebAnswer.Json(reply) with { AfterSeconds = afterSeconds };

    /// <summary>
    /// A sign-in and a later synchronisation read from different paths; both get the same reply, so
    /// a test need not know which is used.
    /// </summary>
    private void AnswerReads(string reply, double afterSeconds = 0)
    {
        Answer(ReadAll, reply, afterSeconds);
        Answer(ReadChanged, reply, afterSeconds);
    }

    /// <summary>A game with a plus for each right answer and a minus for each wrong one.</summary>
    private Task<List<Achievement>> Play(string answers, float score = 0.6f, Language language = Language.French)
    {
        // Time passes before the game, so games played in a row do not share one moment, and
        // replies that are due can arrive.
        run.Pass(0.1);
        var topic = new ActivityKey(language, eActivityType.va, "greetings");
        EventQueue.SendEvent(new GameEnteredEvent(topic, GameType.EasyGame));
        foreach (var answer in answers)
            EventQueue.SendEvent(new AnswerGivenEvent(language, topic.ActivityType, topic.TopicLongCode, GameType.EasyGame, "cat", answer == '+', false));
        // The task is returned unfinished; callers that ignore it rely on later frames to carry it
        // on.
        return Manager.SyncAchievements(new GameFinishedEvent(topic, GameType.EasyGame, true, ScoreSheet.GetSheet(score)));
    }
}
