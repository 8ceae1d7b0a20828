/*
 * Sends every row of the Calls table to one shared service and compares the result codes. For each
 * row the test tries a spoiled header, a token that nobody has, an expired token and finally the
 * learner's own. Fill puts the tokens into the body, and CodeOf boils the differing reply records
 * down to one number. The fixture starts the service once and prepares the expired token before
 * the first row runs, so what one row stores is still there for the others.
 */
using System.Net;
using System.Text.Json.Nodes;

namespace Norvi.Tests.Service;

/// <summary>Every call of the service: made well, wrongly signed, with a token that nobody has, and with one whose time is over.</summary>
public sealed class ServiceCallTests(ServiceCallTests.Fixture fixture) : IClassFixture<ServiceCallTests.Fixture>
{
    /// <summary>
    /// JSON text, not a C# string value: the raw strings with two dollar signs insert it at
    /// {{Build}} as a nested object, while single braces stay literal.
    /// </summary>
    private const string Build = """{"DebugBuild":false,"BuildPlatform":0,"HostEnvironment":2,"RuntimePlatform":13,"Version":"3.8.9"}""";
    /// <summary>
    /// Serves as a device id, and in authenticate_saml as a session for which no login took place,
    /// hence the code 1 expected there.
    /// </summary>
    private const string Device = "5b0f1d53-7a1e-4f0c-9b57-0d8a4d1c2e3f";
    private const string NoToken = "00000000-0000-0000-0000-000000000000";

    private RunningService Service => fixture.Service;

