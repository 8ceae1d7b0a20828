/*
 * Sends scores, achievements, lesson commands and answers to a running service, then checks both
 * the replies and what later reads return. Each test has its own service, so balances and tables
 * start out empty. Scores and achievements get one reply per item, in the order sent, while a
 * batch of answers shares a single reply. The local functions at the end of a test build its
 * requests, so that its steps show only what differs.
 */
using Norvi.shared.models;
using static Norvi.shared.models.SaveUserAnswersResponse;
using static Norvi.shared.models.WriteUserAchievementResponse;
using static Norvi.shared.models.WriteUserScoreResponse;

namespace Norvi.Tests.Service;

/// <summary>What the service keeps of a learner's progress, and what it awards for it.</summary>
public sealed class ProgressTests
{
    [Fact]
    public async Task Scores_are_judged_one_by_one_and_only_a_gain_is_awarded()
    {
        await using var service = await RunningService.Start();
        var token = (await service.SignUp()).Token;
        // Items build on those before them. The first earns 15, 12 points bring nothing, and 24
        // earn only the gain of 24 - 15 = 9. The last is a first result in language 4 and earns
        // its full 30, yet its previous balance is 24, so the balance runs across languages.
        // Refused items report 0 and change nothing.
        Assert.Equal(
            [
                (WriteUserScoreResponseErrorCode.SuccessAdded, 0, 15),
                (WriteUserScoreResponseErrorCode.AlreadyAddedPointsNotGreater, 15, 0),
                (WriteUserScoreResponseErrorCode.AlreadyAddedPointsGreater, 15, 9),
                (WriteUserScoreResponseErrorCode.BadRequest, 0, 0),
                (WriteUserScoreResponseErrorCode.BadRequest, 0, 0),
                (WriteUserScoreResponseErrorCode.InvalidLanguageID, 0, 0),
                (WriteUserScoreResponseErrorCode.UnrecognisedToken, 0, 0),
                (WriteUserScoreResponseErrorCode.SuccessAdded, 24, 30),
            ],
            (await Write(
                Result(0.5f, 15), Result(0.4f, 12), Result(0.8f, 24), Result(float.NaN, 1), Result(0.5f, 101),
                Result(0.5f, 15, language: 4711), Result(0.5f, 15, by: Guid.NewGuid()), Result(1, 30, language: 4)))
                .Select(reply => (reply.ErrorCode, reply.PreviousUnRedeemedPoints, reply.PointsAwarded)));

        // The default date lies before any change, so this reads everything stored.
        var stored = await Read(default);
        // One record is left per language, with the best result, and none for the refused items.
        Assert.Equal([(3, 0.8f, 24), (4, 1f, 30)], stored.Select(score => (score.LanguageEnumCode, score.BestScore, score.BestPoints)));
        // Repeated uploads, and reads up to the last change, bring no other device anything new.
        await Write(Result(0.8f, 24));
        // The read leaves out records changed at exactly the given moment. Had the repeated 24
        // points renewed LastUpdated, the record would turn up here.
        Assert.Empty(await Read(stored.Max(score => score.LastUpdated)));

        // Activity, topic and game stay the same, so results in one language compete for one
        // record.
        WriteUserScoreRequest Result(float score, long points, long language = 3, Guid? by = null) => new()
        {
            Token = by ?? token,
            LanguageEnumCode = language,
            ActivityType = "va",
            TopicCode = "animals",
            GameEnumCode = 2,
            Score = score,
            Points = points,
        };

        Task<WriteUserScoreResponse[]> Write(params WriteUserScoreRequest[] results) => service.Call<WriteUserScoreResponse[]>("userScores/write_user_scores", results);

        async Task<DetailedScoreRecord[]> Read(DateTime since) => (await service.Call<ReadUserScoresResponse>(
            "userScores/read_user_scores", new ReadUserScoresRequest { Token = token, last_updated = since })).ScoreRecords;
    }

    [Fact]
    public async Task An_achievement_earns_its_points_once_in_a_language()
    {
        await using var service = await RunningService.Start();
        var token = (await service.SignUp()).Token;
        // Each pair is an achievement and a language. The second repeats the first, the third
        // reaches the same achievement in another language, and the last two have a bad
        // achievement and a bad language.
        var replies = await service.Call<WriteUserAchievementResponse[]>(
            "userAchievements/write_user_achievements",
            new[] { (101, 3), (101, 3), (101, 4), (15, 3), (101, 0) }.Select(reached =>
                new WriteUserAchievementRequest { Token = token, AchievementEnumCode = reached.Item1, LanguageEnumCode = reached.Item2 }).ToArray());
        Assert.Equal(
            [
                (WriteUserAchievementErrorCode.SuccessAdded, 10),
                (WriteUserAchievementErrorCode.AlreadyAdded, 0),
                (WriteUserAchievementErrorCode.SuccessAdded, 10),
                (WriteUserAchievementErrorCode.InvalidAchievementID, 0),
                (WriteUserAchievementErrorCode.InvalidLanguageID, 0),
            ],
            replies.Select(reply => (reply.ErrorCode, reply.PointsAwarded)));
        // Two awards of 10 make 20, so neither the repetition nor the refused items reached the
        // balance. The other balance is kept apart and stays at 0.
        var balance = await service.Call<ReadUserPointsStatusResponse>("userAchievements/read_user_points_status", new ReadUserPointsStatusRequest { Token = token });
        Assert.Equal((20, 0), (balance.UnRedeemedAchievementPoints, balance.UnRedeemedZIRBPoints));
    }

