/*
 * Checks how a topic derives its icon path and text keys from its code and activity type, when two
 * topics count as the same, and how a service record or a category is turned into what the
 * application shows. The tests build Topic, TopicKey and Category directly and compare plain
 * values, so they need no files and no running application.
 */
using Norvi.app.topics;
using Norvi.shared.models;
using Topic = Norvi.app.topics.Topic;
using TopicKey = Norvi.app.topics.TopicKey;

namespace Norvi.Tests.Content;

public class TopicTests
{
    /// <summary>
    /// A code of small letters and three digits has the digits replaced by ###, as animals044 gives
    /// animals###, while a_b044 and 44 stay whole. For cs the icon takes the number without leading
    /// zeros, so 044 ends in 44 and 000 in nothing. CS044 gets an ordinary topic icon, so the case
    /// of the letters matters. The activity type changes only the folder of the icon.
    /// </summary>
    [Theory]
    [InlineData("cs044", eActivityType.va, "cs###", "LanguageIcons/44", "pk_topic_description_cs")]
    [InlineData("cs000", eActivityType.va, "cs###", "LanguageIcons/", "pk_topic_description_cs")]
    [InlineData("animals044", eActivityType.va, "animals###", "TopicIcons/animals###", "pk_topic_description_animals")]
    [InlineData("animals044", eActivityType.vpa, "animals###", "VideoTopicIcons/animals###", "pk_topic_description_animals")]
    [InlineData("animals044", eActivityType.pa, "animals###", "animals###", "pk_topic_description_animals")]
    [InlineData("quiztwo", eActivityType.va, "quiztwo", "TopicIcons/pk_topic_quiztwo", "pk_topic_description_quiztwo")]
    [InlineData("a_b044", eActivityType.va, "a_b044", "TopicIcons/a_b044", "pk_topic_description_a_b044")]
    [InlineData("CS044", eActivityType.va, "CS###", "TopicIcons/CS###", "pk_topic_description_CS")]
    [InlineData("44", eActivityType.va, "44", "TopicIcons/44", "pk_topic_description_44")]
    public void A_code_tells_where_a_topic_has_its_texts_and_icon(
        string code, eActivityType activityType, string independentCode, string icon, string description)
    {
        var topic = new Topic(1, code, activityType);

        Assert.Equal(independentCode, topic.LanguageIndependentTopicCode);
        Assert.Equal(icon, topic.GetIconResourcesPath());
        Assert.Equal(description, topic.TopicDescriptionPhraseCode);
        // The title key is the description key without its middle part: pk_topic_description_cs
        // gives pk_topic_cs.
        Assert.Equal(description.Replace("description_", ""), topic.PhraseCode);
    }

    [Fact]
    public void Topics_with_one_code_and_type_are_one_topic()
    {
        var first = new Topic(1, "animals", eActivityType.va);
        // Copying the characters makes a separate string object, so equality has to come from the
        // text and not from the reference.
        var second = new Topic(2, new string("animals".ToCharArray()), eActivityType.va);
        var video = new Topic(0, "animals", eActivityType.vpa);

        Assert.Equal(first, second);
        Assert.NotEqual(first, video);
        Assert.Equal(2, new HashSet<Topic?>([first, second, video], Topic.KeyEquality).Count);
        // The first constructor argument decides the order, so video with 0 comes before 1 and 2.
        Assert.Equal([video, first, second], new[] { second, video, first }.Order(Topic.SortOrderComparer));
        Assert.Equal(new TopicKey("", eActivityType.va), new TopicKey(null, eActivityType.va));
        // The shared key takes the type as text and before the code, the other way round from the
        // key above.
        Assert.Equal(new TopicKey(first), new TopicKey(new shared.models.TopicKey("va", "animals")));
    }

    [Fact]
    public void A_record_of_the_service_becomes_a_topic()
    {
        var expiry = new DateTime(2027, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        var topic = new Topic(new shared.models.Topic
        {
            ActivityType = "VPA",
            TopicCode = "alphabet007",
            PhraseCode = "pk_title",
            SortOrder = 5,
            Expiry = expiry,
            GroupingLevel = 2,
        });

        // The capitals in VPA match no activity type, and the result is unknown rather than an
        // exception.
        Assert.Equal(eActivityType.unknown, topic.ActivityType);
        // The phrase code given by the record wins over the one that would be derived from
        // alphabet007.
        Assert.Equal(("pk_title", 5, expiry, 2), (topic.PhraseCode, topic.SortOrder, topic.Expiry, topic.Grouping));
        Assert.True(topic.IsAlphabetTopic);
    }

    [Fact]
    public void Categories_have_their_icons()
    {
        // The digit after level becomes the end of the icon name; a key without a level, or no key
        // at all, gives null.
        Assert.Equal("UIAtlas/CategoryIcon-2", new Category("pk_cat_level2", Guid.Empty).GetIconResourcePath());
        Assert.Null(new Category("pk_other", Guid.Empty).GetIconResourcePath());
        Assert.Null(new Category().GetIconResourcePath());
    }
}
