/*
 * Lists the calls for scores, answers, achievements and points as data for the tests of this
 * class. Reads that return a task are expected to end as "done" even when an item of the reply
 * holds an error code, since the caller gets to see it. Calls wrapped in Event are checked by the
 * response or error event that they raise. The bodies also pin down how times are written.
 */
using Norvi.api;
using Norvi.shared.models;

namespace Norvi.Tests.WebApi;

public sealed partial class EndpointTests
{
    /// <summary>
    /// Its kind is UTC, which makes the serialized text end in Z. With another kind the bodies that
    /// use it would no longer match.
    /// </summary>
    private static readonly DateTime Since = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Where a reply is a list, an entry has to replace both defaults, because those are single
    /// objects. An empty list is a valid success.
    /// </summary>
    private static Endpoint[] Progress =>
    [
        new("userScores/read_user_scores", () => UserScoresCalls.ReadUserScoresResponse(Token, DateTime.MinValue))
        {
            // DateTime.MinValue has no kind, so its text has no Z at the end, unlike the times
            // made from Since. The name last_updated is in another style than its neighbours and
            // is compared exactly.
            Body = $$"""{"Token":{{Id}},"Identifier":null,"last_updated":"0001-01-01T00:00:00.0000000"}""",
        },
        new("userScores/write_user_scores", () => SessionCalls.WriteUserScores([])) { Body = "[]", Reply = "[]", Refusal = """[{"ErrorCode":1}]""" },
        new("userAnswers/read_user_answers_all", () => UserAnswers.ReadUserAnswers(Token))
        {
            Body = $$"""{"Token":{{Id}},"Identifier":null}""",
            Reply = "[]",
            Refusal = """[{"ErrorCode":3}]""",
        },
        new("userAnswers/read_user_answers_timestamp", () => UserAnswers.ReadUserAnswersTimestamp(Token, DateTime.MinValue))
        {
            Body = $$"""{"Token":{{Id}},"UpdateTime":"0001-01-01T00:00:00.0000000"}""",
            Reply = "[]",
            Refusal = """[{"ErrorCode":3}]""",
        },
        new("userAnswers/save_user_answers_multiple", () => SessionCalls.SaveAnswersCall([])) { Body = "[]" },
        new("userAchievements/read_user_achievements", () => SessionCalls.ReadUserAchievements(Token, Language.French))
        {
            Body = $$"""{"Token":{{Id}},"LanguageEnumCode":{{French}}}""",
            Reply = "[]",
            Refusal = """[{"ErrorCode":3}]""",
        },
        new("userAchievements/read_all_user_achievements", () => SessionCalls.ReadAllUserAchievements(Token))
        {
            Body = $$"""{"Token":{{Id}},"LanguageEnumCode":0}""",
            Reply = "[]",
            Refusal = """[{"ErrorCode":3}]""",
        },
        new("userAchievements/write_user_achievements", () => SessionCalls.WriteUserAchievements(Token, [new() { AchievementEnumCode = 5 }]))
        {
            // The items go out as they stand in the list: the code 5 that was set, null for the
            // Token that wasn't, and 0 for the language.
            Body = """[{"Token":null,"AchievementEnumCode":5,"LanguageEnumCode":0}]""",
            Reply = "[]",
            Refusal = """[{"ErrorCode":3}]""",
        },
        new("userAchievements/save_user_achievement_stats_multiple", Event(() => SessionCalls.SaveMultipleUserAchievementStats([])))
        {
            // An empty list is still sent, as an empty array, and not skipped. The reply is a
            // single object: code 0 gives SuccessAdded, and code 4 gives TokenExpired.
            Body = "[]",
            Refusal = """{"ErrorCode":4}""",
            WhenDone = "SaveAchievementStatsResponse SuccessAdded",
            WhenRefused = "SaveAchievementStatsResponse TokenExpired",
            WhenFailed = "SaveAchievementStatsError",
        },
        new("userAchievements/read_user_achievement_stats_language", Event(() => SessionCalls.ReadLanguageAchievementStats(Token, 5)))
        {
            // Success and refusal are told alike, because Describe finds no code on this event.
            // Only a breakdown can be told apart, by the error event. The request must also offer
            // gzip.
            Body = $$"""{"Token":{{Id}},"LanguageEnumCode":5}""",
            TakesGzip = true,
            WhenDone = "ReadAchievementStatsResponse",
            WhenRefused = "ReadAchievementStatsResponse",
            WhenFailed = "ReadAchievementStatsError",
        },
        new("userAchievements/read_user_achievement_stats_all", Event(() => SessionCalls.ReadAllAchievementStats(Token)))
        {
            // The body has no language, which separates this call from the one before. The replies
            // are lists here, and the event again shows no code, even when an item holds code 3.
            Body = $$"""{"Token":{{Id}}}""",
            TakesGzip = true,
            Reply = "[]",
            Refusal = """[{"ErrorCode":3}]""",
            WhenDone = "ReadAchievementStatsResponse",
            WhenRefused = "ReadAchievementStatsResponse",
            WhenFailed = "ReadAchievementStatsError",
        },
        new("userAchievements/read_user_achievement_stats_timestamp", Event(() => SessionCalls.ReadAchievementStatsTimeStamp(Token, DateTime.MinValue)))
        {
            // The third way to read the same statistics, limited by a time without a kind and so
            // without a Z. It shares its two events with the other two, so listeners can't tell
            // from the event's name which call was made.
            Body = $$"""{"Token":{{Id}},"UpdateTime":"0001-01-01T00:00:00.0000000"}""",
            TakesGzip = true,
            Reply = "[]",
            Refusal = """[{"ErrorCode":3}]""",
            WhenDone = "ReadAchievementStatsResponse",
            WhenRefused = "ReadAchievementStatsResponse",
            WhenFailed = "ReadAchievementStatsError",
        },
        new("userAchievements/read_user_points_status", Event(() => UserPoints.ReadUserPointStatus(Token)))
        {
            // Success has code 5 on this path and not 0, so the default reply won't do. The
            // default refusal, code 1, is told as UnrecognisedToken.
            Body = $$"""{"Token":{{Id}}}""",
            Reply = """{"ErrorCode":5}""",
            WhenDone = "ReadUserPointsResponse Success",
            WhenRefused = "ReadUserPointsResponse UnrecognisedToken",
            WhenFailed = "ReadUserPointsError",
        },
    ];
}
