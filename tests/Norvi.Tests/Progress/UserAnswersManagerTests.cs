/*
 * Drives the static UserAnswersManager through events and direct calls and checks its counts, its
 * files and its uploads. ServiceRun supplies the clock, the scripted replies and the list of calls
 * made. A test usually writes a file with Store or gives an answer with Answer, signs in, and then
 * awaits a synchronisation or a merge. The order matters: a stored file has to be there before the
 * sign-in that reads it, and a reply has to be set before the call that needs it.
 */
using System.Text.Json.Nodes;
using Norvi.app.events.game;
using Norvi.app.events.login;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.json;
using static Norvi.Tests.Progress.LearnerFiles;

namespace Norvi.Tests.Progress;

/// <summary>
/// The manager and the clock are static, so these tests share a collection with the others that use
/// them; xUnit doesn't run tests of one collection in parallel.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class UserAnswersManagerTests : IDisposable
{
    private const string ReadAllPath = "userAnswers/read_user_answers_all";
    private const string ReadNewPath = "userAnswers/read_user_answers_timestamp";
    private const string SavePath = "userAnswers/save_user_answers_multiple";
    private const string Topic = "greetings";

    private readonly ServiceRun run = new();

    public UserAnswersManagerTests()
    {
        // By default the service knows no answers and accepts each upload; tests replace single
        // replies.
        run.Answers[ReadAllPath] = run.Answers[ReadNewPath] = () => WebAnswer.Json("[]");
        run.Answers[SavePath] = () => Saved(0);
    }

    /// <summary>
    /// Evaluated afresh at each use, so it shows the uploads made up to that moment.
    /// </summary>
    private IEnumerable<WebCall> Uploads => run.Calls.Where(call => call.Address.AbsolutePath == '/' + SavePath);

    public void Dispose() => run.Dispose();

    /// <summary>What a wrong answer and then a right one leave behind: right, wrong, practised, recalled.</summary>
    [Theory]
    [InlineData(GameType.EasyGame, false, "1 1 False False")]
    [InlineData(GameType.SpeakingGame, true, "0 0 False False")]
    [InlineData(GameType.PhrasePracticeVideo, true, "0 0 True False")]
    [InlineData(GameType.RecallGame, true, "1 1 False True")]
    [InlineData((GameType)99, false, "1 1 False False")]
    public void An_answer_counts_as_its_game_wants(GameType game, bool recording, string expected)
    {
        // Both answers go to the same phrase, so "1 1" means that the game counts. Recall counts
        // and also sets its mark, practice sets its mark alone, and a recorded speaking answer
        // leaves nothing. The value 99 is no member of the enum and counts like an ordinary game.
        Answer("pk_hello", false, game, recording);
        Answer("pk_hello", true, game, recording);
        Assert.Equal(expected, Describe("pk_hello"));
    }

    /// <summary>
    /// AllPhrasesRecalled is false for a topic without data, and otherwise looks at the phrases
    /// that have an entry. pk_gone, answered wrongly, would keep it false until the cleaning
    /// removes it.
    /// </summary>
    [Fact]
    public void Phrases_that_the_topic_no_longer_has_are_forgotten()
    {
        Assert.False(UserAnswersManager.AllPhrasesRecalled(Language.French, eActivityType.va, Topic));
        Answer("pk_hello", true, GameType.RecallGame);
        Answer("pk_gone", false, GameType.RecallGame);
        // pk_new is in the topic but was never answered. Cleaning creates no entry for it, so it
        // doesn't stand in the way of AllPhrasesRecalled below.
        UserAnswersManager.CleanUserAnswerData(Language.French, eActivityType.va, Topic, ["pk_hello", "pk_new"]);
        Assert.Equal(["pk_hello"], UserAnswersManager.GetRightAnswerPhraseCounts(Language.French, eActivityType.va, Topic).Keys);
        Assert.True(UserAnswersManager.AllPhrasesRecalled(Language.French, eActivityType.va, Topic));

        UserAnswersManager.ClearRecalledPhrases(Language.French, eActivityType.va, Topic);
        Assert.Empty(UserAnswersManager.GetRecalledPhrases(Language.French, eActivityType.va, Topic));
    }

    /// <summary>
    /// A file of an earlier version: 2 right, 5 wrong, practised, an hour ago. The service: 4 right, 1 wrong, recalled, which arrived
    /// there so many hours before now.
    /// </summary>
    [Theory]
    [InlineData(2, 0.5, "4 5 True True")]
    [InlineData(0, 0.5, "4 5 False True")]
    [InlineData(2, 1.5, "4 5 True False")]
    [InlineData(0, 1.5, "4 5 True True")]
    public void Larger_counts_and_later_marks_win_unless_both_sides_have_changed(int arrived, double synchronised, string expected)
    {
        // Counts take the larger value of each side: 4 of 2 and 4, 5 of 5 and 1. Marks depend on
        // who has changed since the last synchronisation. The device changed an hour ago, so with
        // 0.5 it hasn't changed since, with 1.5 it has. The service's 0 is after either time, its
        // 2 before. If one side alone has changed, its marks replace the other's: 0 with 0.5 gives
        // False True, 2 with 1.5 gives True False. If both or neither have, the marks of both are
        // kept.
        var known = new UserPhraseAnswerData { NumTimesRight = 2, NumTimesWrong = 5, Practiced = true };
        Store(known, Clock.UtcNow.AddHours(-1), Anna, Clock.UtcNow.AddHours(-synchronised));
        SignIn(Anna);
        var sent = new UserTopicAnswerData([new("pk_hello", new() { NumTimesRight = 4, NumTimesWrong = 1, Recalled = true })]);
        var response = Response(Convert.ToBase64String(sent.ToBinary()));
        // The time of arrival at the service is what gets compared, not the time inside the
        // buffer.
        response.UpdateTime = Clock.UtcNow.AddHours(-arrived);
        run.Await(UserAnswersManager.PopulateServerAnswers([response]));
        Assert.Equal(expected, Describe("pk_hello"));
    }

    /// <summary>The same, but the other side is what a guest has answered on this device.</summary>
    [Theory]
    [InlineData(-2)]
    [InlineData(0)]
    public void A_guests_answers_join_the_account_and_go_up(int hours)
    {
        const string expected = "4 5 True True";
        var known = new UserPhraseAnswerData { NumTimesRight = 2, NumTimesWrong = 5, Practiced = true };
        // The account was synchronised just now, after its own change. The guest's answers are
        // older than the account's in one case and newer in the other, and in both the marks of
        // the two sides are joined.
        Store(known, Clock.UtcNow.AddHours(-1), Anna, synchronised: Clock.UtcNow);
        Store(new UserPhraseAnswerData { NumTimesRight = 4, NumTimesWrong = 1, Recalled = true }, Clock.UtcNow.AddHours(hours));
        SignIn(Anna);
        run.Pass(1);
        run.Await(UserAnswersManager.TryMergeFreePlayAnswers());
        Assert.Equal(expected, Describe("pk_hello"));
        Assert.False(UserAnswersManager.HasFreePlayAnswers());
        // The upload has to hold the merged values, not just the guest's part.
        Assert.Equal(expected, Describe(Uploaded(Uploads.Single()).Phrases["pk_hello"]));
    }

    /// <summary>
    /// A merge without a signed-in learner is reported as a fault and leaves the guest's answers
    /// where they are, so that a later sign-in can still take them over.
    /// </summary>
    [Fact]
    public void A_guests_answers_belong_to_the_account_that_has_stored_them()
    {
        Answer("pk_hello", true);
        run.Await(UserAnswersManager.SyncUserAnswers());
        run.Await(UserAnswersManager.TryMergeFreePlayAnswers());
        Assert.Contains("MergeFreePlayAnswers threw expected to have a user profile when merging free play answers", run.Faults);

        SignIn(Anna);
        // The read gets no prepared reply now. The merge must still store the answers with the
        // account before it gives up the guest's copy.
        run.Answers.Remove(ReadNewPath);
        run.Await(UserAnswersManager.TryMergeFreePlayAnswers());
        Assert.Contains("pk_hello", Read("answers.txt", Anna));
        Assert.False(UserAnswersManager.HasFreePlayAnswers());
    }

    /// <summary>The second topic of a reply counts, whatever the first one is.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("no Base64!")]
    [InlineData("AAAA")]
    [InlineData("{\"phrases\":")]
    [InlineData("{\"phrases\":{\"pk_hello\":null}}")]
    [InlineData("EAAAAEFOU1cAAAAAAAAGAAgABAAGAAAA////fw==")]
    [InlineData("time beyond all calendars")]
    [InlineData("a phrase twice")]
    public void A_topic_that_can_not_be_read_is_skipped(string? text)
    {
        SignIn(Anna);
        var whole = new UserTopicAnswerData([new("pk_hello", new() { NumTimesRight = 4 }), new("pk_jello", new())]).ToBinary();
        // These two cases are names, not data: the buffer they damage is built at run time. The
        // search finds the time because the virtual clock hasn't moved since whole was made. Eight
        // bytes replace eight, so the rest of the buffer keeps its place.
        if (text == "time beyond all calendars") text = Damage(BitConverter.GetBytes(Clock.UtcNow.Ticks), BitConverter.GetBytes(-1L));
        // Both phrases have eight letters, so the buffer stays well formed and differs only in
        // that pk_hello occurs twice.
        if (text == "a phrase twice") text = Damage("pk_jello"u8, "pk_hello"u8);
        var good = Response(Convert.ToBase64String(whole));
        good.TopicCode = "good";

        // The unreadable topic comes first, so a failure that ended the loop would lose the good
        // one.
        run.Await(UserAnswersManager.PopulateServerAnswers([Response(text), good]));

        Assert.Equal(["good"], TopicsUploaded(Uploads.Single()));
        const string warning = "UserAnswersManager: Skipping answer data from server for language French, topic code 'va-greetings'";
        Assert.Contains(run.Entries, entry => entry.Message.StartsWith(warning));

        string Damage(ReadOnlySpan<byte> old, ReadOnlySpan<byte> put)
        {
            // Works on a copy, since good is made from whole afterwards and has to stay readable.
            var bytes = whole.ToArray();
            var place = bytes.AsSpan().IndexOf(old);
            // IndexOf gives -1 if the bytes aren't there; the test must not go on with an
            // undamaged buffer.
            Assert.True(place > 0);
            put.CopyTo(bytes.AsSpan(place));
            return Convert.ToBase64String(bytes);
        }
    }

    /// <summary>
    /// Wherever the merge is interrupted, the answers have to be in one of the two files: the
    /// account's if they have changed hands, otherwise the guest's.
    /// </summary>
    [Theory]
    [InlineData("a sign-out", true)]
    [InlineData("no room for the account's file", false)]
    public void A_guests_answers_outlast_a_merge_that_is_disturbed(string obstacle, bool hasChangedHands)
    {
        Store(new UserPhraseAnswerData { NumTimesRight = 3 }, Clock.UtcNow);
        run.Answers[ReadNewPath] = () => WebAnswer.Json("[]") with { AfterSeconds = 2 };
        SignIn(Anna);
        // A directory with the name of the file makes writing fail. It is created after the
        // sign-in, which therefore still finds no such obstacle.
        if (obstacle != "a sign-out") Directory.CreateDirectory(LocalDataHelper.GetLocalPath("answers.txt", Anna));
        var merge = UserAnswersManager.TryMergeFreePlayAnswers();
        // The reply takes two seconds, so the sign-out after one second falls into the waiting
        // merge.
        run.Pass(1);
        if (obstacle == "a sign-out") EventQueue.SendEvent(new LogoutErrorEvent());
        run.Await(merge);
        Assert.Equal(!hasChangedHands, UserAnswersManager.HasFreePlayAnswers());
        Assert.Contains("pk_hello", Read("answers.txt", hasChangedHands ? Anna : Guid.Empty));
    }

    /// <summary>What the service answers to an upload, and whether the topic goes up again.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    [InlineData(5, 2)]
    [InlineData(-1, 2)]
    public void Only_what_the_service_has_taken_is_done(int code, int uploads)
    {
        // A negative code stands for no reply at all. The call is still listed, so a failed
        // attempt counts as an upload.
        run.Answers[SavePath] = () => code < 0 ? WebAnswer.NoConnection : Saved(code);
        SignIn(Anna);
        Answer("pk_hello", true);
        run.Pass(1);
        // Nothing new is answered between the two synchronisations. A second upload therefore
        // means that the first one wasn't taken as done, which is so for 2, 5 and a lost
        // connection.
        run.Await(UserAnswersManager.SyncUserAnswers());
        run.Pass(1);
        run.Await(UserAnswersManager.SyncUserAnswers());
        Assert.Equal(uploads, Uploads.Count());
        // The time of synchronisation is set only when the service has taken the answers, while
        // the local file holds them in each case.
        Assert.Equal(uploads == 1, UserAnswersManager.LastSyncTime is not null);
        Assert.Contains("pk_hello", Read("answers.txt", Anna));
    }

    /// <summary>
    /// A synchronisation that is asked for while one is running waits for it, and further requests
    /// join the waiting one. Without that, three games would make three uploads.
    /// </summary>
    [Fact]
    public void Games_that_end_during_a_synchronisation_share_the_next_one()
    {
        run.Answers[SavePath] = () => Saved(0) with { AfterSeconds = 2 };
        SignIn(Anna);
        Answer("pk_1", true);
        var first = UserAnswersManager.SyncUserAnswers();
        // The first upload is under way by now and holds pk_1 alone.
        run.Pass(1);
        Answer("pk_2", true);
        var second = UserAnswersManager.SyncUserAnswers();
        Answer("pk_3", true);
        var third = UserAnswersManager.SyncUserAnswers();
        run.Await(Task.WhenAll(first, second, third));

        // An upload contains the whole topic, so the second has three phrases and not just the two
        // new ones.
        Assert.Equal([1, 3], Uploads.Select(call => Uploaded(call).Phrases.Count));
        run.Pass(1);
        // Shows that nothing is left over: another synchronisation sends no third upload.
        run.Await(UserAnswersManager.SyncUserAnswers());
        Assert.Equal(2, Uploads.Count());
    }

    /// <summary>
    /// An empty list and an entry that carries just an error code both leave the device's answers
    /// to go up.
    /// </summary>
    [Theory]
    [InlineData("[]")]
    [InlineData("""[{"ErrorCode":2}]""")]
    public void A_service_without_answers_gets_these(string reply)
    {
        run.Answers[ReadNewPath] = () => WebAnswer.Json(reply);
        SignIn(Anna);
        Answer("pk_hello", true);
        run.Await(UserAnswersManager.SyncUserAnswers());
        Assert.Equal([Topic], TopicsUploaded(Uploads.Single()));
    }

    /// <summary>
    /// No synchronisation is asked for, so the answer exists in memory alone when the learner
    /// changes. It has to be written for the one who is leaving, not for the one who comes.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Answers_that_were_never_saved_outlast_a_change_of_learner(bool isGuest)
    {
        if (!isGuest) SignIn(Anna);
        Answer("pk_hello", true);
        if (isGuest) SignIn(Anna);
        else EventQueue.SendEvent(new LogoutErrorEvent());
        Assert.Contains("pk_hello", Read("answers.txt", isGuest ? Guid.Empty : Anna));
    }

    /// <summary>
    /// The change of learner writes unsaved answers to a file, as the test above requires. After a
    /// deletion that must not happen, or the deleted data would be back at the next sign-in.
    /// </summary>
    [Fact]
    public void Unsaved_answers_do_not_bring_back_data_that_the_learner_has_deleted()
    {
        Store(new UserPhraseAnswerData { NumTimesRight = 2 }, Clock.UtcNow, Anna);
        SignIn(Anna);
        Answer("pk_hello", true);
        // Called while Anna is signed in and has an unsaved answer; her file has to be gone
        // afterwards, and so has the answer in memory.
        run.Await(LocalDataHelper.ClearUserData(Guid.Empty));
        UserDataManager.ClearLastLoggedIn(storeEmail: false);
        SignIn(Anna);
        Assert.False(LocalDataHelper.HasLocalData("answers.txt", Anna));
        Assert.Empty(UserAnswersManager.GetAllTopicAnwerData(Language.French, eActivityType.va));
    }

    [Fact]
    public void Empty_entries_of_the_file_are_dropped_and_the_rest_counts()
    {
        // There is a null on each level: language, activity, topic and phrase. The answer to
        // pk_bye then hits a phrase whose stored entry was null and needs a new one.
        Write("answers.txt", """
            {"LanguageAnswerData":{"4":null,"3":{"ActivityAnswerData":{"vpa":null,"va":{"TopicAnswerData":{
                "food":null,"greetings":{"phrases":{"pk_bye":null,"pk_hello":{"ri":2}}}}}}}}}
            """, Anna);
        SignIn(Anna);
        Answer("pk_bye", true);
        run.Await(UserAnswersManager.SyncUserAnswers());
        Assert.Equal(["pk_bye", "pk_hello"], Uploaded(Uploads.Single()).Phrases.Keys.Order());
    }

    private static void Answer(string phrase, bool correct, GameType game = GameType.EasyGame, bool recording = false)
    {
        // Reading the property initialises the manager, so that it is listening when the event is
        // sent.
        _ = UserAnswersManager.LastSyncTime;
        EventQueue.SendEvent(new AnswerGivenEvent(Language.French, eActivityType.va, Topic, game, phrase, correct, recording));
    }

    /// <summary>
    /// Writes the file directly, past the manager. Without a learner it is the guest's file, and
    /// without a time of synchronisation LastSyncTime is DateTime.MinValue, earlier than any
    /// change.
    /// </summary>
    private static void Store(UserPhraseAnswerData phrase, DateTime time, Guid learner = default, DateTime synchronised = default)
    {
        var answers = new UserAnswerData { LastSyncTime = synchronised };
        // The indexers have to yield an entry for a language and an activity that the new object
        // doesn't have yet.
        answers[Language.French][eActivityType.va][Topic] = new UserTopicAnswerData([new("pk_hello", phrase)]) { UpdateTime = time };
        Write("answers.txt", new util.webapi.platform.JsonSerializer().Serialize(answers)!, learner);
    }

    /// <summary>
    /// Single also checks that there is exactly one topic with data.
    /// </summary>
    private static string Describe(string phrase) =>
        Describe(UserAnswersManager.GetAllTopicAnwerData(Language.French, eActivityType.va).Single()[phrase]);

    private static string Describe(UserPhraseAnswerData phrase) =>
        $"{phrase.NumTimesRight} {phrase.NumTimesWrong} {phrase.Practiced} {phrase.Recalled}";

    private static ReadUserAnswersResponse Response(string? text) =>
        new() { LanguageEnumCode = (long)Language.French, ActivityType = "va", TopicCode = Topic, SerializedJSON = text };

    /// <summary>
    /// The time is fixed and the same for each upload, whatever the virtual clock shows.
    /// </summary>
    private static WebAnswer Saved(int code) => WebAnswer.Json($$"""{"ErrorCode":{{code}},"UpdateTime":"2026-01-01T00:00:00.0000000Z"}""");

    private static IEnumerable<string> TopicsUploaded(WebCall call) =>
        JsonNode.Parse(call.Text)!.AsArray().Select(topic => topic!["TopicCode"]!.GetValue<string>());

    /// <summary>
    /// Reads the first topic of the call and ignores others; TopicsUploaded lists them all.
    /// </summary>
    private static UserTopicAnswerData Uploaded(WebCall call) =>
        UserTopicAnswerData.FromBuffer(Convert.FromBase64String(JsonNode.Parse(call.Text)![0]!["SerializedJSON"]!.GetValue<string>()));
}
