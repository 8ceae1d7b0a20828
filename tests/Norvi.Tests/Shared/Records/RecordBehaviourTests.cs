/*
 * Covers what the exchanged records do beyond holding data: surviving a JSON round trip, filling
 * in missing lists, deriving flags and results, and comparing by value. One test finds the record
 * types by reflection, so a new type in that namespace is included without being listed. The
 * others build or read single records and check the rule that callers depend on.
 */
using Norvi.shared.models;
using Norvi.util.webapi.platform;
using static Norvi.shared.models.CreateUserResponse;

namespace Norvi.Tests.Shared.Records;

public class RecordBehaviourTests
{
    private readonly JsonSerializer serializer = new();

    [Fact]
    public void Every_record_can_be_written_and_read()
    {
        // Only types with a public parameterless constructor are taken, because the test creates
        // them without arguments. Enums, static classes and generic types drop out here.
        var records = typeof(Topic).Assembly.GetExportedTypes()
            .Where(type => type.Namespace == typeof(Topic).Namespace && !type.ContainsGenericParameters)
            .Where(type => type.GetConstructor([]) is not null && !type.IsAssignableTo(typeof(Attribute)));

        Assert.All(records, type =>
        {
            var text = serializer.Serialize(Activator.CreateInstance(type));
            // The method is looked up by name alone, so a second public Deserialize overload would
            // make the lookup ambiguous and throw.
            var read = typeof(JsonSerializer).GetMethod(nameof(JsonSerializer.Deserialize))!
                .MakeGenericMethod(type).Invoke(serializer, [text]);
            // Comparing the two texts avoids the need for value equality on each record.
            Assert.Equal(text, serializer.Serialize(read));
        });
    }

    [Fact]
    public void Lists_that_a_sign_in_lacks_bring_nothing_new()
    {
        // Answers is null in the text and AchievementStats is absent. Both must end up empty,
        // which a property initialiser alone would not achieve, since an explicit null overwrites
        // it.
        var data = serializer.Deserialize<AuthenticatedUserData>("""
            {"Answers":null,"Notifications":{"Notifications":null},"Scores":{"ScoreRecords":null}}
            """)!;

        Assert.Empty(data.Answers);
        Assert.Empty(data.AchievementStats);
        Assert.Empty(data.Notifications!.Notifications);
        Assert.Empty(data.Scores!.ScoreRecords);
    }

    [Fact]
    public void A_new_account_joins_the_mailing_list_unless_told_otherwise()
    {
        Assert.Contains(
            "\"MailingListConsent\":null,\"AddUserToMailingList\":true", serializer.Serialize(new CreateUserRequest()));
    }

    /// <summary>
    /// Both conditions are needed: the Success code and a number. Otherwise the out value is -1,
    /// even when a number came with an error code.
    /// </summary>
    [Theory]
    [InlineData(CreateUserErrorCode.Success, 7L, true, 7)]
    [InlineData(CreateUserErrorCode.Success, null, false, -1)]
    [InlineData(CreateUserErrorCode.EmailInUse, 7L, false, -1)]
    public void An_account_was_created_when_it_has_a_number(CreateUserErrorCode code, long? number, bool created, long expected)
    {
        var text = serializer.Serialize(new CreateDetailedUserResponse(number, "ana@example.org", new() { ErrorCode = code }));
        var response = serializer.Deserialize<CreateDetailedUserResponse>(text)!;

        Assert.Equal((created, expected), (response.IsSuccess(out var userID), userID));
    }

    /// <summary>
    /// Null and empty both count as not given. A user name switches the other two filters off,
    /// while region and group can apply together.
    /// </summary>
    [Theory]
    [InlineData("ana", "north", "7b", true, false, false)]
    [InlineData("", "north", "7b", false, true, true)]
    [InlineData(null, "", "7b", false, false, true)]
    public void A_user_name_goes_before_region_and_group(
        string? username, string? region, string? group, bool byUsername, bool byRegion, bool byGroup)
    {
        var request = new ReadUserScoresForOrganisationRequest { Username = username, Region = region, Group = group };

        Assert.Equal((byUsername, byRegion, byGroup), (request.FilterByUsername, request.FilterByRegion, request.FilterByGroup));
    }

    [Fact]
    public void A_topic_is_known_by_type_and_code_alone()
    {
        Topic topic = new() { ActivityType = "va", TopicCode = "food1", SortOrder = 1 };
        HashSet<Topic> topics = new(new TopicKeyComparer()) { topic };

        Assert.Contains(new Topic { ActivityType = "va", TopicCode = "food1", SortOrder = 2 }, topics);
        Assert.DoesNotContain(new Topic { ActivityType = "va", TopicCode = "Food1" }, topics);
        // Reading a TopicKey from JSON yields its default value although the text names both
        // parts, so a key can't be restored this way.
        Assert.Equal(default, serializer.Deserialize<TopicKey>("""{"ActivityType":"va","TopicCode":"food1"}"""));
    }

    [Fact]
    public void Phrase_searches_are_equal_by_value()
    {
        // Each call builds a new instance, so the sets below hold one item only if Equals and
        // GetHashCode both work on values, including those of the nested AssetUrl.
        static SearchPhrasesRequest Search() =>
            new() { QueryPhrase = "hello", SourceLang = 2, TargetLang = 3, QueryLang = 2, AudioFormat = "mp3" };

        static PhraseSearchResult Found() => new() { PhraseCode = "pk_hello", AssetUrl = new() { ImageUrl = "a.jpg" } };

        Assert.Equal("hello232mp3", Search().ToString());
        Assert.Single(new HashSet<object> { Search(), Search() });
        Assert.Single(new HashSet<object> { Found(), Found() });
        Assert.NotEqual(Found(), Found() with { AssetUrl = null });
    }

    /// <summary>
    /// The DateTime constructor throws for ticks below zero or past its maximum, so such values
    /// have to be clamped first.
    /// </summary>
    [Fact]
    public void A_server_time_outside_the_calendar_is_its_nearest_end()
    {
        Assert.Equal(DateTime.MinValue, new ServerTimeResponse { ServerTicks = -5 }.ServerDateTime);
        Assert.Equal(DateTime.MaxValue, new ServerTimeResponse { ServerTicks = long.MaxValue }.ServerDateTime);
    }

    /// <summary>
    /// "/Facebook/" is appended to the site address before the whole is escaped, which turns ":"
    /// into %3A and "/" into %2F.
    /// </summary>
    [Fact]
    public void The_browser_sign_in_returns_to_the_page_it_came_from()
    {
        Assert.Equal(
            "https://www.facebook.com/v2.9/dialog/oauth?client_id=12&redirect_uri=https%3A%2F%2Fnorvi.example%2FFacebook%2F",
            FacebookUtility.CreateWebLoginURL("https://norvi.example", "12"));
    }
}
