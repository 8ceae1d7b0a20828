/*
 * Supplies the rows for server time, version check, topics, media, phrases, notifications,
 * analytics and error logs to A_record_comes_out_as_it_went_in. Call joins each JSON text to a
 * delegate that reads it as the given record and writes it again; the theory first drops each line
 * break with the blanks after it and then compares the two texts. Nothing is sent, for the path
 * only labels the row. Longer bodies stand in constants below the table.
 */
using Norvi.shared.models;

namespace Norvi.Tests.Shared.Records;

public partial class WireFormatTests
{
    public static IEnumerable<TheoryDataRow<string, Func<string, string?>>> ContentAndReports =>
    [
        Call<ServerTimeResponse>("time/get_server_time", """
            {"ServerTicks":636923886725000000,"ServerT2":636923886720000000,"ServerT3":636923886724000000}
            """),
        Call<VersionCheckRequest>("versionCheck/check", """{"ClientVersion":"3.8.9"}"""),
        Call<VersionCheckResponse>("versionCheck/check", """{"UnsupportedVersion":true,"UpdateAvailable":true}"""),
        Call<ConnectionTestResponse>("connectionTest/test_connection", """{"ErrorCode":1}"""),
        Call<GetCoreDataRequest>("topic/get_core_data_and_topics", $$"""
            {"UserToken":{{Id}},"IfModifiedSince":{{Date}},"CurrentVersion":null}
            """),
        Call<GetCoreDataAndTopicsResponse>("topic/get_core_data_and_topics", Catalogue),
        Call<TopicMediaListRequest>("topic/get_topic_media_list", MediaRequest),
        Call<TopicMediaListResponse[]>("topic/get_topic_media_list", $"[{MediaItem}]"),
        Call<TopicsDownloadMediaListRequest>("topic/get_topic_media_lists", $$"""{"topic_requests":[{{MediaRequest}}]}"""),
        Call<TopicsDownloadMediaListResponse>("topic/get_topic_media_lists", $$"""
            {"topic_responses":[{{MediaItem}}],"ErrorCode":1,"TotalFileSize":5242880,"media_url_expiry":{{Date}}}
            """),
        Call<SearchPhrasesRequest>("phrases/search_phrases", """
            {"QueryPhrase":"hello","SourceLang":2,"TargetLang":3,"QueryLang":2,"AudioFormat":"mp3"}
            """),
        Call<SearchPhrasesResponse>("phrases/search_phrases", """
            {"ErrorCode":0,"SearchResults":[{"PhraseCode":"pk_hello","SourcePhrase":"Hello","TargetPhrase":"Salut, ça va ?",
            "TopicCode":"greet1","ActivityType":"va","Transliteration":null,
            "AssetUrl":{"AudioUrlFemale":"a","AudioHalfSpeedUrlFemale":"b","AudioUrlMale":"c",
            "AudioHalfSpeedUrlMale":"d","ImageUrl":"e"}}]}
            """),
        Call<GetPhraseAssetUrlRequest>("phrases/get_asset_url", """
            {"Key":"pk_hello","TopicCode":"greet1","Activitytype":"va","AudioFormat":"mp3","LanguageEnumCode":3,
            "FemaleAudio":true}
            """),
        Call<GetPhraseAssetUrlResponse>("phrases/get_asset_url", """
            {"ErrorCode":4,"Url":"https://media.example/a.mp3?x=1&y=2"}
            """),
        Call<ReadUserPhraseBookRequest>("phrases/read_user_phrasebook", $$"""{"Token":{{Id}}}"""),
        Call<ReadUserPhraseBookResponse>("phrases/read_user_phrasebook", PhraseBookReply),
        Call<SaveUserPhraseBookRequest>("phrases/save_user_phrasebook", $$"""{"Token":{{Id}},"SerializedJSON":"UEhSQg=="}"""),
        Call<SaveUserPhraseBookResponse>("phrases/save_user_phrasebook", $$"""{"ErrorCode":0,"LastSyncTime":{{Date}}}"""),
        Call<LogPhraseSearchUserSelectionRequest>("phrases/log_phrase_search_user_selection", $$"""
            {"UserIdentifier":{{Id}},"QueryPhrase":"hello","TopicCode":"greet1","ActivityType":"va","PhraseCode":"pk_hello",
            "SourceLang":2,"TargetLang":3}
            """),
        Call<LogPhraseSearchUserSelectionResponse>("phrases/log_phrase_search_user_selection", """{"ErrorCode":1}"""),
        Call<QueryNotificationsRequest>("notification/query_notifications", $$"""{"Token":{{Id}},"LanguageEnumCode":2}"""),
        Call<QueryNotificationsResponse>("notification/query_notifications", NotificationsReply),
        Call<UpdateNotificationLastReadTimeRequest>("notification/update_notification_last_read_time", $$"""
            {"Token":{{Id}},"LastReadDate":{{Date}}}
            """),
        Call<UpdateNotificationLastReadTimeResponse>("notification/update_notification_last_read_time", """{"ErrorCode":2}"""),
        Call<AnalyticsMessageClassesRequest>("analytics/get_analytics_message_class", $$"""{"LastModified":{{NoDate}}}"""),
        Call<AnalyticsMessageClassesResponse>("analytics/get_analytics_message_class", $$"""
            {"MessageClasses":[{"ClassName":"Games","ClassEnumValue":5,"Enabled":true,"Modified":{{Date}}}],"StatusCode":1}
            """),
        Call<LogSearchAdAttributionRequest>("analytics/log_attribution", $$"""
            {"SearchAd":{"Version3.1":{"iad-org-name":"a","iad-creative-id":"b","iad-creative-name":"c","iad-campaign-id":"d",
            "iad-campaign-name":"e","iad-lineitem-id":"f","iad-lineitem-name":"g","iad-click-date":{{Date}},
            "iad-conversion-date":{{Date}},"iad-attribution":"true"}
            },"Uuid":{{Id}},"RawData":"raw"}
            """),
        Call<LogSearchAdAttributionResponse>("analytics/log_attribution", """{"StatusCode":1}"""),
        Call<ErrorLog>("errorLog/add_error", $$"""
            {"ErrorDateTime":{{Date}},"DeviceUniqueId":{{Id}},"UserIdentity":{{NoId}},"BuildInfo":{{Build}},
            "ErrorType":"exception","Message":"It broke","StackTrace":"at Home","UserEventData":null}
            """),
        Call<ErrorLogResponse>("errorLog/add_error", """{"ErrorCode":1,"Error":"none"}"""),
    ];