    /// <summary>Path, body, and the result codes of a good, an unknown and an expired token. TOKEN and IDENTIFIER are the learner's.</summary>
    public static TheoryData<string, string?, int, int?, int?> Calls => new()
    {
        { "connectionTest/test_connection", null, 0, null, null },
        { "versionCheck/check", """{"ClientVersion":"3.8.9"}""", 0, null, null },
        { "user/create_user", $$"""{"Email":"table@example.com","Password":"secret pass","BuildInfo":{{Build}},"SamlSessionId":"{{NoToken}}"}""", 0, null, null },
        { "user/authenticate_user", $$"""{"Email":"nobody@example.com","Password":"secret pass","BuildInfo":{{Build}}}""", 2, null, null },
        { "user/authenticate_token", $$"""{"Token":"TOKEN","BuildInfo":{{Build}},"LoadDataParams":{"ScoresTimestamp":null},"DeviceUniqueId":"{{Device}}"}""", 0, 1, 2 },
        { "user/authenticate_external", """{"Issuer":"https://library.example/login","Username":"reader1","Password":"0000"}""", 3, null, null },
        { "user/authenticate_saml", $$"""{"SessionID":"{{Device}}"}""", 1, null, null },
        { "user/resend_user_verification_email", """{"Token":"TOKEN"}""", 7, 1, 1 },
        { "user/change_password", """{"Token":"TOKEN","OldPassword":"secret pass","NewPassword":"another pass"}""", 0, 1, 2 },
        { "user/initiate_reset_password", """{"EmailAddress":"nobody@example.com"}""", 1, null, null },
        { "user/logout", """{"Token":"TOKEN"}""", 0, 1, null },
        { "user/change_user_email", """{"Identifier":"TOKEN","NewEmail":"new@example.com"}""", 0, 4, 4 },
        { "user/get_seed_phrase_from_token", """{"Token":"TOKEN"}""", 0, 2, 2 },
        { "user/transition_saml_account", """{"Token":"TOKEN","Password":"another pass"}""", 1, 1, 1 },
        { "user/device_diagnostics", $$"""{"UserIdentifer":"IDENTIFIER","DeviceDiagnostics":{"a":"b"},"BuildInfo":{{Build}},"DeviceUniqueId":"{{Device}}"}""", 0, null, null },
        { "userProfile/read_user_profile", """{"Token":"TOKEN"}""", 0, 3, 4 },
        { "userProfile/save_user_profile", """{"Token":"TOKEN","FirstName":"Ada","SerializedJSON":"{}","TransliterationOn":true,"LanguageEnum":2}""", 1, 3, 4 },
        { "userProfile/get_reminder", null, 0, null, null },
        { "userScores/read_user_scores", """{"Token":"TOKEN","last_updated":"0001-01-01T00:00:00.0000000"}""", 0, 2, 3 },
        { "userScores/write_user_scores", """[{"Token":"TOKEN","LanguageEnumCode":3,"ActivityType":"va","TopicCode":"animals","GameEnumCode":2,"Score":0.5,"Points":15}]""", 0, 2, 3 },
        { "userAnswers/read_user_answers_all", """{"Token":"TOKEN"}""", 0, 3, 4 },
        { "userAnswers/read_user_answers_timestamp", """{"Token":"TOKEN","UpdateTime":"2026-01-01T00:00:00.0000000Z"}""", 0, 3, 4 },
        { "userAnswers/save_user_answers_multiple", """[{"Token":"TOKEN","LanguageEnumCode":3,"ActivityType":"va","TopicCode":"animals","SerializedJSON":"AAAA"}]""", 0, 3, 4 },
        { "userAchievements/read_user_achievements", """{"Token":"TOKEN","LanguageEnumCode":3}""", 0, 2, 3 },
        { "userAchievements/read_all_user_achievements", """{"Token":"TOKEN","LanguageEnumCode":0}""", 0, 2, 3 },
        { "userAchievements/write_user_achievements", """[{"Token":"TOKEN","LanguageEnumCode":3,"AchievementEnumCode":101}]""", 0, 3, 4 },
        { "userAchievements/read_user_achievement_stats_all", """{"Token":"TOKEN"}""", 0, 3, 4 },
        { "userAchievements/read_user_achievement_stats_timestamp", """{"Token":"TOKEN","UpdateTime":"2026-01-01T00:00:00.0000000Z"}""", 0, 3, 4 },
        { "userAchievements/read_user_achievement_stats_language", """{"Token":"TOKEN","LanguageEnumCode":3}""", 1, 3, 4 },
        { "userAchievements/save_user_achievement_stats_multiple", """[{"Token":"TOKEN","LanguageEnumCode":3,"SerializedJSON":"{}"}]""", 0, 3, 4 },
        { "userAchievements/read_user_points_status", """{"Token":"TOKEN"}""", 5, 1, 2 },
        { "topic/get_core_data_and_topics", """{"UserToken":"TOKEN","IfModifiedSince":"0001-01-01T00:00:00.0000000"}""", 0, 0, 0 },
        { "topic/get_topic_media_list", """{"topic_code":"animals","activity_type":"va","language_enum_code":3,"media_format":"mp3"}""", 0, null, null },
        { "topic/get_topic_media_lists", """{"topic_requests":[{"topic_code":"animals","activity_type":"va","language_enum_code":3,"media_format":"mp3"}]}""", 0, null, null },
        { "phrases/search_phrases", """{"QueryPhrase":"cat","SourceLang":2,"TargetLang":3,"QueryLang":2,"AudioFormat":"mp3"}""", 0, null, null },
        { "phrases/get_asset_url", """{"Key":"cat","TopicCode":"animals","Activitytype":"va","AudioFormat":"unknown","LanguageEnumCode":3}""", 0, null, null },
        { "phrases/read_user_phrasebook", """{"Token":"TOKEN"}""", 4, 2, 3 },
        { "phrases/save_user_phrasebook", """{"Token":"TOKEN","SerializedJSON":"AAAA"}""", 0, 2, 3 },
        { "phrases/log_phrase_search_user_selection", """{"UserIdentifier":"IDENTIFIER","QueryPhrase":"cat","TopicCode":"animals","ActivityType":"va","PhraseCode":"cat"}""", 0, null, null },
        { "notification/query_notifications", """{"Token":"TOKEN","LanguageEnumCode":2}""", 0, 2, 3 },
        { "notification/update_notification_last_read_time", """{"Token":"TOKEN","LastReadDate":"2026-01-01T00:00:00.0000000Z"}""", 0, 2, 2 },
        { "analytics/get_analytics_message_class", """{"LastModified":"0001-01-01T00:00:00.0000000"}""", 0, null, null },
        { "analytics/log_attribution", """{"RawData":"x"}""", 1, null, null },
        { "errorLog/add_error", $$"""{"ErrorDateTime":"2026-01-01T00:00:00.0000000Z","BuildInfo":{{Build}},"ErrorType":"error","Message":"It broke"}""", 1, null, null },
        { "blackboard/connect_user", """{"Token":"TOKEN","BbCode":"123456"}""", 0, 1, 1 },
        { "blackboard/get_connections", """{"Token":"TOKEN"}""", 0, 1, 1 },
    };