    [Fact]
    public async Task A_lesson_s_system_remembers_what_it_was_told_until_the_lesson_ends()
    {
        await using var service = await RunningService.Start();
        // Nobody signs up here: the session id alone identifies the lesson, and the first GetParam
        // for it opens the session.
        var begun = await Tell("GetParam");
        Assert.StartsWith("error=0\r\nerror_text=Successful\r\n", begun);
        Assert.Contains("[Core_Vendor]\r\ndest=starterwords|va|3|2\r\n", begun);
        // Sent with bare line feeds and lower-case headings, but expected back with CRLF and the
        // service's own spelling of the heading. The percent signs in the value must return
        // untouched, not decoded.
        await Tell("PutParam", "[core]\nlesson_status=incomplete\n[core_lesson]\ngame_status=%3f2%3d0.800000%26\n");
        Assert.Contains("[Core_Lesson]\r\ngame_status=%3f2%3d0.800000%26\r\n", await Tell("GetParam"));
        await Tell("ExitAU");
        // A finished session is refused, not opened anew as an unknown one is.
        Assert.Equal("error=1\r\nerror_text=Session was previously completed!\r\n", await Tell("GetParam"));

        // The session id is fixed, so all commands of the test speak to the same lesson.
        async Task<string> Tell(string command, string data = "") => await (await service.Post(
            "lms", ("command", command), ("session_id", "lesson 1"), ("version", "4.0"), ("aicc_data", data))).Content.ReadAsStringAsync();
    }

    [Fact]
    public async Task A_batch_of_answers_is_kept_whole_or_not_at_all_and_only_for_its_learner()
    {
        await using var service = await RunningService.Start();
        var (ada, bob) = ((await service.SignUp()).Token!.Value, (await service.SignUp()).Token!.Value);
        // The good topic comes first on purpose of the check: a service that stored items as it
        // went would have kept it before meeting the bad one. The empty read below rules that out
        // for both batches.
        Assert.Equal(SaveUserAnswersErrorCode.UnrecognisedToken, (await Save(Topic(ada, "animals"), Topic(Guid.NewGuid(), "home"))).ErrorCode);
        Assert.Equal(SaveUserAnswersErrorCode.BadRequest, (await Save(Topic(ada, "animals"), Topic(ada, ""))).ErrorCode);
        Assert.Empty(await ReadAll(ada));

        var saved = await Save(Topic(ada, "animals"), Topic(ada, "home"));
        Assert.Equal(SaveUserAnswersErrorCode.SuccessAdded, saved.ErrorCode);
        // Changes at exactly UpdateTime are left out, so a device can pass the time of its last
        // save and not get its own answers back.
        Assert.Empty(await ReadSince(saved.UpdateTime));
        Assert.Equal(SaveUserAnswersErrorCode.SuccessUpdated, (await Save(Topic(ada, "home", "NEW="))).ErrorCode);
        // Only home was saved again. The topic animals keeps its earlier time and stays out.
        Assert.Equal([("home", "NEW=")], (await ReadSince(saved.UpdateTime)).Select(topic => (topic.TopicCode, topic.SerializedJSON)));
        Assert.Empty(await ReadAll(bob));

        static SaveUserAnswersRequest Topic(Guid token, string topic, string data = "AAAA") =>
            new() { Token = token, TopicCode = topic, ActivityType = "va", LanguageEnumCode = 3, SerializedJSON = data };

        Task<SaveUserAnswersResponse> Save(params SaveUserAnswersRequest[] topics) =>
            service.Call<SaveUserAnswersResponse>("userAnswers/save_user_answers_multiple", topics);

        Task<ReadUserAnswersResponse[]> ReadAll(Guid token) =>
            service.Call<ReadUserAnswersResponse[]>("userAnswers/read_user_answers_all", new ReadUserAnswersRequest { Token = token });

        Task<ReadUserAnswersResponse[]> ReadSince(DateTime moment) => service.Call<ReadUserAnswersResponse[]>(
            "userAnswers/read_user_answers_timestamp", new ReadUserAnswersTimeStampRequest { Token = ada, UpdateTime = moment });
    }
}
