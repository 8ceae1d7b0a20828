/*
 * Checks the binary form in which a catalogue is cached: what ToBuffer writes, FromBuffer must
 * read back, and a buffer that is cut short, damaged or made elsewhere must end in a result or a
 * failed task. Validate is checked beside it, since a buffer can be readable and still lack what a
 * usable catalogue needs. The tests start from a full catalogue, from the small valid one of
 * Minimal or from a buffer put together by hand, and use the run to wait for the reading tasks.
 */
using Google.FlatBuffers;
using Norvi.app.events.api;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.webapi.platform;
using Buffers = NorviDataModel.BinaryBuffers;

namespace Norvi.Tests.Content;

[Collection(ApplicationTests.Name)]
public sealed class CoreDataStoredDataTests : IDisposable
{
    private static readonly Guid Home = Guid.Parse("6f1d0c52-0f4b-4c3e-9a57-1f6f6b2f0a01");

    private readonly TestRun run = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_catalogue_survives_its_cache()
    {
        var expiry = new DateTime(2027, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        var catalogue = new CoreDataStoredData
        {
            Categories = new()
            {
                [7] = [new CoreDataCategory { CategoryPhraseCode = "pk_страна", CategoryGuid = Guid.NewGuid() }],
                [0] =
                [
                    new CoreDataCategory
                    {
                        CategoryPhraseCode = "pk_home",
                        CategoryGuid = Home,
                        Topics =
                        [
                            new Topic
                            {
                                ActivityType = "va", TopicCode = "home", PhraseCode = "pk_topic_home", SortOrder = 2, Expiry = expiry, GroupingLevel = 0,
                                MinimumVersion = "3.1",
                            },
                            new Topic { ActivityType = "vpa", TopicCode = "animals", PhraseCode = "العربية", SortOrder = 1 },
                        ],
                    },
                ],
            },
            Languages = new()
            {
                [19] = new CoreDataLanguage { EnabledTopics = [new TopicKey("vpa", "animals"), new TopicKey("va", "home")] },
                [3] = new CoreDataLanguage(),
            },
            Timestamp = new DateTime(2026, 5, 4, 3, 2, 1, DateTimeKind.Local),
        };

        var read = run.Await(CoreDataStoredData.FromBuffer(catalogue.ToBuffer()));

        // The buffer keeps the ticks but not the kind, and reading gives UTC. SpecifyKind only
        // relabels the local time: 03:02:01 stays 03:02:01, where a conversion would shift it by
        // the zone of the machine.
        catalogue.Timestamp = DateTime.SpecifyKind(catalogue.Timestamp, DateTimeKind.Utc);
        // Language 3 was written without topics and comes back with an empty list, so the expected
        // catalogue gets one too before the two are compared.
        catalogue.Languages[3].EnabledTopics = [];
        // Comparing the JSON covers the whole tree at once, with the non-Latin texts and the order
        // of the lists.
        Assert.Equal(new JsonSerializer().Serialize(catalogue), new JsonSerializer().Serialize(read));
        Assert.Equal(DateTimeKind.Utc, read.Categories![0][0].Topics[0].Expiry!.Value.Kind);
        Assert.True(read.Validate());
    }

    [Fact]
    public void Reading_a_damaged_cache_ends()
    {
        var bytes = Minimal().ToBuffer();
        for (var length = 0; length < bytes.Length; length++) AssertEnds([.. bytes[..length]]);
        for (var position = 0; position < bytes.Length; position++)
        {
            // Lengths and offsets grow far beyond the file.
            var damaged = bytes.ToArray();
            // As the highest byte of a little-endian 32-bit number, 0x7f makes it at least
            // 2,130,706,432 and still positive.
            damaged[position] = 0x7f;
            AssertEnds(damaged);
        }

        // Completion is all that is asked. A failed task passes as well as one with a result, as
        // some changed bytes leave a readable buffer.
        void AssertEnds(byte[] buffer)
        {
            var task = CoreDataStoredData.FromBuffer(buffer);
            run.Until(() => task.IsCompleted);
        }
    }

    /// <summary>
    /// The first row has the identifier in capitals and is read as the same Guid as Home. The
    /// others are refused for an unreadable identifier, a missing one, negative ticks and a key
    /// that occurs twice.
    /// </summary>
    [Theory]
    [InlineData("6F1D0C52-0F4B-4C3E-9A57-1F6F6B2F0A01", 0, 1, false)]
    [InlineData("no identifier", 0, 1, true)]
    [InlineData(null, 0, 1, true)]
    [InlineData("6f1d0c52-0f4b-4c3e-9a57-1f6f6b2f0a01", -5, 1, true)]
    [InlineData("6f1d0c52-0f4b-4c3e-9a57-1f6f6b2f0a01", 0, 2, true)]
    public void A_cache_from_elsewhere_is_read_or_refused_as_a_whole(string? guid, long ticks, int entries, bool refused)
    {
        var builder = new FlatBufferBuilder(64);
        var category = Buffers.CoreDataCategory.CreateCoreDataCategory(builder, category_guidOffset: builder.CreateString(guid));
        var list = Buffers.CategoriesKeyValuePair.CreateCoreDataCategoriesVector(builder, [category]);
        var entry = Buffers.CategoriesKeyValuePair.CreateCategoriesKeyValuePair(builder, 3, list);
        // Repeating one offset gives several entries with the same key 3, which a dictionary can't
        // hold side by side.
        var categories = Buffers.CoreDataStoredData.CreateCategoriesVector(builder, [.. Enumerable.Repeat(entry, entries)]);
        Buffers.CoreDataStoredData.FinishCoreDataStoredDataBuffer(
            builder, Buffers.CoreDataStoredData.CreateCoreDataStoredData(builder, categories, timestamp_ticks: ticks));

        var task = CoreDataStoredData.FromBuffer(builder.SizedByteArray());

        // Nothing waits here, so a refusal has to be in the task by the time FromBuffer returns
        // it.
        Assert.Equal(refused, task.IsFaulted);
        if (refused) return;
        var read = run.Await(task);
        Assert.Equal(Home, Assert.Single(read.Categories![3]).CategoryGuid);
        // No languages were written, which reads as an empty dictionary and not as null. The
        // catalogue can be read but isn't valid.
        Assert.Empty(read.Languages!);
        Assert.False(read.Validate());
    }

    [Fact]
    public void A_catalogue_is_valid_when_all_that_is_walked_is_there()
    {
        Assert.True(Minimal().Validate());
        Assert.False(new CoreDataStoredData().Validate());
        // Each change is made to a fresh catalogue, so that one fault alone must be enough. The
        // last one moves the list from key 0 to key 3: the right side reads it before Remove takes
        // it away, and what is missing afterwards is only the entry for key 0.
        foreach (var damage in new Action<CoreDataStoredData>[]
                 {
                     catalogue => catalogue.Languages!.Clear(),
                     catalogue => catalogue.Languages![3] = null!,
                     catalogue => catalogue.Categories![0] = null!,
                     catalogue => catalogue.Categories![0][0] = null!,
                     catalogue => catalogue.Categories![0][0].Topics = null!,
                     catalogue => (catalogue.Categories![3], _) = (catalogue.Categories[0], catalogue.Categories.Remove(0)),
                 })
        {
            var catalogue = Minimal();
            damage(catalogue);
            Assert.False(catalogue.Validate());
        }
    }

    private static CoreDataStoredData Minimal() => new()
    {
        Categories = new()
        {
            [0] =
            [
                new CoreDataCategory
                {
                    CategoryPhraseCode = "pk_home", CategoryGuid = Home, Topics = [new Topic { ActivityType = "va", TopicCode = "home", PhraseCode = "pk" }],
                },
            ],
        },
        Languages = new() { [3] = new CoreDataLanguage { EnabledTopics = [new TopicKey("va", "home")] } },
    };
}
