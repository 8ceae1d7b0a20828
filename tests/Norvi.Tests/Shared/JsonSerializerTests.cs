/*
 * Fixes the exact JSON that the project's serializer writes and the texts it accepts or refuses.
 * Sample has a member for each kind of value under test, and the constants Full and Empty hold its
 * expected text with and without content. Records are written, compared as text, read back and
 * written again, so a change in either direction shows. Dates get the most attention, because
 * their kind decides whether they may be written and how they are read. Further tests cover null,
 * empty and damaged input and the Base64 form.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using Norvi.shared.models;
using JsonSerializer = Norvi.util.webapi.platform.JsonSerializer;

namespace Norvi.Tests.Shared;

public class JsonSerializerTests
{
    private readonly JsonSerializer serializer = new();

    /// <summary>
    /// The half second shows whether fractions survive, and the UTC kind is what a plain DateTime
    /// member needs to be written.
    /// </summary>
    private static readonly DateTime Moment = new(2019, 5, 2, 10, 11, 12, 500, DateTimeKind.Utc);

    public class Sample
    {
        public string? Text { get; set; }
        public long Number { get; set; }
        public double Fraction { get; set; }
        public Guid Id { get; set; }
        public DateTime Date { get; set; }
        public DateTime? MaybeDate { get; set; }
        public DateTimeOffset Offset { get; set; }
        public TimeSpan Span { get; set; }
        public Language Language { get; set; }
        [JsonConverter(typeof(JsonStringEnumConverter))] public Language LanguageName { get; set; }
        [JsonPropertyName("pc")] public int? Renamed { get; set; }
        /// <summary>
        /// Neither written nor read: the JSON constants do not mention it, and a value sent for it
        /// is ignored.
        /// </summary>
        [JsonIgnore] public string Hidden { get; set; } = "hidden";
        public List<string> List { get; set; } = [];
        public Dictionary<long, bool> ByNumber { get; set; } = [];
        public Dictionary<Language, float> ByLanguage { get; set; } = [];
        /// <summary>
        /// There is no setter, so reading has to add to the existing set. The item made here shows
        /// whether the set was kept or replaced.
        /// </summary>
        public HashSet<Item> Set { get; } = [new("made")];
        /// <summary>
        /// A public field, not a property, which System.Text.Json leaves out unless it is told to
        /// include fields.
        /// </summary>
        public bool Field;
    }

    public record Item(string Name);

    /// <summary>
    /// Broken over lines only for reading, the breaks being removed before use. The Number lies
    /// just beyond 2^53, where a double can no longer hold every whole number, so a detour through
    /// double would change it.
    /// </summary>
    private const string Full = """
        {"Text":"İı <é> + \"ß\"","Number":-9007199254740993,"Fraction":1.5,"Id":"0f8fad5b-d9cb-469f-a165-70867728950e",
        "Date":"2019-05-02T10:11:12.5000000Z","MaybeDate":"2019-05-02T10:11:12.5Z","Offset":"2019-05-02T10:11:12.5000000+02:00",
        "Span":"-1.02:03:04.5000000","Language":7,"LanguageName":"Jèrriais","pc":12,"List":["i","I"],"ByNumber":{"-44":true},
        "ByLanguage":{"French":0.25,"Guaraní":1},"Set":[{"Name":"made"},{"Name":"read"}],"Field":true}
        """;

    /// <summary>
    /// NaN has no JSON number and is written as a string. The default date passes although its kind
    /// is not UTC, an exception to the rule that other such dates are refused.
    /// </summary>
    private const string Empty = """
        {"Text":null,"Number":0,"Fraction":"NaN","Id":"00000000-0000-0000-0000-000000000000",
        "Date":"0001-01-01T00:00:00.0000000","MaybeDate":null,"Offset":"0001-01-01T00:00:00.0000000+00:00",
        "Span":"00:00:00","Language":0,"LanguageName":"Unknown","pc":null,"List":[],"ByNumber":{},"ByLanguage":{},
        "Set":[{"Name":"made"}],"Field":false}
        """;

    private static Sample MakeFull()
    {
        var record = new Sample
        {
            Text = "İı <é> + \"ß\"",
            Number = -9007199254740993,
            Fraction = 1.5,
            Id = new Guid("0f8fad5b-d9cb-469f-a165-70867728950e"),
            Date = Moment,
            MaybeDate = Moment,
            Offset = new DateTimeOffset(2019, 5, 2, 10, 11, 12, 500, TimeSpan.FromHours(2)),
            Span = -new TimeSpan(1, 2, 3, 4, 500),
            Language = Language.Russian,
            LanguageName = Language.Jèrriais,
            Renamed = 12,
            List = ["i", "I"],
            ByNumber = { [-44] = true },
            ByLanguage = { [Language.French] = 0.25f, [Language.Guaraní] = 1 },
            Field = true,
        };
        // Added here because Set cannot be assigned in the initializer above.
        record.Set.Add(new Item("read"));
        return record;
    }

    [Theory]
    [InlineData("")]
    [InlineData("th-TH")]
    [InlineData("tr-TR")]
    public void Every_kind_of_member_has_one_text_in_every_culture(string culture)
    {
        // Thai culture would change the years and Turkish culture the case of "i", so the same
        // text in these cultures shows that neither is used.
        CultureInfo.CurrentCulture = new CultureInfo(culture);

        foreach (var (record, lines) in new[] { (MakeFull(), Full), (new Sample { Fraction = double.NaN }, Empty) })
        {
            var text = lines.ReplaceLineEndings("");
            Assert.Equal(text, serializer.Serialize(record));
            // Reading adds "made" to a set that already holds it. Item is a record and compares by
            // value, so it is not doubled, and the second text equals the first.
            var read = serializer.Deserialize<Sample>(text)!;
            Assert.Equal(text, serializer.Serialize(read));
            // Equality of DateTime ignores the kind, so the kind is compared separately.
            Assert.Equal((record.Date, record.Date.Kind), (read.Date, read.Date.Kind));
        }
    }

    [Fact]
    public void Missing_unknown_null_and_differently_written_members_leave_a_usable_record()
    {
        // A null for a collection leaves the member's initial value in place, so callers can go
        // through the lists without a check for null. The unknown "Other" is skipped.
        var read = serializer.Deserialize<Sample>("""{"text":"t","List":null,"ByNumber":null,"Set":null,"Hidden":"x","Other":[{}]}""")!;

        Assert.Equal("t", read.Text);
        Assert.Equal("hidden", read.Hidden);
        Assert.Empty(read.List);
        Assert.Empty(read.ByNumber);
        Assert.Equal(new Item("made"), Assert.Single(read.Set));
    }

    [Theory]
    [InlineData("2019-05-02T10:11:12Z", DateTimeKind.Utc)]
    [InlineData("2019-05-02T10:11:12", DateTimeKind.Unspecified)]
    [InlineData("2019-05-02T10:11:12.5+00:00", DateTimeKind.Local)]
    public void Dates_keep_the_kind_that_their_text_gives(string text, DateTimeKind kind)
    {
        // Read by the Thai calendar, the year 2019 would become 1476, which the check of the year
        // would reveal.
        CultureInfo.CurrentCulture = new CultureInfo("th-TH");

        var read = serializer.Deserialize<Sample>($$"""{"Date":"{{text}}","MaybeDate":"{{text}}"}""")!;

        // A text with an offset gives a local date even where the offset is zero. Only "Z" gives
        // UTC, and a text without a zone stays unspecified.
        Assert.Equal((kind, 2019), (read.Date.Kind, read.Date.Year));
        Assert.Equal(read.Date, read.MaybeDate);
        Assert.Equal(kind, read.MaybeDate!.Value.Kind);
    }

    [Theory]
    [InlineData(DateTimeKind.Local)]
    [InlineData(DateTimeKind.Unspecified)]
    public void A_date_that_is_not_UTC_is_not_written_unless_it_may_be_missing(DateTimeKind kind)
    {
        // SpecifyKind changes the label and not the clock time, so the kind is the only reason for
        // the refusal.
        var date = DateTime.SpecifyKind(Moment, kind);

        var fault = Assert.Throws<JsonException>(() => serializer.Serialize(new Sample { Date = date }));

        Assert.Equal($"DateTime instance '{date:o}' has a DateTimeKind of {kind}, expecting Utc", fault.Message);
        // The nullable member accepts the same date. Only the start of the text is compared,
        // because what follows depends on the kind and the local zone.
        Assert.Contains("2019-05-02T10:11:12.5", serializer.Serialize(new Sample { MaybeDate = date }));
    }

    /// <summary>
    /// A row holds the text, the expected error type and a part of its message. An item of the
    /// wrong shape inside Set gives an InvalidCastException, unlike the other rows. The last row
    /// opens 65 levels, one more than the 64 allowed.
    /// </summary>
    public static TheoryData<string, Type, string> Unreadable() => new()
    {
        { """{"Date":"soon"}""", typeof(JsonException), "Failed to parse 'soon' as DateTime using DateTimeStyles.RoundtripKind" },
        { """{"Date":null}""", typeof(JsonException), "Failed to parse '' as DateTime using DateTimeStyles.RoundtripKind" },
        { """{"MaybeDate":"soon"}""", typeof(JsonException), "MaybeDate" },
        { """{"Offset":"soon"}""", typeof(JsonException), "Unable to parse soon into a DateTimeOffset" },
        { """{"Span":"soon"}""", typeof(JsonException), "Unable to parse soon into a TimeSpan" },
        { """{"Span":5}""", typeof(JsonException), "Date deserialization requires a string, not Number" },
        { """{"Number":null}""", typeof(JsonException), "Number" },
        { """{"Set":["text"]}""", typeof(InvalidCastException), "Item" },
        { """{"Set":{}}""", typeof(InvalidCastException), "Item" },
        { """{"Text":"cut""", typeof(JsonException), "" },
        { "<html>", typeof(JsonException), "" },
        { new string('[', 65), typeof(JsonException), "64" },
    };

    [Theory]
    [MemberData(nameof(Unreadable))]
    public void Unreadable_text_is_an_error_of_the_caller(string text, Type error, string message)
    {
        // Text that begins with '[' is read as a JsonElement, so that it fails by its depth and
        // not because Sample is no array. The first character is looked at directly, so a row must
        // not be empty.
        var fault = Record.Exception(() => text[0] == '[' ? serializer.Deserialize<JsonElement>(text) : serializer.Deserialize<Sample>(text));

        // Subclasses are accepted, as System.Text.Json may throw a more special kind of
        // JsonException.
        Assert.IsType(error, fault, exactMatch: false);
        Assert.Contains(message, fault.Message);
    }

    public class Bundle
    {
        /// <summary>
        /// The converter applies to this member only, so the wider choice of date forms does not
        /// reach dates elsewhere.
        /// </summary>
        [JsonConverter(typeof(Norvi.util.webapi.platform.DateConverterDefault))] public DateTime Produced { get; set; }
    }

    [Theory]
    [InlineData("2019-05-02T10:11:12Z")]
    [InlineData("2019-05-02 10:11:12")]
    [InlineData("Thu, 02 May 2019 10:11:12 GMT")]
    [InlineData("05/02/2019 10:11:12")]
    public void General_dates_are_read_where_a_member_asks_for_it(string text)
    {
        CultureInfo.CurrentCulture = new CultureInfo("th-TH");

        // Only the day is compared, since some of the texts name no zone and their hour in UTC may
        // depend on the machine.
        Assert.Equal(new DateTime(2019, 5, 2), serializer.Deserialize<Bundle>($$"""{"Produced":"{{text}}"}""")!.Produced.ToUniversalTime().Date);
    }

    [Fact]
    public void Nothing_stays_nothing()
    {
        Assert.Null(serializer.Serialize<Sample>(null));
        Assert.Null(serializer.Deserialize<Sample>(""));
        Assert.Null(serializer.Deserialize<Sample>(null));
        // A value type has no null, so empty text gives its default.
        Assert.Equal(0, serializer.Deserialize<int>(""));
        Assert.Null(serializer.SerializeToBase64<Sample>(null));

        serializer.Encoding = null;
        // Empty input returns before the encoding is needed, whereas writing checks the encoding
        // first and fails even for null.
        Assert.Null(serializer.DeserializeFromBase64<Sample>(""));
        var fault = Assert.Throws<NullReferenceException>(() => serializer.SerializeToBase64<Sample>(null));
        Assert.Equal("Encoding property cannot be null.", fault.Message);
        Assert.Throws<NullReferenceException>(() => serializer.DeserializeFromBase64<Sample>("e30="));
    }

    [Fact]
    public void Base64_holds_the_text_in_UTF8_without_a_mark()
    {
        // The text ["é"] has six bytes in UTF-8 and so eight Base64 characters. A byte order mark
        // would add three bytes and make it twelve.
        Assert.Equal("WyLDqSJd", serializer.SerializeToBase64(new[] { "é" }));
        Assert.Equal(["é"], serializer.DeserializeFromBase64<string[]>("WyLDqSJd")!);
    }
}