    /// <summary>
    /// Codes are plain numbers because their meaning differs by call: an unknown token gives 1 in
    /// user/logout but 3 in userProfile/read_user_profile. The good code needn't be 0 either, as
    /// with 7 for resend_user_verification_email. A null skips that token check. Where all three
    /// are 0, as in get_core_data_and_topics, the token makes no difference to the code.
    /// </summary>
    [Theory]
    [MemberData(nameof(Calls))]
    public async Task Each_call_judges_signature_and_token(string path, string? body, int good, int? unknown, int? expired)
    {
        var learner = await Service.SignUp();
        var own = Fill(learner.Token!.Value);

        // Token and body are good here, and the changed Accept header alone must lead to a 401.
        // The refused call must also have no effect: had change_password gone through, its old
        // password would no longer fit in the good call below.
        var (refused, _) = await Service.Send(path, own, headers => headers["Accept"] = "text/html");
        Assert.Equal(HttpStatusCode.Unauthorized, refused);
        // A fresh Guid belongs to no learner. Only the token changes, and an IDENTIFIER in the
        // body remains the learner's.
        if (unknown is not null) Assert.Equal(unknown, await CodeOf(path, Fill(Guid.NewGuid())));
        if (expired is not null) Assert.Equal(expired, await CodeOf(path, Fill(fixture.ExpiredToken)));
        // Comes last because it may change the account or end the token, and nothing after it
        // needs either.
        Assert.Equal(good, await CodeOf(path, own));

        // Calls without a body stay null. Replace respects case, so TOKEN doesn't touch the field
        // name Token, nor IDENTIFIER the name UserIdentifier. In change_user_email it is the field
        // called Identifier that takes the token.
        string? Fill(Guid token) => body?.Replace("TOKEN", token.ToString()).Replace("IDENTIFIER", learner.Identifier.ToString());
    }

    /// <summary>The result code, by whatever name the record has it; an array has that of its first item.</summary>
    private async Task<int> CodeOf(string path, string? body)
    {
        // Even a refused token is answered with HTTP 200. The refusal is found only in the
        // record's code.
        var (status, text) = await Service.Send(path, body);
        Assert.Equal(HttpStatusCode.OK, status);
        var reply = JsonNode.Parse(text)!;
        // The rows send at most one item, so the first reply is enough. An empty array, such as
        // the answers of a learner who has none, gives null here and 0 below.
        if (reply is JsonArray items) reply = items.FirstOrDefault();
        // Takes the first of the three names that has a value. A record with none of them counts
        // as 0, so an expected 0 means that no other code was reported, not that a code was there.
        return (int?)(reply?["ErrorCode"] ?? reply?["Status"] ?? reply?["StatusCode"]) ?? 0;
    }

    /// <summary>
    /// xUnit creates this once for the class and awaits InitializeAsync before the first row runs.
    /// </summary>
    public sealed class Fixture : IAsyncLifetime
    {
        public RunningService Service { get; private set; } = null!;

        /// <summary>
        /// Belongs to a learner who signed up before the clock was moved. Rows only read it.
        /// </summary>
        public Guid ExpiredToken { get; private set; }

        public async ValueTask InitializeAsync()
        {
            // Starts with the content folder beside the test assembly, because without one the
            // service has no topics.
            Service = await RunningService.Start(Path.Combine(AppContext.BaseDirectory, "content"));
            ExpiredToken = (await Service.SignUp()).Token!.Value;
            // Has to follow the sign-up, so that the token is 91 days old when the rows use it.
            // Learners who sign up later get their tokens at the moved time, and those are still
            // valid. The client shares this clock, so both sides agree on the time.
            Service.Clock.Ahead += TimeSpan.FromDays(91);
        }

        /// <summary>
        /// Runs after the last row, and stops the service and removes its folder.
        /// </summary>
        public ValueTask DisposeAsync() => Service.DisposeAsync();
    }
}
