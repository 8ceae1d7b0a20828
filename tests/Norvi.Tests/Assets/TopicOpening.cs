using Norvi.app.assetmanagement;
using Norvi.app.database;
using Norvi.app.system;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Assets;

/// <summary>A loader at work, as a game starts it, and what it has told.</summary>
internal sealed class TopicOpening
{
    public TopicOpening(IActivityContext context)
    {
        Loader = new TopicLoader(context);
        Loader.AddHandler<Bundle>(result => Bundles.Add(result.Key));
        Loader.AddHandler<TopicLoaderError>(result => Errors.Add(result.Exception!));
        Loader.AddHandler<PhraseDatabase>(Databases.Add);
        Routine = RootServices.Scheduler.Run(Loader.Initialize());
    }

    public TopicLoader Loader { get; }
    public Task Routine { get; }
    public List<string> Bundles { get; } = [];
    public List<Exception> Errors { get; } = [];
    public List<AssetCreated<PhraseDatabase>> Databases { get; } = [];

    /// <summary>"open", "no topic" for an error report and "no bundle" for a failed database; a word for each thing told.</summary>
    public string Told => string.Join(
        ", ", Errors.Select(_ => "no topic").Concat(Databases.Select(database => database.Asset is null ? "no bundle" : "open")));

    /// <summary>Waits for the first word, and a while longer for a second one.</summary>
    public static TopicOpening Run(TestRun run, IActivityContext context)
    {
        var opening = new TopicOpening(context);
        run.Until(() => opening.Told.Length > 0, what: $"A word about {context}");
        run.Pass(1);
        run.Await(opening.Routine);
        return opening;
    }
}
