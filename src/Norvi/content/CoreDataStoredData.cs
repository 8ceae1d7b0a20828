/*
 * Carries the catalogue between a server reply, memory and a FlatBuffers byte array. ToBuffer
 * writes the record from the innermost values outwards, and FromBuffer walks the same structure
 * back into new dictionaries. Paired Write and Read overloads handle categories, topics and keys,
 * so a change to a stored field has to be made on both sides. Reading does not judge the result:
 * CatalogueFiles runs Validate on what comes back before it hands it on.
 */
using Google.FlatBuffers;
using Buffers = NorviDataModel.BinaryBuffers;
using Topic = Norvi.shared.models.Topic;
using TopicKey = Norvi.shared.models.TopicKey;

namespace Norvi.app.events.api;

/// <summary>
/// The catalogue as it is kept between runs, shipped, and handed on after a sign-in: the categories and their topics, and the
/// topics that each language has.
/// </summary>
public sealed class CoreDataStoredData
{
    public CoreDataStoredData() { }

    /// <summary>Takes the catalogue out of a reply whose status is known to be good.</summary>
    public CoreDataStoredData(GetCoreDataAndTopicsResponse response)
    {
        // The outer dictionary is new, but the lists inside are still those of the reply, so a
        // change to one shows in both. A null dictionary in the reply throws here.
        Categories = new Dictionary<long, List<CoreDataCategory>>(response.Categories);
        Languages = new Dictionary<long, CoreDataLanguage>(response.Languages);
        Timestamp = response.Timestamp;
    }

    /// <summary>By language number; what stands under 0 holds for every language without an entry of its own.</summary>
    public Dictionary<long, List<CoreDataCategory>>? Categories { get; set; }

    /// <summary>By language number.</summary>
    public Dictionary<long, CoreDataLanguage>? Languages { get; set; }

    public DateTime Timestamp { get; set; }

    /// <summary>Whether the record can serve as the catalogue.</summary>
    public bool Validate() =>
        Categories is { Count: > 0 } && Languages is { Count: > 0 }
        && Categories.ContainsKey(0)
        && Categories.Values.All(list => list?.All(category => category?.Topics?.All(topic => topic is not null) == true) == true)
        && Languages.Values.All(language => language is not null);

    /// <summary>Reads what <see cref="ToBuffer"/> made, on the main thread, a language at a time.</summary>
    public static async Task<CoreDataStoredData> FromBuffer(byte[] bytes)
    {
        // Wraps the bytes without decoding them, so damage may come to light only in the loops
        // below or when the caller validates.
        var root = Buffers.CoreDataStoredData.GetRootAsCoreDataStoredData(new ByteBuffer(bytes));
        var (categories, languages) = (new Dictionary<long, List<CoreDataCategory>>(), new Dictionary<long, CoreDataLanguage>());
        for (var index = 0; index < root.CategoriesLength; index++)
        {
            // The scope is disposed at the end of the pass, so each language asks for a turn of
            // its own.
            using var scope = await ThrottleTask.BeginScope(ThrottleTaskPriority.High);
            // The index is below the vector's length, so the accessor has an entry to give and its
            // value is not null.
            var entry = root.Categories(index)!.Value;
            // Add throws when a language number appears twice, and CatalogueFiles.Load then
            // deletes the stored catalogue.
            categories.Add(entry.LanguageEnumCode, Read(entry.CoreDataCategoriesLength, position => Read(entry.CoreDataCategories(position)!.Value)));
        }

        for (var index = 0; index < root.LanguagesLength; index++)
        {
            using var scope = await ThrottleTask.BeginScope(ThrottleTaskPriority.High);
            var entry = root.Languages(index)!.Value;
            languages.Add(entry.LanguageEnumCode, new CoreDataLanguage
            {
                EnabledTopics = Read(entry.EnabledTopicsLength, position => Read(entry.EnabledTopics(position)!.Value)),
            });
        }

        return new CoreDataStoredData { Categories = categories, Languages = languages, Timestamp = UtcTime(root.TimestampTicks) };
    }

