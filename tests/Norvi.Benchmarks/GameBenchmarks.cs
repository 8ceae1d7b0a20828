/*
 * Measures what the screens of two games and a burst of confetti cost, without a graphics card.
 * The two game benchmarks hand their work to EmptyScreen.Use, which starts the application in a
 * temporary folder, runs frames until the home screen has loaded, removes its panels and passes
 * the loop on. They then build the game's UI by hand, in the order load, lay out, update, and time
 * single steps. The confetti needs no started application, so it makes its own loop and scene
 * object.
 */
using System.Diagnostics;
using System.Numerics;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.events.game;
using Norvi.app.system;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Benchmarks;

/// <summary>What 99 of 100 frames take, drawn without a graphics card, while the cards of the easy game are shuffled.</summary>
internal sealed class EasyGameShuffleBenchmark() : Benchmark("EasyGameShuffle", 16, "ms")
{
    private const int Shuffles = 5;

    public override double Measure()
    {
        var times = EmptyScreen.Use(PlayShuffles);
        // With 250 frames the index is 247, which leaves out the two longest; with 100 or fewer it
        // is the last, so the longest frame is the answer.
        return times.Order().ElementAt(times.Count * 99 / 100);
    }

    private static List<double> PlayShuffles(FrameLoop loop)
    {
        var layout = new EasyGameLayout(GameContext.GetContext(Language.British_English, Language.Chinese_Mandarin, false), null);
        using var context = new ActivityUIContext<EasyGameLayout>(layout);
        var screen = new EasyGameUI();
        screen.LoadAllPrefabs(context);
        screen.LayoutPrefabs(context);
        screen.UpdateLayout(layout);
        var pictures = new[] { "animals", "clothes", "fooddrink", "home" };
        for (var card = 0; card < pictures.Length; card++)
            screen.imageBoxPanel.DisplayPhraseTexture(Resources.Load<Sprite>(IconPaths.TOPIC_ICON_PATH + pictures[card]), card, pictures[card]);
        // A second of frames passes untimed, so that what a new screen does when it first appears
        // does not count as shuffling.
        for (var end = Clock.Now + 1; Clock.Now < end;) loop.RunFrame();

        var times = new List<double>();
        for (var shuffle = 0; shuffle < Shuffles; shuffle++) Shuffle(loop, screen.imageBoxPanel, times);
        return times;
    }

    private static void Shuffle(FrameLoop loop, ImageBoxPanel cards, List<double> times)
    {
        // The handler is registered before ShuffleCards, so that the event that ends the loop
        // below cannot be missed.
        using var events = EventQueue.CreateEventRegistry();
        var isDone = false;
        events.RegisterEventHandler<ImageBoxPanelEvent>(_ => isDone = true);
        for (var card = 0; card < cards.ImageBoxCount; card++) cards.SwapSide(false, card);
        cards.ShuffleCards(null);
        // The flag is tested between frames, so the frame in which the event arrives is timed too.
        // Without the event the loop does not end.
        while (!isDone)
        {
            var begun = Stopwatch.GetTimestamp();
            loop.RunFrame();
            times.Add(Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
        }
    }
}

/// <summary>The eleven cards of the memory game's last round are made and laid out.</summary>
internal sealed class BoardBuildBenchmark() : Benchmark("BoardBuild", 16, "ms")
{
    public override double Measure() => EmptyScreen.Use(loop =>
    {
        var layout = new MemoryGameLayout(GameContext.GetContext(Language.British_English, Language.French, false), null);
        layout.SetCardCount(11);
        using var context = new ActivityUIContext<MemoryGameLayout>(layout);
        var screen = new MemoryGameUI();
        screen.LoadAllPrefabs(context);
        screen.LayoutPrefabs(context);
        var times = new List<double>();
        for (var round = 0; round < 40; round++)
        {
            // Work left over from the round before is done here, outside the timed part.
            loop.RunFrame();
            var begun = Stopwatch.GetTimestamp();
            screen.UpdateLayout(context);
            screen.imageBoxPanel.ActivateAllImageBoxes(true);
            Layout.RebuildNow(screen.imageBoxPanel.Object);
            times.Add(Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
        }
        // Index 20 of 40 sorted times, the upper of the two in the middle.
        return times.Order().ElementAt(times.Count / 2);
    });
}

/// <summary>The started application with nothing on its screen, for the screen of a game.</summary>
internal static class EmptyScreen
{
    public static T Use<T>(Func<FrameLoop, T> measure)
    {
        using var folder = new TemporaryFolder();
        Folders.Use(folder.Path);
        using var loop = new FrameLoop(new OffscreenHost());
        StartScenes.Open(null);
        while (ActivityManager.CurrentActivity is not BrowseActivity || LayoutManager.IsLoading) loop.RunFrame();
        LayoutManager.CoreLayout!.RemoveAndDestroyInstalledPanels();
        // Folder and loop are disposed of on return, the loop first, so the result must not need
        // either of them.
        return measure(loop);
    }
}

/// <summary>A frame, drawn without a graphics card, in which 400 pieces of confetti fly.</summary>
internal sealed class ParticlesBenchmark() : Benchmark("particles", 2, "ms")
{
    public override double Measure()
    {
        using var loop = new FrameLoop(new OffscreenHost());
        var area = new SceneObject("area");
        area.Rect.Stretch();
        var particles = area.Add<Particles>();
        area.SetParent(Scene.Root);
        loop.RunFrame();
        // The burst is emitted once, before the timing, so that the median covers frames and not
        // the making of the pieces.
        particles.Emit(new ParticleBurst
        {
            Count = 400,
            From = new Vector2(100, 100),
            Area = new Vector2(1000, 600),
            Life = (1000, 1000),
            Turns = 1,
            Sway = 20,
            Shapes = [ParticleShape.Paper, ParticleShape.Paper, ParticleShape.Disc],
            Colors = [NorviColorPallette.Blue, NorviColorPallette.Crimson, NorviColorPallette.Green],
        });
        return MedianMilliseconds(_ => loop.RunFrame());
    }
}
