/*
 * Measures how much the process grows between the 10th and the 100th visit to a game. Measure
 * plays at once if the runtime setting is in the environment; otherwise it starts this program
 * again with the setting and reads the figure from the line that Program prints. Play makes the
 * visits in one running application, and Visit goes from the home screen through a game and back.
 */
using System.Diagnostics;
using System.Globalization;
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
internal sealed class ManyGamesBenchmark() : Benchmark("games-100", 10, "MB")
{
    /// <summary>
    /// ./run sets it too. Without it the runtime compiles most code a second time during these visits, and keeps 20 MB more; the games
    /// keep nothing.
    /// </summary>
    private const string SecondCompilation = "DOTNET_TC_CallCountingDelayMs";

    private static readonly Language[] Languages = [Language.French, Language.German, Language.Chinese_Mandarin, Language.Russian];
    private static readonly string[] Topics = ["animals", "fooddrink", "starterwords"];

    /// <summary>
    /// The child process finds the variable set and therefore plays, so it does not start another
    /// child.
    /// </summary>
    public override double Measure() => Environment.GetEnvironmentVariable(SecondCompilation) is null ? MeasureApart() : Play();

    /// <summary>The runtime reads its settings only when it starts.</summary>
    private double MeasureApart()
    {
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Norvi.Benchmarks"), [Name]) { RedirectStandardOutput = true };
        start.Environment[SecondCompilation] = "7FFFFFFF";
        using var process = Process.Start(start)!;
        var line = process.StandardOutput.ReadToEnd();
        // The line begins with name, figure and unit, padded with spaces. Without the empty
        // entries the figure is item 1, written with a point in any culture.
        return double.Parse(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)[1], CultureInfo.InvariantCulture);
    }

    private static double Play()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        var early = 0L;
        for (var visit = 1; visit <= 100; visit++)
        {
            // Four languages and three topics give twelve pairs before they repeat: visit 1 is
            // German with "fooddrink", visit 12 French with "animals".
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
        // The snapshot paints the screen, and is disposed of at once so that the pictures do not
        // add to the memory measured.
        app.Host.Snapshot().Dispose();
    }
}
