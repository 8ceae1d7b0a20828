using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.events.browse;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.tasks;

namespace Norvi.Benchmarks;

/// <summary>Resident memory after 100 painted visits to a game, in four languages, less that after 10.</summary>
internal sealed class ManyGamesBenchmark() : Benchmark("games-100", 20, "MB")
{
    private static readonly Language[] Languages = [Language.French, Language.German, Language.Chinese_Mandarin, Language.Russian];
    private static readonly string[] Topics = ["animals", "fooddrink", "starterwords"];

    public override double Measure()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        var early = 0L;
        for (var visit = 1; visit <= 100; visit++)
        {
            Visit(app, Languages[visit % Languages.Length], Topics[visit % Topics.Length]);
            if (visit == 10) early = Environment.WorkingSet;
        }
        return (Environment.WorkingSet - early) / (double)(1 << 20);
    }

    private static void Visit(TestApp app, Language language, string topic)
    {
        EventQueue.SendEvent(new BrowseActivityButtonEvent(language));
        Look(app);
        GameUtility.SwitchToGame(GameType.EasyGame, new TopicContext(eActivityType.va, topic, language)).RunWithoutAwait();
        app.UntilShown<EasyGameActivity>();
        Look(app);
        app.Click("StartGameButton");
        Look(app);
        Look(app);
        ActivityManager.CurrentActivity!.GoBack();
        app.UntilShown<BrowseActivity>();
        Look(app);
    }

    private static void Look(TestApp app)
    {
        app.Pass(1);
        app.Until(() => !LayoutManager.IsLoading);
        app.Host.Snapshot().Dispose();
    }
}