    /// <summary>
    /// The first topic has no Expiry, GroupingLevel or MinimumVersion and must come out without
    /// them, not with null; the second has all three. Category 276 must keep its empty list. The
    /// line break inside the end of Languages keeps two closing braces apart, which a $$ text would
    /// not accept side by side.
    /// </summary>
    private const string Catalogue = $$"""
        {"ErrorCode":5,"Categories":{"0":[{"pc":"pk_food","id":{{Id}},"to":[
        {"ActivityType":"va","TopicCode":"food1","PhraseCode":"pk_fruit","SortOrder":3},
        {"ActivityType":"vpa","TopicCode":"food2","PhraseCode":"pk_soup","SortOrder":4,"Expiry":{{OptionalDate}},
        "GroupingLevel":2,"MinimumVersion":"3.8"}]}],"276":[]},
        "Languages":{"3":{"et":[{"at":"va","tc":"food1"}]}
        },"Timestamp":{{Date}}}
        """;

    /// <summary>
    /// Stands bare in get_topic_media_list and inside topic_requests in get_topic_media_lists, so
    /// an edit changes both rows. The null version_number has to be written all the same.
    /// </summary>
    private const string MediaRequest = """
        {"topic_code":"food1","activity_type":"va","language_enum_code":3,"media_format":"mp3","version_number":null}
        """;

    /// <summary>
    /// Serves two rows as well, as the element of a bare array and inside topic_responses. Here
    /// language_enum_code is the null that must not be dropped.
    /// </summary>
    private const string MediaItem = $$"""
        {"topic_code":"food1","activity_type":"va","language_enum_code":null,"media_format":"mp3","name":"va-food1-common",
        "version_number":12,"ErrorCode":2,"media_url_expiry":{{Date}},"media_digest":"da39a3ee","file_size":2621440,
        "media_url":"https://media.example/va-food1-common.zip"}
        """;

    /// <summary>
    /// SerializedJSON must stay in the reply as null, while the save request carries text under the
    /// same name.
    /// </summary>
    private const string PhraseBookReply = $$"""{"ErrorCode":4,"SerializedJSON":null,"LastModified":{{Date}}}""";

    /// <summary>
    /// ExpiryDate is null and AddedDate is filled, so one row tries a date that may be missing both
    /// ways; the filled one must end in 12.5Z, without added zeros.
    /// </summary>
    private const string NotificationsReply = $$"""
        {"Notifications":[{"Name":"spring","IsProcedural":true,"IsActionURL":true,"MessageTitleText":"New topics",
        "MessageText":"Have a look","URLLinkText":"Show","DisplayStyleEnum":1,"IconEnum":2,"ActionURL":"https://example.org/",
        "Priority":3,"ExpiryDate":null,"AddedDate":{{OptionalDate}},"MetaData":"m"}],"ErrorCode":5}
        """;
}
