using System.Diagnostics;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.util.fonts;
using Norvi.util.tasks;
using static Norvi.app.ui.TemplateParts;
using Preset = Norvi.app.ui.DynamicLayoutIntData.Preset;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.Benchmarks;

/// <summary>The root layout with many icons as a screen has them: a button with a coloured picture and a name, sized for the device.</summary>
internal abstract class FrameBenchmark(string name, double limit) : Benchmark(name, limit, "ms")
{
    protected const string IconPath = "icon";
    private const int Icons = 300;

    /// <summary>Starts the root layout. The caller ends the loop.</summary>
    protected static FrameLoop Begin()
    {
        var loop = new FrameLoop(new OffscreenHost());
        FrameTemplates.Register();
        Templates.Register(IconPath, Icon);
        Scene.Root.Children.Add(new SceneObject("services") { Components = { new FontManager() } });
        LayoutManager.InstallLayout();
        for (var frame = 0; frame < 3; frame++) loop.RunFrame();
        return loop;
    }

    /// <summary>Fills the screen and waits until the overlay has gone.</summary>
    protected static void ShowIcons(FrameLoop loop, IGameObjectContext context)
    {
        var layout = LayoutManager.CoreLayout!;
        var grid = Filling("grid", [new GridGroup { CellSize = new(50, 40) }]);
        layout.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, grid);
        for (var index = 0; index < Icons; index++) layout.AttachGameObjectToParent(grid, context.CreatePrefab<SceneObject>(IconPath));
        Refresh(loop);
        for (var end = Clock.Now + 0.6; Clock.Now < end;) loop.RunFrame();
    }

    /// <summary>Runs a full refresh and answers how long its longest frame worked.</summary>
    protected static double Refresh(FrameLoop loop) => LongestFrame(loop, () => DynamicUIManager.UpdateUIElements(true));

    /// <summary>Runs frames until the work is done. What it does when it starts counts as a frame.</summary>
    protected static double LongestFrame(FrameLoop loop, Func<Task> start)
    {
        var work = Task.CompletedTask;
        var longest = Time(() => work = start());
        while (!work.IsCompleted) longest = Math.Max(longest, Time(loop.RunFrame));
        work.GetAwaiter().GetResult();
        return longest;

        static double Time(Action action)
        {
            var begun = Stopwatch.GetTimestamp();
            action();
            return Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
        }
    }

    private static SceneObject Icon() => Part(IconPath,
        [
            new Button(),
            new Panel { Corners = Look.CardCorners },
            new StateTint(),
            new LayoutElement(),
            new DynamicElementSize { m_Preset = Preset.Circular_Icon_Browser, m_AdjustWidth = true, m_AdjustHeight = true },
        ],
        Part("picture", [Picture("UIAtlas/Book"), new ColourTintElement()]).At(new(.5f, 1), new(24)),
        Part("name", Text(TextPreset.Small, DynamicTextAlignment.Centered, text: "Icon")).At(new(.5f, 0), new(50, 14)));
}

/// <summary>The longest frame of a full refresh over 300 styled widgets, each of whose texts gets another size.</summary>
internal sealed class RefreshBenchmark() : FrameBenchmark("refresh", 25)
{
    public override double Measure()
    {
        using var loop = Begin();
        using var context = GameObjectUtils.CreateContext();
        ShowIcons(loop, context);
        return Enumerable.Range(0, 20).Select(run =>
        {
            UserDataManager.UserProfileData.SetFontSizeSetting((UserProfileData.FontSizeSetting)(run % 3));
            return Refresh(loop);
        }).Order().ElementAt(10);
    }
}

/// <summary>A frame with 300 visible icons in which nothing changes.</summary>
internal sealed class IdleIconsBenchmark() : FrameBenchmark("idle-icons", 2)
{
    public override double Measure()
    {
        using var loop = Begin();
        using var context = GameObjectUtils.CreateContext();
        ShowIcons(loop, context);
        return MedianMilliseconds(_ => loop.RunFrame());
    }
}

/// <summary>The longest frame while 175 widgets are reserved, less what one of them costs, which no budget can divide.</summary>
internal sealed class PoolBenchmark() : FrameBenchmark("pool", 16)
{
    public override double Measure()
    {
        using var loop = Begin();
        using var context = GameObjectUtils.CreateContext();
        var template = context.CreatePrefab<Button>(IconPath);
        var pool = new ElementPool<Button>(template, "icons", 1.25f);
        return LongestFrame(loop, () => pool.Reserve(ThrottleTaskPriority.Medium, 175)) - MedianMilliseconds(_ => template.Object.Copy(), runs: 20);
    }
}
