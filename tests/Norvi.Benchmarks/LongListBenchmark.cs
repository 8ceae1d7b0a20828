/*
 * Fills a scroll list with 1,000 rows, takes the median frame while its position changes, and then
 * checks that the list at rest is no longer drawn.
 */
using System.Numerics;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;

namespace Norvi.Benchmarks;

/// <summary>A frame, drawn without a graphics card, in which a list of 1,000 phrases scrolls. A list that is drawn at rest is over every limit.</summary>
internal sealed class LongListBenchmark() : Benchmark("long-list", 8, "ms")
{
    private const int Rows = 1000;
    private const int FramesToSettle = 60;

    public override double Measure()
    {
        var host = new OffscreenHost();
        using var loop = new FrameLoop(host);
        ListTemplates.Register();
        using var widgets = GameObjectUtils.CreateContext();
        var list = widgets.CreatePrefab<UIScrollList>(ListTemplates.ListPath);
        list.Object.At(new Vector2(.5f), new Vector2(520, 700)).SetParent(Scene.Root);
        var template = widgets.LoadPrefab(ListTemplates.PhraseRowPath)!;
        for (var row = 0; row < Rows; row++)
            widgets.AddPrefabButtonToScrollListWithWebViewText(list.Content, template, $"Phrase number {row}", Language.British_English, row % 3 == 0, null);

        var scrolling = MedianMilliseconds(run =>
        {
            // Each run moves the list a little, from .5 in run 0 to .45 in run 100, so that no
            // frame finds it where it was.
            list.m_ScrollRect.Position = new Vector2(0, .5f - run / 2000f);
            loop.RunFrame();
        });

        for (var frame = 0; frame < FramesToSettle; frame++) loop.RunFrame();
        var drawn = host.DrawnFrames;
        for (var frame = 0; frame < FramesToSettle; frame++) loop.RunFrame();
        // The first 60 frames let the scrolling settle; one more drawing in the next 60 turns the
        // figure into infinity, which no limit allows.
        return host.DrawnFrames == drawn ? scrolling : double.PositiveInfinity;
    }
}
