/*
 * Times a layout pass over one tall list of rows whose width changes between runs. Measure builds
 * the list from Row, hangs it under the scene root and runs one frame before the timing begins.
 * Each timed run then fits the canvas to another size and calls the layout directly, so no drawing
 * is in the figure.
 */
using System.Numerics;
using Norvi.Engine;

namespace Norvi.Benchmarks;

/// <summary>A full layout of 300 widgets after the window has got another size: rows of pictures and wrapped texts in a list.</summary>
internal sealed class ResizeBenchmark() : Benchmark("resize", 8, "ms")
{
    private const int Widgets = 300;
    private const string Sentence = "Could you tell me where the next train to the coast leaves, and whether there is still time for a cup of coffee and a newspaper before it does?";

    public override double Measure()
    {
        using var loop = new FrameLoop(new OffscreenHost());
        var list = new SceneObject("list")
        {
            Components = { new VerticalGroup { Spacing = 4, ExpandWidth = true }, new ContentFitter { Height = ContentFit.Preferred } },
        };
        // The anchors share y = 1 and span x from 0 to 1, which ties the width of the list to the
        // canvas.
        list.Rect.AnchorMin = new Vector2(0, 1);
        list.Rect.AnchorMax = Vector2.One;
        for (var index = 0; index < Widgets; index++) list.Children.Add(Row(index));
        list.SetParent(Scene.Root);
        loop.RunFrame();

        return MedianMilliseconds(run =>
        {
            // Even runs are 1000 wide and odd ones 700, so neighbouring runs differ in width.
            Canvas.Fit(new Vector2(run % 2 == 0 ? 1000 : 700, 800));
            Layout.Run();
        });
    }

    private static SceneObject Row(int index) => new("row")
    {
        Components = { new HorizontalGroup { Padding = new Padding(8), Spacing = 8 } },
        Children =
        {
            new SceneObject("icon") { Components = { new LayoutElement { MinWidth = 40, PreferredWidth = 40, PreferredHeight = 40 } } },
            new SceneObject("text")
            {
                Components = { new Label { Text = $"{index + 1}. {Sentence}" }, new LayoutElement { FlexibleWidth = 1 } },
            },
        },
    };
}
