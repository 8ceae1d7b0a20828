namespace Norvi.app.assetmanagement;

/// <summary>What the bundles of a topic are called. A bundle's key is its name with its version.</summary>
internal static class BundleNames
{
    /// <summary>The name of the bundle that all languages share.</summary>
    public static string OfCommon(string? activityType, string? topicCode) => $"{activityType}-{topicCode}-common";

    public static string OfLanguage(string? activityType, string? topicCode, Language language, string? format) =>
        $"{activityType}-{topicCode}-{Languages.GetEnumCode(language)}-{format}";

    public static string OfCommon(IActivityContext context) => OfCommon(context.ActivityType.ToString(), context.TopicLongCode);

    public static string OfLanguage(IActivityContext context) => OfLanguage(
        context.ActivityType.ToString(),
        context.TopicLongCode,
        context.Language,
        ActivityTypeUtility.HasVideoMedia(context.ActivityType) ? context.VideoFormat.ToString() : context.AudioFormat.ToString());

    /// <summary>The key of the common bundle, unless a language is given.</summary>
    public static string GetKey(string? activityType, string? topicCode, Language language, string? format, long version) =>
        WithVersion(
            language == Language.Unknown ? OfCommon(activityType, topicCode) : OfLanguage(activityType, topicCode, language, format),
            version);

    public static string WithVersion(string name, long version) => $"{name}-{version}";

    public static string WithoutVersion(string key) => key[..Math.Max(0, key.LastIndexOf('-'))];
}
