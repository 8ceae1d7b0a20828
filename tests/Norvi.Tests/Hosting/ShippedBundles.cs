/*
 * Offer fills the script's answers for two listing calls and for the zip files themselves. A
 * listing is built by Of and Describe from the shipped files' names and bytes, and its media_url
 * leads back to the path under which Offer serves that same file.
 */
using System.Globalization;
using Norvi.shared.core;
using Norvi.shared.models;
using Norvi.Tests.Screens.Home;
using Norvi.util.webapi.platform;

namespace Norvi.Tests.Hosting;

/// <summary>The bundles that <see cref="BareContent"/> lacks, as the downloads of a scripted service.</summary>
internal static class ShippedBundles
{
    private static readonly string[] Files = Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content", "Content"), "*.zip");

    /// <summary>Has the service list and send them.</summary>
    public static void Offer(ScriptedService service, double secondsEach = .5)
    {
        // The request is read when the answer is made, not when Offer runs, so one setup serves
        // any number of topics and languages.
        service.Answers["topic/get_topic_media_list"] = () => HomeRun.Reply(Of(Asked<TopicMediaListRequest>()));
        service.Answers["topic/get_topic_media_lists"] = () =>
        {
            var bundles = Asked<TopicsDownloadMediaListRequest>().topic_requests!.SelectMany(Of).ToList();
            return HomeRun.Reply(new TopicsDownloadMediaListResponse { topic_responses = bundles, TotalFileSize = bundles.Sum(bundle => bundle.file_size) });
        };
        // Keyed by file name, since that is the path of the media_url. The empty Headers drop the
        // default JSON content type.
        foreach (var file in Files)
            service.Answers[Path.GetFileName(file)] = () => new WebAnswer(200, File.ReadAllBytes(file)) { AfterSeconds = secondsEach, Headers = [] };

        // The service records a call before it answers, so the last one is the call being
        // answered.
        T Asked<T>() => new JsonSerializer().Deserialize<T>(service.Calls[^1].Text)!;
    }

    /// <summary>The topic's common bundle, and that of the language.</summary>
    public static List<TopicMediaListResponse> Of(string topic, long language) =>
        [Describe($"-{topic}-common-", null), Describe($"-{topic}-{language:000}-", language)];

    private static List<TopicMediaListResponse> Of(TopicMediaListRequest request) => Of(request.topic_code!, request.language_enum_code);

    private static TopicMediaListResponse Describe(string partOfName, long? language)
    {
        // The dashes on both sides keep a topic from matching part of a longer name, and language
        // 7 is sought as "007". Single throws unless exactly one file fits.
        var file = Files.Single(path => Path.GetFileName(path).Contains(partOfName));
        var (name, content) = (Path.GetFileNameWithoutExtension(file), File.ReadAllBytes(file));
        // "va-animals-common-12" gives type "va", topic "animals" and version 12; format and
        // version are counted from the end.
        var parts = name.Split('-');
        return new TopicMediaListResponse
        {
            name = name,
            activity_type = parts[0],
            topic_code = parts[1],
            language_enum_code = language,
            media_format = language is null ? null : parts[^2],
            version_number = long.Parse(parts[^1], CultureInfo.InvariantCulture),
            media_url = $"http://service.test/{name}.zip",
            media_url_expiry = new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc),
            media_digest = SHA1.GetSHA1Hash(content),
            file_size = content.Length,
        };
    }
}
