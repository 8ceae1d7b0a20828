using System.Globalization;

namespace Norvi.app.ui;

/// <summary>Where the pictures of languages and topics lie among the resources.</summary>
public static class IconPaths
{
    public const string LANGUAGE_ICON_PATH = "LanguageIcons/";
    public const string LANGUAGE_IMAGE_PATH = "LanguageImages/";
    public const string TOPIC_ICON_PATH = "TopicIcons/";
    public const string VIDEO_TOPIC_ICON_PATH = "VideoTopicIcons/";

    /// <summary>The name of a language's icon in the atlas of languages.</summary>
    public static string GetIconAtlasPath(Language language) => ((int)language).ToString(CultureInfo.InvariantCulture);

    public static string GetIconResourcesPath(Language language) => LANGUAGE_ICON_PATH + GetIconAtlasPath(language);

    public static string? GetBackgroundImagePath(Language language) => language > Language.Unknown ? LANGUAGE_IMAGE_PATH + GetIconAtlasPath(language) : null;
}
