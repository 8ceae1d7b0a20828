/*
 * Finds the longest frame while the home screen goes to a language's page and back, with a large
 * made-up catalogue. Measure starts the application, waits for the home screen, saves the
 * catalogue, reloads the core data and waits again. One untimed round then fills the pools, and
 * the median of five more is the figure. The RunUntil overloads drive all of this, since nothing
 * moves on unless frames are run.
 */
using System.Diagnostics;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.events.api;
using Norvi.app.events.browse;
using Norvi.app.system;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.tasks;
using Topic = Norvi.shared.models.Topic;
using TopicKey = Norvi.shared.models.TopicKey;

namespace Norvi.Benchmarks;

/// <summary>The longest frame while the home screen builds a list of 273 languages and a page of 175 topics, all from pools.</summary>
internal sealed class HomePagesBenchmark() : Benchmark("home-pages", 80, "ms")
{
    private const int Topics = 175;
    private const int Rounds = 5;

    /// <summary>As many as there are numbers for; a few of them stand for no language.</summary>
    private static readonly Language[] AllLanguages = [.. Enum.GetValues<Language>().Where(language => language > Language.Unknown).Take(273)];

    public override double Measure()
    {
        using var folder = new TemporaryFolder();
        Folders.Use(folder.Path);
        using var loop = new FrameLoop(new OffscreenHost());
        try
        {
            StartScenes.Open(null);
            RunUntil(loop, () => ActivityManager.CurrentActivity is BrowseActivity && IsBuilt());
            RunUntil(loop, CatalogueFiles.Save(Catalogue(), Guid.Empty));
            RunUntil(loop, TopicManager.LoadCoreData(forceReload: false));
            RunUntil(loop, IsBuilt);

            // The pools are full after the first round.
            OpenAndLeave(loop);
            var icons = CountIcons();
            // Each round answers its longest frame; index 2 of the five sorted answers is their
            // median.
            var longest = Enumerable.Range(0, Rounds).Select(_ => OpenAndLeave(loop)).Order().ElementAt(Rounds / 2);
            // The figure holds only if the pools sufficed, so a changed number of icons is an
            // error and not a slow result.
            return CountIcons() == icons ? longest : throw new InvalidOperationException("Icons were made though there were enough.");
        }
        finally
        {
            // Quitting takes frames too, so the loop runs until it has ended, also after a
            // failure, and only then is it disposed of.
            App.Quit();
            while (!loop.Ended) loop.RunFrame();
        }
    }

    private static double OpenAndLeave(FrameLoop loop)
    {
        EventQueue.SendEvent(new BrowseActivityButtonEvent(Language.French));
        var page = RunUntil(loop, IsBuilt);
        ActivityManager.CurrentActivity!.GoBack();
        // The way back builds the list of languages again, so the worse of the two directions
        // counts.
        return Math.Max(page, RunUntil(loop, IsBuilt));
    }

    private static bool IsBuilt() => ActivityManager.CurrentActivity is { Refresh.IsCompleted: true } && !LayoutManager.IsLoading;

    /// <summary>
    /// Inactive icons count as well; otherwise the number would change with what is shown and not
    /// only with what is made.
    /// </summary>
    private static int CountIcons() => Scene.Root.FindAll<BrowserIcon>(inactiveToo: true).Count();

    private static void RunUntil(FrameLoop loop, Task work)
    {
        RunUntil(loop, () => work.IsCompleted);
        // The task is complete by now, so this does not block; it throws the exception of a task
        // that failed.
        work.GetAwaiter().GetResult();
    }

    /// <summary>Answers how long the longest frame worked.</summary>
    private static double RunUntil(FrameLoop loop, Func<bool> condition)
    {
        var longest = 0.0;
        // A frame runs before the first test. Just after an event is sent the old page still
        // counts as built, and testing first would end the wait at once with 0.
        do
        {
            var begun = Stopwatch.GetTimestamp();
            loop.RunFrame();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
        }
        while (!condition());
        return longest;
    }

    private static CoreDataStoredData Catalogue()
    {
        const string name = "pk_topic_animals";
        var topics = Enumerable.Range(0, Topics)
            .Select(number => new Topic { ActivityType = "va", TopicCode = $"animals{number:d3}", PhraseCode = name, SortOrder = number })
            .ToList();
        // The topics share one phrase code and differ in number: number 7 becomes "animals007"
        // with sort order 7. All languages share one entry that enables every topic.
        var category = new CoreDataCategory { CategoryPhraseCode = "pk_cat_business", CategoryGuid = Guid.NewGuid(), Topics = topics };
        var language = new CoreDataLanguage { EnabledTopics = [.. topics.Select(TopicKey.ForTopic)] };
        return new CoreDataStoredData
        {
            Timestamp = new DateTime(2100, 1, 1),
            Categories = new() { [0] = [category] },
            Languages = AllLanguages.ToDictionary(number => (long)number, _ => language),
        };
    }
}
