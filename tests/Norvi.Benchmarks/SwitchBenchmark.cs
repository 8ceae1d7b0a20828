/*
 * Plays the change between the home screen and a game at the pace of a 60 Hz window. Measure opens
 * the start scene, waits for home, and then goes to the game and back in rounds. Switch runs the
 * frames of one way and adds them up, and SwitchBothWays keeps the slower way. The two static
 * instances take the same path and differ only in whether Switch returns the sum or the longest
 * frame.
 */
using System.Diagnostics;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.system;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;

namespace Norvi.Benchmarks;

/// <summary>A switch from home to a game or back, whichever takes longer, in frames as a window has them but drawn without a graphics card.</summary>
internal sealed class SwitchBenchmark : Benchmark
{
    private const int Rounds = 9;
    private const double FrameMilliseconds = 1000 / 60.0;

    private readonly bool wantsLongestFrame;

    private SwitchBenchmark(string name, double limit, bool wantsLongestFrame) : base(name, limit, "ms") => this.wantsLongestFrame = wantsLongestFrame;

    /// <summary>From the press to the screen that can be used.</summary>
    public static SwitchBenchmark Whole { get; } = new("switch", 300, wantsLongestFrame: false);

    /// <summary>The longest frame on the way.</summary>
    public static SwitchBenchmark Frame { get; } = new("switch-frame", 80, wantsLongestFrame: true);

    public override double Measure()
    {
        using var folder = new TemporaryFolder();
        Folders.Use(folder.Path);
        using var loop = new FrameLoop(new OffscreenHost());
        try
        {
            StartScenes.Open(null);
            Switch<BrowseActivity>(loop, () => { });
            // This round isn't counted, so the cost of a first visit stays out of the figure.
            SwitchBothWays(loop);
            // Of nine sorted rounds, the element at index 4 is the median.
            return Enumerable.Range(0, Rounds).Select(_ => SwitchBothWays(loop)).Order().ElementAt(Rounds / 2);
        }
        finally
        {
            // The application needs frames to end, so they run on until the loop reports it, also
            // after an exception. Only then are the loop and the folder disposed of.
            App.Quit();
            while (!loop.Ended) loop.RunFrame();
        }
    }

    private double SwitchBothWays(FrameLoop loop)
    {
        var game = Switch<EasyGameActivity>(loop, () => GameUtility.SwitchToGame(GameType.EasyGame, new TopicContext(eActivityType.va, "animals", Language.French)));
        var home = Switch<BrowseActivity>(loop, () => ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>());
        return Math.Max(game, home);
    }

    private double Switch<T>(FrameLoop loop, Action start)
    {
        var (whole, longest) = (0.0, 0.0);
        var work = start;
        do
        {
            // The action that starts the switch counts towards the first frame; afterwards the
            // work is empty.
            var begun = Stopwatch.GetTimestamp();
            work();
            loop.RunFrame();
            var taken = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            work = () => { };
            longest = Math.Max(longest, taken);
            // A frame of 5 ms counts as 16.7 ms in the sum, since a window would wait for the
            // rest, and one of 40 ms counts in full. The longest frame is kept as measured,
            // without the wait.
            whole += Math.Max(taken, FrameMilliseconds);
            if (taken < FrameMilliseconds) Thread.Sleep(TimeSpan.FromMilliseconds(FrameMilliseconds - taken));
        }
        while (ActivityManager.CurrentActivity is not T || LayoutManager.IsLoading);
        return wantsLongestFrame ? longest : whole;
    }
}