    public byte[] ToBuffer()
    {
        // 1024 is the starting size in bytes; the builder grows when the catalogue needs more.
        var builder = new FlatBufferBuilder(1024);
        // FlatBuffers lets no string, vector or table begin inside another that is unfinished, so
        // children are written first and their offsets handed to the parent. ToArray makes the
        // writes happen here and not during a later enumeration.
        var categories = Categories!.Select(entry =>
        {
            var list = entry.Value.Select(category => Write(builder, category)).ToArray();
            return Buffers.CategoriesKeyValuePair.CreateCategoriesKeyValuePair(
                builder, entry.Key, Buffers.CategoriesKeyValuePair.CreateCoreDataCategoriesVector(builder, list));
        }).ToArray();
        var languages = Languages!.Select(entry =>
        {
            // A language whose topic list is null is written with an empty one, and comes back
            // with an empty list.
            var keys = (entry.Value.EnabledTopics ?? []).Select(key => Write(builder, key)).ToArray();
            return Buffers.LanguagesKeyValuePair.CreateLanguagesKeyValuePair(
                builder, entry.Key, Buffers.LanguagesKeyValuePair.CreateEnabledTopicsVector(builder, keys));
        }).ToArray();
        var root = Buffers.CoreDataStoredData.CreateCoreDataStoredData(
            builder,
            Buffers.CoreDataStoredData.CreateCategoriesVector(builder, categories),
            Buffers.CoreDataStoredData.CreateLanguagesVector(builder, languages),
            Timestamp.Ticks);
        Buffers.CoreDataStoredData.FinishCoreDataStoredDataBuffer(builder, root);
        return builder.SizedByteArray();
    }

    /// <summary>
    /// Guid.Parse throws on a text that is no GUID, which ends the reading of the whole catalogue.
    /// </summary>
    private static CoreDataCategory Read(Buffers.CoreDataCategory category) => new()
    {
        CategoryPhraseCode = category.CategoryPhraseCode,
        CategoryGuid = Guid.Parse(category.CategoryGuid),
        Topics = Read(category.TopicsLength, position => Read(category.Topics(position)!.Value)),
    };

    /// <summary>
    /// Undoes the markers for missing values: a topic without expiry, grouping level or minimum
    /// version is stored as 0, -1 and an empty text, and comes back with null in all three.
    /// </summary>
    private static Topic Read(Buffers.Topics topic) => new()
    {
        ActivityType = topic.ActivityType,
        TopicCode = topic.TopicCode,
        PhraseCode = topic.PhraseCode,
        SortOrder = topic.SortOrder,
        Expiry = topic.ExpiryTicks == 0 ? null : UtcTime(topic.ExpiryTicks),
        GroupingLevel = topic.GroupingLevel == -1 ? null : topic.GroupingLevel,
        MinimumVersion = topic.MinimumVersion is { Length: > 0 } version ? version : null,
    };

    private static TopicKey Read(Buffers.TopicKey key) => new(key.ActivityType, key.TopicCode);

    /// <summary>No room is made ahead: the length comes from a file that may be damaged.</summary>
    private static List<T> Read<T>(int length, Func<int, T> read)
    {
        var list = new List<T>();
        for (var position = 0; position < length; position++) list.Add(read(position));
        return list;
    }

    private static Offset<Buffers.CoreDataCategory> Write(FlatBufferBuilder builder, CoreDataCategory category)
    {
        var topics = category.Topics.Select(topic => Write(builder, topic)).ToArray();
        return Buffers.CoreDataCategory.CreateCoreDataCategory(
            builder,
            category_phrase_codeOffset: Write(builder, category.CategoryPhraseCode),
            category_guidOffset: Write(builder, category.CategoryGuid.ToString()),
            topicsOffset: Buffers.CoreDataCategory.CreateTopicsVector(builder, topics));
    }

    /// <summary>
    /// Arguments are evaluated before CreateTopics runs, so the texts are finished before the table
    /// begins. An actual grouping level of -1 could not be told from a missing one.
    /// </summary>
    private static Offset<Buffers.Topics> Write(FlatBufferBuilder builder, Topic topic) => Buffers.Topics.CreateTopics(
        builder,
        Write(builder, topic.ActivityType),
        Write(builder, topic.TopicCode),
        Write(builder, topic.PhraseCode),
        topic.SortOrder,
        topic.Expiry?.Ticks ?? 0,
        topic.GroupingLevel ?? -1,
        Write(builder, topic.MinimumVersion ?? ""));

    private static Offset<Buffers.TopicKey> Write(FlatBufferBuilder builder, TopicKey key) =>
        Buffers.TopicKey.CreateTopicKey(builder, Write(builder, key.ActivityType), Write(builder, key.TopicCode));

    /// <summary>Most texts stand in every language: each is written once.</summary>
    private static StringOffset Write(FlatBufferBuilder builder, string? text) =>
        builder.CreateSharedString(text ?? throw new ArgumentNullException(nameof(text), "A catalogue with a missing text cannot be stored."));

    /// <summary>
    /// Ticks carry no kind: the result is marked as UTC without conversion, so the time written has
    /// to be UTC already.
    /// </summary>
    private static DateTime UtcTime(long ticks) => new(ticks, DateTimeKind.Utc);
}
