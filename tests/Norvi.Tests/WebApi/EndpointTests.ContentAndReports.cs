/*
 * Lists the calls for the version check, topics, phrases, notifications, analytics and diagnostics
 * as data for the tests of this class. Several of them only report something to the service: they
 * raise no event that the tests watch, so their expected texts are empty and only the request
 * itself is checked. The topic calls take their parameters from Context, a fixed activity whose
 * video format is chosen by the entry. Id, NoId, Token and Since come from the other parts of the
 * class.
 */
using AdAttribution;
using Norvi.api;
using Norvi.app.assetmanagement;
using Norvi.ContentBuilder;
using Norvi.shared.models;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.Tests.WebApi;

public sealed partial class EndpointTests
{
    /// <summary>
    /// The language as a number, the form in which the expected bodies hold it.
    /// </summary>
    private const int French = (int)Language.French;
    private const int Thai = (int)Language.Thai;

    /// <summary>
    /// Entries that name no expected texts use the defaults: "done" after either reply, "failed"
    /// after a breakdown. A refusal that the caller has to inspect itself therefore still ends as
    /// "done".
    /// </summary>
    private static Endpoint[] ContentAndReports =>
    [
        new("versionCheck/check", SystemCalls.VersionCheck)
        {
            // The version is looked up when the entry is built, so a new release needs no change
            // here. UnsupportedVersion is an ordinary answer to the caller and doesn't make the
            // call fail.
            Body = $$"""{"ClientVersion":"{{Workplace.Find().Release}}"}""",
            Reply = "{}",
            Refusal = """{"UnsupportedVersion":true}""",
        },
        new("topic/get_core_data_and_topics", () => TopicCalls.GetCoreDataAndTopics(Token, Since, CancellationToken.None))
        {
            Body = $$"""{"UserToken":{{Id}},"IfModifiedSince":"2026-01-01T00:00:00.0000000Z","CurrentVersion":null}""",
        },
        new("topic/get_topic_media_list", () => TopicCalls.GetMediaLists(new Context(eVideoFormat.mp4), CancellationToken.None))
        {
            // Every value but the version number comes from Context, with the video format as
            // media_format. The replies are lists, and an error code inside an item doesn't fail
            // the call.
            Body = $$"""{"topic_code":"topic005","activity_type":"vpa","language_enum_code":{{French}},"media_format":"mp4","version_number":null}""",
            Reply = "[]",
            Refusal = """[{"ErrorCode":1}]""",
        },
        new("topic/get_topic_media_list", () => TopicCalls.GetMediaLists(new Context(eVideoFormat.unknown), CancellationToken.None))
        {
            // Without a known video format the request asks for mp3, the audio format of Context,
            // and not for "unknown".
            Body = $$"""{"topic_code":"topic005","activity_type":"vpa","language_enum_code":{{French}},"media_format":"mp3","version_number":null}""",
            Reply = "[]",
            Refusal = """[{"ErrorCode":1}]""",
        },
        new("phrases/search_phrases", () => TopicCalls.SearchPhrase("tea", Language.French, Language.Thai, Language.French))
        {
            Body = $$"""{"QueryPhrase":"tea","SourceLang":{{French}},"TargetLang":{{Thai}},"QueryLang":{{French}},"AudioFormat":"mp3"}""",
        },
        new("phrases/get_asset_url", () => TopicCalls.GetAssetUrl("tea", "topic", eActivityType.va, Language.Thai, eAudioFormat.mp3, femaleAudio: true))
        {
            Body = $$"""{"Key":"tea","TopicCode":"topic","Activitytype":"va","AudioFormat":"mp3","LanguageEnumCode":{{Thai}},"FemaleAudio":true}""",
        },
        new("phrases/read_user_phrasebook", () => TopicCalls.ReadUserPhraseBook(Token)) { Body = $$"""{"Token":{{Id}}}""" },
        new("phrases/save_user_phrasebook", () => TopicCalls.SaveUserPhraseBook(Token, "AAAA")) { Body = $$"""{"Token":{{Id}},"SerializedJSON":"AAAA"}""" },
        new("phrases/log_phrase_search_user_selection", Event(() => TopicCalls.LogPhraseSearchUserSelection("tea", "topic", "va", Language.French, Language.Thai, "pk_tea")))
        {
            // Nobody is signed in, so the user is the empty id. Even a failure leaves no event
            // behind, which the empty texts state; an exception that escaped would show up as
            // "failed".
            Body = $$"""{"UserIdentifier":{{NoId}},"QueryPhrase":"tea","TopicCode":"topic","ActivityType":"va","PhraseCode":"pk_tea","SourceLang":{{French}},"TargetLang":{{Thai}}}""",
            WhenDone = "",
            WhenRefused = "",
            WhenFailed = "",
        },
        new("notification/query_notifications", Event(() => NotificationCalls.GetNotifications(Token, French, Since)))
        {
            // One event is told for each notification, then one for the end: two items give three
            // events. With code 5 the item in the reply is dropped and only the end is told; a
            // breakdown tells nothing at all. Since is passed to the call but isn't part of the
            // body.
            Body = $$"""{"Token":{{Id}},"LanguageEnumCode":{{French}}}""",
            Reply = """{"ErrorCode":0,"Notifications":[{},{}]}""",
            Refusal = """{"ErrorCode":5,"Notifications":[{}]}""",
            WhenDone = "NotificationReceived, NotificationReceived, AllNotificationsReceived",
            WhenRefused = "AllNotificationsReceived",
            WhenFailed = "",
        },
        new("notification/update_notification_last_read_time", Event(() => NotificationCalls.UpdateNotificationTimestamp(Token, Since)))
        {
            // The time is in UTC, so its text ends in Z.
            Body = $$"""{"Token":{{Id}},"LastReadDate":"2026-01-01T00:00:00.0000000Z"}""",
            WhenDone = "",
            WhenRefused = "",
            WhenFailed = "",
        },
        new("analytics/get_analytics_message_class", Event(() => AnalyticsCalls.RequestAnalyticsOptions(Since)))
        {
            // An answer raises none of the watched events, so all three outcomes look alike and
            // the request is what this entry checks.
            Body = """{"LastModified":"2026-01-01T00:00:00.0000000Z"}""",
            WhenDone = "",
            WhenRefused = "",
            WhenFailed = "",
        },
        new("analytics/log_attribution", Event(() => AnalyticsCalls.LogSearchAdAttribution(new iOSSearchAd(), Token, "raw")))
        {
            // A search ad with nothing set is still sent, with its one version key holding null.
            Body = $$"""{"SearchAd":{"Version3.1":null},"Uuid":{{Id}},"RawData":"raw"}""",
            WhenDone = "",
            WhenRefused = "",
            WhenFailed = "",
        },
        new("user/device_diagnostics", Event(() => DeviceDiagnostics.SendDeviceDiagnostics(Token)))
        {
            // The property name is compared letter by letter as it is spelt here. The diagnostics
            // themselves differ between machines, so BodyOf removes them before the comparison.
            Body = $$"""{"UserIdentifer":{{Id}} }""",
            WhenDone = "",
            WhenRefused = "",
            WhenFailed = "",
        },
    ];

    /// <summary>
    /// Fixed values that the two media list entries repeat in their bodies; a change here has to be
    /// made there too.
    /// </summary>
    private sealed class Context(eVideoFormat videoFormat) : IActivityContext
    {
        public Language Language => Language.French;
        public eActivityType ActivityType => eActivityType.vpa;
        public string TopicLongCode => "topic005";
        public eAudioFormat AudioFormat => eAudioFormat.mp3;
        /// <summary>
        /// The only value that varies between entries, as it decides which media_format is sent.
        /// </summary>
        public eVideoFormat VideoFormat => videoFormat;
        public eVideoClipType VideoClipType { get; set; }
        public eAudioGender AudioGender { get; set; }
    }
}
