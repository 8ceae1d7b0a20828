using System.Collections;
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.util.video;

/// <summary>A video topic in one language, as the tools open it. Whatever fails in it is logged.</summary>
internal sealed class VideoTopic(string topicCode, Language language) : IDisposable
{
    private TopicLoader? loader;
    private bool isOver;

    /// <summary>The phrases and their times, once they have been read.</summary>
    public PhraseDatabase? Database { get; private set; }

    /// <summary>A routine that ends when the phrases are there, or never will be.</summary>
    /// <param name="translations">Further languages to read them in.</param>
    public IEnumerator Load(params Language[] translations)
    {
        Attempt(() =>
        {
            var context = new TopicContext(eActivityType.vpa, topicCode, language) { VideoClipType = eVideoClipType.dialogue };
            loader = new TopicLoader(context);
            loader.AddHandler<PhraseDatabase>(created => Read(created, [language, .. translations]));
            loader.AddHandler<TopicLoaderError>(created => Fail(created.Exception!));
            RootServices.Scheduler.StartCoroutine(loader.Initialize());
            Log.Message($"initialized topicloader for {context}");
        });
        while (Database is null && !isOver) yield return null;
        if (Database is not null) Log.Message("done loading");
    }

    /// <summary>One of the two videos of the loaded topic; null when it has none of this kind.</summary>
    public VideoAsset? GetVideo(eVideoClipType kind)
    {
        VideoAsset? video = null;
        loader!.AddHandler<VideoAsset>(created =>
        {
            video = created.Asset;
            if (created.Exception is { } fault) Log.Exception(fault);
            else Log.Message($"got video: {video!.Path}");
        });
        Guard.Run(() => loader.CreateVideo($"{topicCode}_{kind}"), $"the {kind} video of {topicCode}");
        return video;
    }

    public void Dispose()
    {
        isOver = true;
        loader?.Cancel();
        loader?.Destroy(Database);
        loader?.Destroy();
        (loader, Database) = (null, null);
    }

    private void Read(AssetCreated<PhraseDatabase> created, Language[] languages)
    {
        Log.Message("got phrase db");
        if (created.Asset is not { } database)
        {
            Fail(created.Exception!);
            return;
        }
        Attempt(() =>
        {
            database.SchemaVersion = 1;
            database.OpenDatabase();
            foreach (var wanted in languages) database.LoadData(true, wanted);
            Database = database;
        });
        database.CloseDatabase();
        if (Database is null) loader!.Destroy(database);
    }

    /// <summary>Topics come from a server, and may be wrong in any way.</summary>
    private void Attempt(Action step) => isOver |= !Guard.Run(step, $"loading {topicCode}");

    private void Fail(Exception fault)
    {
        isOver = true;
        AggregateException.ForInnerExceptions(fault, inner => Log.Exception(inner));
    }
}
