/*
 * Builds catalogues from the real source tables into a temporary workplace, serves them with a
 * running service and checks which topics an application started afterwards offers to learners of
 * French. Start writes the pack before it starts the service from it, and both starts use the same
 * device folder, so the second one meets what the first left there and must still show the new
 * topics. Dispose removes both folders.
 */
using Norvi.app.activities.browse;
using Norvi.app.topics;
using Norvi.ContentBuilder;
using Norvi.ContentBuilder.Catalogue;
using Norvi.ContentBuilder.Pack;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Service;
using SourceLanguage = Norvi.ContentBuilder.Tables.Language;
using SourceTopic = Norvi.ContentBuilder.Tables.Topic;

namespace Norvi.Tests.Content;

/// <summary>What the content builder changes in the catalogue reaches whoever has started the program before.</summary>
[Collection(ApplicationTests.Name)]
public sealed class CatalogueUpdateTests : IDisposable
{
    private static readonly Workplace Sources = Workplace.Find();

    private readonly TemporaryFolder repository = new();
    private readonly TemporaryFolder device = new();
    private readonly Workplace place;

    public CatalogueUpdateTests()
    {
        place = new Workplace(repository.Path);
        Directory.CreateDirectory(place.Tool);
    }

    public void Dispose()
    {
        repository.Dispose();
        device.Dispose();
    }

    [Fact]
    public async Task A_data_folder_goes_with_the_topics_of_each_new_pack()
    {
        Assert.Equal(["animals", "places"], await Start("animals", "places"));
        Assert.Equal(["animals", "clothes"], await Start("animals", "clothes"));

        // Deleting the file first makes the comparison count: the build has to write it anew, and
        // the same topics must give the same bytes.
        var bytes = File.ReadAllBytes(Catalogue);
        File.Delete(Catalogue);
        await Build("animals", "clothes");
        Assert.Equal(bytes, File.ReadAllBytes(Catalogue));
    }

    private string Catalogue => Path.Combine(place.Pack, "Resources", "Embedded Core Data.json");

    private Task Build(params string[] topics)
    {
        var listed = SourceTopic.ReadAll(Sources).Where(topic => topics.Contains(topic.Code));
        return new PackBuilder(place, [new CataloguePiece(SourceLanguage.ReadAll(Sources), [.. listed])], _ => { }).Build();
    }

    /// <summary>Builds a catalogue of these topics, starts the application with the service that has it, and tells what learners of French see.</summary>
    private async Task<string[]> Start(params string[] topics)
    {
        await Build(topics);
        await using var service = await RunningService.Start(place.Pack);
        service.Service.SetUp(device["service.json"]);
        using var app = new TestApp(device.Path, online: true);
        app.UntilShown<BrowseActivity>();
        // Sorted by code, so that the expected lists don't depend on the order in which the
        // catalogue has its topics.
        return [.. TopicManager.GetTopicsInLanguage(Language.French).Select(topic => topic.TopicCode!).Order(StringComparer.Ordinal)];
    }
}
