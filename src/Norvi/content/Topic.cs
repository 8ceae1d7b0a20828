/*
 * Describes one topic of the catalogue and derives from its codes the text keys, the icon path and
 * whether it belongs to one language or country. Nothing can be set after construction; every
 * constructor but the empty one ends in the one with six parameters. Text keys and the country
 * check rest on one pattern, letters followed by exactly three digits. Topics are equal when code
 * and activity type agree, whatever their position, level or expiry.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text.RegularExpressions;

namespace Norvi.app.topics;

/// <summary>One topic of the catalogue, with what its code tells about it.</summary>
public partial class Topic : IEquatable<Topic>
{
    /// <summary>The letters of a code whose topic is about the countries of one language.</summary>
    public const string CountrySpecificPrefix = "cs";

    public Topic() { }

    public Topic(Norvi.shared.models.Topic dto)
        : this(
            dto.SortOrder,
            dto.TopicCode,
            ActivityTypeUtility.Parse(dto.ActivityType),
            dto.PhraseCode,
            dto.Expiry,
            dto.GroupingLevel)
    {
        // Warns only if the type can't be told and the sender didn't itself name it "unknown"; the
        // topic is made either way.
        if (ActivityTypeUtility.IsUnknown(ActivityType) && dto.ActivityType != nameof(eActivityType.unknown))
            Log.Warning("got invalid value for topic activity type: " + dto.ActivityType);
    }

    /// <summary>Makes a topic anew of which only the code is known.</summary>
    public Topic(int zID, string zCode, eActivityType zActivityType)
        : this(zID, zCode, zActivityType, "pk_topic_" + LettersOf(zCode)) { }

    public Topic(int zID, string zCode, eActivityType zActivityType, string zPhraseCode)
        : this(zID, zCode, zActivityType, zPhraseCode, null, null) { }

    public Topic(int zID, string zCode, eActivityType zActivityType, string zPhraseCode, int? zGrouping)
        : this(zID, zCode, zActivityType, zPhraseCode, null, zGrouping) { }

    public Topic(int zID, string? zCode, eActivityType zActivityType, string? zPhraseCode, DateTime? zExpiry, int? zGroupingLevel)
    {
        SortOrder = zID;
        Grouping = zGroupingLevel;
        ActivityType = zActivityType;
        Expiry = zExpiry;
        TopicCode = zCode;
        PhraseCode = zPhraseCode;
    }

    /// <summary>
    /// Compares positions alone: two different topics at the same position give 0, so a sorted set
    /// using this would keep just one of them.
    /// </summary>
    public static IComparer<Topic> SortOrderComparer { get; } =
        Comparer<Topic>.Create((x, y) => x.SortOrder.CompareTo(y.SortOrder));

    /// <summary>Takes topics with the same <see cref="TopicKey"/> for the same topic.</summary>
    public static IEqualityComparer<Topic?> KeyEquality { get; } = new KeyComparer();

    /// <summary>The position within the category.</summary>
    public int SortOrder { get; }

    /// <summary>The level within a lesson plan; null where the category is none.</summary>
    public int? Grouping { get; }

    public eActivityType ActivityType { get; }
    public DateTime? Expiry { get; }
    public string? TopicCode { get; }

    /// <summary>Phrase key of the title.</summary>
    public string? PhraseCode { get; }

    public bool IsLanguageDependent => TopicCode is { Length: >= 3 } code && code[^3..].All(char.IsAsciiDigit);

    /// <summary>The code with "###" in place of the number of the language.</summary>
    public string? LanguageIndependentTopicCode =>
        IsLanguageDependent ? LanguageDependentPattern().Replace(TopicCode!, "$1###") : TopicCode;

    public bool IsCountrySpecificTopic => TryGetCountry(out _);

    public bool IsAlphabetTopic => TopicCode?.StartsWith("alphabet", StringComparison.Ordinal) == true;

    /// <summary>
    /// Decided by the phrase code; the topic code plays no part.
    /// </summary>
    public bool IsQuiz => Norvi.shared.models.Topic.IsQuiz(PhraseCode);

    /// <summary>
    /// Languages share one description, so the number is dropped: "alphabet012" gives
    /// "pk_topic_description_alphabet". A code that doesn't fit the pattern is kept whole, and null
    /// counts as empty.
    /// </summary>
    public string TopicDescriptionPhraseCode => "pk_topic_description_" + LettersOf(TopicCode);

    public string GetIconResourcesPath()
    {
        // Must come first, since a country topic takes its language's icon whatever its activity
        // type: "cs007" leads to the icon named "7".
        if (TryGetCountry(out var language)) return IconPaths.LANGUAGE_ICON_PATH + language.TrimStart('0');

        var folder = ActivityType switch
        {
            eActivityType.vpa => IconPaths.VIDEO_TOPIC_ICON_PATH,
            eActivityType.va => IconPaths.TOPIC_ICON_PATH,
            _ => "",
        };
        // A quiz has its icon under its phrase code; other topics share one across languages, so
        // "alphabet012" looks for "alphabet###".
        return folder + (IsQuiz ? PhraseCode : LanguageIndependentTopicCode);
    }

    /// <summary>
    /// A null code equals only another null code here, whereas KeyEquality also takes null and ""
    /// for the same.
    /// </summary>
    public bool Equals(Topic? zOther) => zOther is not null && TopicCode == zOther.TopicCode && ActivityType == zOther.ActivityType;

    /// <summary>
    /// Requires the very same runtime type, as the class can be derived from.
    /// </summary>
    public override bool Equals(object? zObj) => zObj?.GetType() == GetType() && Equals((Topic)zObj);

    /// <summary>
    /// Must use the same fields as Equals, or hashed collections would miss equal topics.
    /// </summary>
    public override int GetHashCode() => unchecked((TopicCode?.GetHashCode() ?? 0) * 397) ^ (int)ActivityType;

    private static string LettersOf(string? code) => LanguageDependentPattern().Replace(code ?? "", "$1");

    private bool TryGetCountry([NotNullWhen(true)] out string? language)
    {
        // Without a match the groups are empty text, which differs from the prefix, so the result
        // is null. "cs007" yields "007", its zeros still in place.
        var match = LanguageDependentPattern().Match(TopicCode ?? "");
        language = match.Groups[1].Value == CountrySpecificPrefix ? match.Groups[2].Value : null;
        return language is not null;
    }

    [GeneratedRegex("^([a-zA-Z]+)([0-9]{3})$")]
    private static partial Regex LanguageDependentPattern();

    private sealed class KeyComparer : IEqualityComparer<Topic?>
    {
        /// <summary>
        /// Two nulls are equal, and null equals no topic; this keeps null away from the TopicKey
        /// constructor, which reads the topic's properties.
        /// </summary>
        public bool Equals(Topic? a, Topic? b) =>
            a is null || b is null ? ReferenceEquals(a, b) : new TopicKey(a).Equals(new TopicKey(b));

        public int GetHashCode(Topic? topic) => topic is null ? 0 : new TopicKey(topic).GetHashCode();
    }
}
