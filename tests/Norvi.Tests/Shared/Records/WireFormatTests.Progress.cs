/*
 * Feeds the calls for scores, answers, achievements and points, requests and replies alike, to
 * A_record_comes_out_as_it_went_in. The type given to Call decides how a text is read, so a call
 * that handles several items names an array type and its text starts with a bracket. Request and
 * reply are separate rows and fail separately, each under its path and record name. Replies too
 * long for the table, or used by two rows, stand in constants below it.
 */
using Norvi.shared.models;

namespace Norvi.Tests.Shared.Records;

public partial class WireFormatTests
{
    public static IEnumerable<TheoryDataRow<string, Func<string, string?>>> Progress =>
    [
        Call<ReadUserScoresRequest>("userScores/read_user_scores", $$"""
            {"Token":{{Id}},"Identifier":null,"last_updated":{{NoDate}}}
            """),
        Call<ReadUserScoresResponse>("userScores/read_user_scores", ScoresReply),
        Call<WriteUserScoreRequest[]>("userScores/write_user_scores", $$"""
            [{"Token":{{Id}},"LanguageEnumCode":3,"ActivityType":"va","TopicCode":"food1","GameEnumCode":4,"Score":0.75,
            "Points":75,"CorrectAnswers":6,"IncorrectAnswers":2,"SkippedAnswers":1,"LastUpdated":{{NoDate}}}]
            """),
        Call<WriteUserScoreResponse[]>("userScores/write_user_scores", """
            [{"LanguageEnumCode":3,"ActivityType":"va","TopicCode":"food1","GameEnumCode":4,"PreviousUnRedeemedPoints":10,
            "PointsAwarded":65,"ErrorCode":4}]
            """),
        Call<ReadUserAnswersRequest>("userAnswers/read_user_answers_all", $$"""{"Token":{{Id}},"Identifier":null}"""),
        Call<ReadUserAnswersResponse[]>("userAnswers/read_user_answers_all", $"[{AnswerItem}]"),
        Call<ReadUserAnswersTimeStampRequest>("userAnswers/read_user_answers_timestamp", $$"""
            {"Token":{{Id}},"UpdateTime":{{Date}}}
            """),
        Call<ReadUserAnswersResponse[]>("userAnswers/read_user_answers_timestamp", "[]"),
        Call<SaveUserAnswersRequest[]>("userAnswers/save_user_answers_multiple", $$"""
            [{"Token":{{Id}},"TopicCode":"food1","ActivityType":"va","LanguageEnumCode":3,"SerializedJSON":"QU5TVw+/"}]
            """),
        Call<SaveUserAnswersResponse>("userAnswers/save_user_answers_multiple", $$"""{"UpdateTime":{{Date}},"ErrorCode":1}"""),
        Call<ReadUserAchievementRequest>("userAchievements/read_user_achievements", $$"""
            {"Token":{{Id}},"LanguageEnumCode":3}
            """),
        Call<ReadUserAchievementResponse[]>("userAchievements/read_user_achievements", $$"""
            [{"AchievementEnumCode":101,"Redeemed":true,"RedeemedTime":{{Date}},"NumRedeemedPoints":10,"ErrorCode":5}]
            """),
        Call<ReadUserAchievementRequest>("userAchievements/read_all_user_achievements", """
            {"Token":null,"LanguageEnumCode":0}
            """),
        Call<ReadAllUserAchievementResponse[]>("userAchievements/read_all_user_achievements", $$"""
            [{"AchievementEnumCode":101,"Redeemed":true,"RedeemedTime":{{Date}},"NumRedeemedPoints":10,"LanguageEnumCode":3,
            "ErrorCode":5}]
            """),
        Call<WriteUserAchievementRequest[]>("userAchievements/write_user_achievements", $$"""
            [{"Token":{{Id}},"AchievementEnumCode":101,"LanguageEnumCode":3}]
            """),
        Call<WriteUserAchievementResponse[]>("userAchievements/write_user_achievements", """
            [{"AchievementEnumCode":101,"PreviousUnRedeemedPoints":20,"PointsAwarded":10,"ErrorCode":1}]
            """),
        Call<ReadUserAchievementStats_Request>("userAchievements/read_user_achievement_stats_all", $$"""{"Token":{{Id}}}"""),
        Call<ReadUserAchievementStatsResponse[]>("userAchievements/read_user_achievement_stats_all", $"[{StatisticsItem}]"),
        Call<ReadUserAchievementStats_TimeStamp_Request>("userAchievements/read_user_achievement_stats_timestamp", $$"""
            {"Token":{{Id}},"UpdateTime":{{Date}}}
            """),
        Call<ReadUserAchievementStatsResponse[]>("userAchievements/read_user_achievement_stats_timestamp", "[]"),
        Call<ReadUserAchievementStats_Language_Request>("userAchievements/read_user_achievement_stats_language", $$"""
            {"Token":{{Id}},"LanguageEnumCode":3}
            """),
        Call<ReadUserAchievementStatsResponse>("userAchievements/read_user_achievement_stats_language", StatisticsItem),
        Call<SaveUserAchievementStatsRequest[]>("userAchievements/save_user_achievement_stats_multiple", $$"""
            [{"Token":{{Id}},"LanguageEnumCode":3,"SerializedJSON":"{\"Days\":4}"}]
            """),
        Call<SaveUserAchievementStatsResponse>("userAchievements/save_user_achievement_stats_multiple", $$"""
            {"UpdateTime":{{Date}},"ErrorCode":1}
            """),
        Call<ReadUserPointsStatusRequest>("userAchievements/read_user_points_status", $$"""{"Token":{{Id}}}"""),
        Call<ReadUserPointsStatusResponse>("userAchievements/read_user_points_status", """
            {"UnRedeemedAchievementPoints":30,"UnRedeemedZIRBPoints":65,"RedeemedAchievementPoints":1,"RedeemedZIRBPoints":2,
            "ErrorCode":5}
            """),
    ];

    /// <summary>
    /// One ErrorCode covers the whole list of scores here, whereas in the replies for answers and
    /// statistics each element brings its own.
    /// </summary>
    private const string ScoresReply = $$"""
        {"ScoreRecords":[{"LanguageEnumCode":3,"ActivityType":"va","TopicCode":"food1","GameEnumCode":4,"BestScore":0.75,
        "BestPoints":75,"LastUpdated":{{Date}}}],"ErrorCode":5}
        """;

    /// <summary>
    /// Becomes an array only through the brackets that its row adds, so this text must remain a
    /// single object.
    /// </summary>
    private const string AnswerItem = $$"""
        {"TopicCode":"food1","ActivityType":"va","LanguageEnumCode":3,"SerializedJSON":"QU5TVw==","UpdateTime":{{Date}},
        "ErrorCode":2}
        """;

    /// <summary>
    /// Serves as an array element for read_user_achievement_stats_all and bare for
    /// read_user_achievement_stats_language, so both rows change with it. The backslashes belong to
    /// the JSON: SerializedJSON is a string that itself holds JSON, and it is compared as a string,
    /// not taken apart.
    /// </summary>
    private const string StatisticsItem = $$"""
        {"LanguageEnumCode":3,"SerializedJSON":"{\"Days\":4}","UpdateTime":{{Date}},"ErrorCode":1}
        """;
}
