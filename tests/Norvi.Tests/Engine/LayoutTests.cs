/*
 * Checks the layout engine by building small scene trees below the shared Scene.Root, stepping
 * frames through a TestRun and comparing the sizes that come out. Most trees come from Column, a
 * vertical group with a fitter, and a WrappingText inside it gets higher as it gets narrower. That
 * makes widths count before heights, which is what the expected numbers rest on. OnSize reports
 * size changes back to a test, so that it can change the tree again while the layout is still at
 * work.
 */
using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

/// <summary>When the layout works, and when it does not.</summary>
[Collection(ApplicationTests.Name)]
public sealed class LayoutTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each starts with its own
    /// run and Dispose ends it.
    /// </summary>
    private readonly TestRun run = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_text_that_wraps_makes_everything_around_it_grow()
    {
        var text = new WrappingText { Area = 18_000 };
        var column = Column(text, new LayoutElement { PreferredWidth = 50, PreferredHeight = 30 });
        // The outer column sets no heights: it has to ask what the inner one will make of its own.
        var outer = Column();
        outer.Get<VerticalGroup>()!.ControlHeight = false;
        outer.Children.Add(column);
        outer.Children.Add(new SceneObject("last") { Rect = { SizeDelta = new Vector2(10, 40) } });
        outer.Rect.Place(new Vector2(0, 1), new Vector2(220, 1));
        outer.SetParent(Scene.Root);
        run.NextFrame();
        // Of the 200 that the outer margins leave, the column's own margins leave 180 to the text.
        // 18,000 / 180 gives 100 lines of height, and 100 + 10 spacing + 30 + 20 margin makes 160.
        Assert.Equal(new Vector2(200, 160), column.Rect.Size);
        Assert.Equal(new Rect(10, 10, 50, 30), column.Children[1].Rect.InParent);
        // The height is 160 for the column, 10 spacing, 40 for the last object and 20 margin.
        Assert.Equal(new Vector2(220, 230), outer.Rect.Size);
        Assert.Equal(10, outer.Children[1].Rect.InParent.Y);

        outer.Rect.SetLength(0, 120);
        run.NextFrame();
        // Narrowing must travel down before heights travel up: the text gets 120 - 20 - 20 = 80,
        // so it needs 18,000 / 80 = 225. The column becomes 285 high and the outer one 285 + 70 =
        // 355.
        Assert.Equal(new Vector2(120, 355), outer.Rect.Size);

        // A change while it sleeps counts when it wakes.
        column.ActiveSelf = false;
        run.NextFrame();
        // A sleeping child costs neither its height nor the spacing next to it, so 40 + 20 remain.
        Assert.Equal(60, outer.Rect.Height);
        text.Area = 800;
        column.ActiveSelf = true;
        run.NextFrame();
        // The new area gives the text 800 / 80 = 10, the column 70, and the outer one 70 + 10 + 40
        // + 20.
        Assert.Equal(140, outer.Rect.Height);
    }

    /// <summary>The outer object passes only its new height on, to a text whose width is still to come.</summary>
    [Fact]
    public void A_text_that_comes_while_the_room_around_it_grows_knows_its_lines()
    {
        var card = Column();
        var panel = new SceneObject("panel") { Components = { new LayoutElement { FlexibleHeight = 1 } }, Children = { card } };
        var footer = new SceneObject("footer") { Components = { new LayoutElement { MinHeight = 50 } } };
        var screen = new SceneObject("screen") { Components = { new VerticalGroup { ExpandWidth = true } }, Children = { panel, footer } };
        screen.Rect.SizeDelta = new Vector2(500, 500);
        card.Rect.Place(new Vector2(.5f), new Vector2(320, 1));
        screen.SetParent(Scene.Root);
        run.NextFrame();

        // Without the footer the panel takes over its room and grows in height alone, in the same
        // frame in which the text arrives.
        footer.ActiveSelf = false;
        card.Children.Add(new SceneObject("text") { Components = { new WrappingText { Area = 30_000 } } });
        run.NextFrame();
        // The text has 300 between the margins, so 30,000 / 300 = 100, and the margins add 20. A
        // height asked for before the width was known would come out differently.
        Assert.Equal(new Vector2(320, 120), card.Rect.Size);
    }

    [Fact]
    public void Nothing_is_measured_at_rest_or_while_contents_only_move()
    {
        var text = new WrappingText { Area = 100 };
        var content = Column(text);
        content.SetParent(Scene.Root);
        run.NextFrame();
        var asked = text.Asked;
        // The range leaves the engine some freedom in how often it asks during the first layout.
        // What counts below is that the number then stands still.
        Assert.InRange(asked, 2, 4);

        for (var frame = 0; frame < 20; frame++)
        {
            // Moving the content changes its position but no size, so the text must not be asked
            // again.
            content.Rect.Position += new Vector2(0, 0.1f * frame);
            run.NextFrame();
        }
        Assert.Equal(asked, text.Asked);
    }

    [Fact]
    public void A_layout_that_comes_out_the_same_draws_nothing()
    {
        var column = Column(new WrappingText { Area = 100 });
        column.SetParent(Scene.Root);
        run.Frames(2);
        var drawn = run.Host.DrawnFrames;
        for (var frame = 0; frame < 5; frame++)
        {
            // Each setter call changes a value, yet the spacing is back at 10 before the frame
            // comes. The layout may run again, but equal results must not cause a drawing.
            column.Get<VerticalGroup>()!.Spacing = 0;
            column.Get<VerticalGroup>()!.Spacing = 10;
            run.NextFrame();
        }
        Assert.Equal(drawn, run.Host.DrawnFrames);
        column.Children[0].Destroy();
        run.Frames(5);
        // Removing the text changes the picture once, so five frames draw one more time and then
        // rest.
        Assert.Equal(drawn + 1, run.Host.DrawnFrames);
    }

    [Fact]
    public void An_object_can_be_put_at_a_place_of_the_window_below_turned_and_scaled_parents()
    {
        var card = new SceneObject("card") { Rect = { Pivot = new Vector2(0.2f, 1) } };
        var board = new SceneObject("board") { Rect = { Rotation = 30, Scale = new Vector2(2, 0.5f) }, Children = { card } };
        // Different anchors let the card's size depend on its parent, so the setter has to reckon
        // with the anchors and the pivot as well as with turn and scale.
        card.Rect.AnchorMax = Vector2.One;
        board.SetParent(Scene.Root);
        card.Rect.WorldPosition = new Vector2(300, 200);
        Assert.Equal(0, Vector2.Distance(new Vector2(300, 200), card.Rect.WorldPosition), 0.01f);

        board.Rect.Scale = Vector2.Zero;
        // A parent scaled to zero has no inverse, so no local position could lead to this place.
        // The card must keep its old one, which shows once the scale is back.
        card.Rect.WorldPosition = Vector2.One;
        board.Rect.Scale = new Vector2(2, 0.5f);
        Assert.Equal(0, Vector2.Distance(new Vector2(300, 200), card.Rect.WorldPosition), 0.01f);
    }

    [Fact]
    public void A_size_is_told_once_and_what_follows_from_it_is_done_in_the_same_frame()
    {
        var told = new List<Vector2>();
        var half = new SceneObject("half") { Components = { new LayoutElement { PreferredHeight = 10 } } };
        var column = Column();
        column.Children.Add(half);
        column.Rect.Stretch();
        column.Components.Add(new OnSize(size =>
        {
            told.Add(size);
            // This runs while the layout is under way and makes part of it outdated again. The
            // child must follow within the same frame, without the column being told a second
            // time.
            half.Get<LayoutElement>()!.PreferredWidth = size.X / 2;
        }));
        // The fitter would set the column's height from its contents, while here the size has to
        // come from the stretched anchors alone.
        column.Get<ContentFitter>()!.Enabled = false;
        column.SetParent(Scene.Root);
        run.NextFrame();
        run.NextFrame();
        Assert.Equal(640, half.Rect.Width);

        run.Host.Resize(800, 800);
        run.NextFrame();
        // One report belongs to the first layout and one to the new window size. The idle second
        // frame added none.
        Assert.Equal(2, told.Count);
        Assert.Equal(told[1].X / 2, half.Rect.Width, 0.001f);
    }

    [Fact]
    public void A_layout_that_never_settles_is_given_up_with_one_warning()
    {
        var calls = 0;
        var restless = new SceneObject("restless");
        restless.Components.Add(new OnSize(size =>
        {
            calls++;
            // Each report makes the object one larger, which causes the next report, so this would
            // go on without end if the engine did not stop after a number of rounds.
            restless.Rect.SizeDelta = size + Vector2.One;
        }));
        restless.SetParent(Scene.Root);
        run.NextFrame();
        Assert.InRange(calls, 8, 9);
        for (var frame = 0; frame < 5; frame++) run.NextFrame();
        // The later frames must not take the loop up again, so the count stays within the same
        // bounds.
        Assert.InRange(calls, 8, 9);
        Assert.Contains("restless", Assert.Single(run.Entries, entry => entry.Kind == LogKind.Warning).Message);
    }

    [Fact]
    public void Sizes_can_be_had_at_once_also_below_an_object_that_arranges_nothing()
    {
        var text = new WrappingText { Area = 1000 };
        var column = Column(text);
        column.Rect.SizeDelta = new Vector2(120, 0);
        var panel = new SceneObject("panel") { Children = { column } };
        panel.SetParent(Scene.Root);
        Layout.RebuildNow(panel);
        // No frame has run yet, so the height comes from the call itself: 1000 / (120 - 20) = 10,
        // plus 20 margin. With the doubled area below it is 20 + 20.
        Assert.Equal(30, column.Rect.Height);

        run.NextFrame();
        text.Area = 2000;
        Layout.RebuildNow(panel);
        Assert.Equal(40, column.Rect.Height);
    }

    /// <summary>
    /// The frame ends up 300 × 400: 320 less the margins, and its preferred height. With ratio 2
    /// the picture's own 100 gives 50, and its own 30 gives 60. Fitting in takes the full width,
    /// 300 × 150, and enveloping takes the full height, 800 × 400. The last one is right only if
    /// the fitter works after the frame's height is known.
    /// </summary>
    [Theory]
    [InlineData(AspectMode.WidthControlsHeight, 100, 50)]
    [InlineData(AspectMode.HeightControlsWidth, 60, 30)]
    [InlineData(AspectMode.FitInParent, 300, 150)]
    [InlineData(AspectMode.EnvelopeParent, 800, 400)]
    public void A_fixed_aspect_ratio_holds_also_where_the_height_comes_last(AspectMode mode, float width, float height)
    {
        var picture = new SceneObject("picture")
        {
            Rect = { SizeDelta = new Vector2(100, 30) },
            Components = { new AspectFitter { Mode = mode, Ratio = 2 } },
        };
        var frame = new SceneObject("frame") { Children = { picture }, Components = { new LayoutElement { PreferredHeight = 400 } } };
        var column = Column();
        column.Get<VerticalGroup>()!.ExpandWidth = true;
        column.Rect.SizeDelta = new Vector2(320, 1);
        column.Children.Add(frame);
        column.SetParent(Scene.Root);
        run.NextFrame();
        Assert.Equal(new Vector2(width, height), picture.Rect.Size);
    }

    /// <summary>A column with a margin of 10, as high as its contents.</summary>
    private static SceneObject Column(params Component[] contents)
    {
        // Each content gets an object of its own, so Children[i] belongs to the i-th argument. The
        // width is left to the caller, as the fitter sets the height alone.
        var column = new SceneObject("column")
        {
            Components = { new VerticalGroup { Spacing = 10, Padding = new Padding(10) }, new ContentFitter { Height = ContentFit.Preferred } },
        };
        foreach (var content in contents) column.Children.Add(new SceneObject("content") { Components = { content } });
        return column;
    }

    private sealed class OnSize(Action<Vector2> tell) : Component
    {
        /// <summary>
        /// The call goes straight to the test's code, so whatever that changes happens inside the
        /// engine's notification.
        /// </summary>
        protected override void OnRectChanged() => tell(Rect.Size);
    }
}
