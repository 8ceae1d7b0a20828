/*
 * Drives a ScrollView with simulated presses, moves and wheel steps, and reads the result from
 * where its contents lie. The constructor builds the view, its clipping window and ten button
 * rows, and lets one frame lay them out, so tests start at the top. Gone is 0 there and 700 at the
 * end, as 1000 of contents pass through a window of 300. A Position of 1 stands for the top and 0
 * for the end. Rows report their clicks to a shared list, which shows whether a drag was mistaken
 * for a click.
 */
using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using static Norvi.Tests.Engine.InputScene;

namespace Norvi.Tests.Engine;

/// <summary>A view of 200 × 300 onto ten rows of 100.</summary>
[Collection(ApplicationTests.Name)]
public sealed class ScrollViewTests : IDisposable
{
    private readonly InputScene scene = new(400, 300);
    private readonly ScrollView view = new();
    private readonly SceneObject content = new("Content")
    {
        Components = { new VerticalGroup { ExpandWidth = true }, new ContentFitter { Height = ContentFit.Preferred } },
    };
    private readonly List<string> clicked = [];

    public ScrollViewTests()
    {
        // Both anchors lie on the window's upper edge and the pivot is the upper left corner, so
        // the contents hang from the top, take the window's width and grow downwards.
        content.Rect.AnchorMin = new Vector2(0, 1);
        content.Rect.AnchorMax = Vector2.One;
        content.Rect.Pivot = new Vector2(0, 1);
        (content.Rect.OffsetMin, content.Rect.OffsetMax) = (new Vector2(0, -10), Vector2.Zero);
        for (var index = 0; index < 10; index++) content.Children.Add(Row($"row {index}"));

        var window = Box("window", 0, 0, 200, 300, new Clip());
        window.Children.Add(content);
        var outer = Box("view", 0, 0, 200, 300);
        outer.Children.Add(window);
        outer.Components.Add(view);
        scene.Add(outer);
        // Lets the groups and the fitter work once; before that the contents do not have their
        // height of 1000.
        scene.NextFrame();
    }

    public void Dispose() => scene.Dispose();

    /// <summary>How far the view has gone down.</summary>
    private float Gone => content.Rect.InParent.Top - 300;

    [Fact]
    public void A_drag_that_starts_on_a_button_scrolls_and_clicks_nothing()
    {
        // Without inertia the contents stay where the drag leaves them, so the distance can be
        // checked exactly.
        view.Inertia = false;
        scene.DragThrough(new Vector2(50, 150), new Vector2(50, 190), new Vector2(50, 250));
        Assert.Equal(100, Gone, 0.01f);
        Assert.Empty(clicked);
        // After 100 of scrolling, row 1 fills the upper third of the window, from 200 to 300.
        scene.Click(50, 290);
        Assert.Equal(["row 1"], clicked);
    }

    [Theory]
    [InlineData(ScrollMovement.Elastic, true)]
    [InlineData(ScrollMovement.Elastic, false)]
    [InlineData(ScrollMovement.Clamped, true)]
    public void Beyond_an_end_the_contents_come_back_exactly_and_rest(ScrollMovement movement, bool inertia)
    {
        (view.Movement, view.Inertia) = (movement, inertia);
        // Pulls the contents 150 down although they are at their top, and keeps the button
        // pressed.
        scene.Send(new PointerPressed(new Vector2(50, 250), PointerButton.Primary, true), new PointerMoved(new Vector2(50, 100)));
        Assert.Equal(movement == ScrollMovement.Elastic, Gone < -30);
        // Even an elastic view follows less far than the pointer went.
        Assert.True(Gone > -150);
        scene.Send(new PointerPressed(new Vector2(50, 100), PointerButton.Primary, false));
        scene.Pass(1.5);
        // Compared without tolerance: the contents must land on the end itself and not merely come
        // near it.
        Assert.Equal(0, Gone);
        Assert.False(view.IsMoving);

        var drawn = scene.Host.DrawnFrames;
        scene.Pass(0.2);
        // At rest the view asks for no more drawing, so the count of frames stands still.
        Assert.Equal(drawn, scene.Host.DrawnFrames);
    }

    [Fact]
    public void A_flick_runs_on_and_a_press_stops_it()
    {
        // Ten points, 15 apart, from 50 up to 185, so the pointer is still moving when it lets go.
        scene.DragThrough([.. Enumerable.Range(0, 10).Select(step => new Vector2(50, 50 + step * 15))]);
        var letGo = Gone;
        scene.Pass(0.1);
        Assert.True(Gone > letGo + 20);
        scene.Send(new PointerPressed(new Vector2(50, 50), PointerButton.Primary, true));
        var stopped = Gone;
        scene.Pass(0.2);
        Assert.Equal(stopped, Gone);
    }

    /// <summary>
    /// One step is 40, so two steps down give 80. A hundred would give 4000 and stop at the end,
    /// 700. Steps up from the top change nothing.
    /// </summary>
    [Theory]
    [InlineData(-2, 80)]
    [InlineData(-100, 700)]
    [InlineData(3, 0)]
    public void The_wheel_moves_the_contents_by_whole_steps_within_their_ends(float steps, float gone)
    {
        scene.Send(new PointerScrolled(new Vector2(50, 50), new Vector2(0, steps)));
        scene.Pass(1);
        Assert.Equal(gone, Gone, 0.01f);
    }

    /// <summary>
    /// A drag of 20 across and 3 up moves just the strip, and one of 3 across and 20 up moves just
    /// the page. The smaller part of the movement is dropped.
    /// </summary>
    [Theory]
    [InlineData(-20, 3, 0, 20)]
    [InlineData(3, 20, 20, 0)]
    public void A_strip_in_a_page_takes_only_what_goes_its_way(float x, float y, float page, float strip)
    {
        var inner = new ScrollView { Horizontal = true, Vertical = false, Inertia = false };
        view.Inertia = false;
        var row = content.Children[0];
        var wide = Box("Content", 0, 0, 500, 100, new Button());
        wide.Rect.Pivot = Vector2.Zero;
        row.Children.Add(wide);
        row.Components.Add(inner);
        scene.NextFrame();
        scene.DragThrough(new Vector2(50, 250), new Vector2(50 + x, 250 + y));
        // The strip's contents move to a negative x as they scroll, hence the changed sign.
        Assert.Equal((page, strip), (MathF.Round(Gone), -MathF.Round(wide.Rect.InParent.X)));
        // The pointer is over the strip, which does not scroll up or down, so the wheel step
        // passes on to the page.
        scene.Send(new PointerScrolled(new Vector2(50, 290), new Vector2(0, -1)));
        scene.Pass(1);
        Assert.Equal(page + 40, Gone, 0.01f);
    }

    [Fact]
    public void Scrolling_lays_nothing_out_again()
    {
        var watch = new LayoutWatch();
        content.Components.Add(watch);
        scene.NextFrame();
        // Adding the watch causes a layout of its own, so counting starts after that frame.
        watch.Arranged = 0;
        view.Position = new Vector2(0, 0.5f);
        scene.NextFrame();
        // Half of the 700 that can be scrolled.
        Assert.Equal(350, Gone, 0.01f);
        Assert.Equal(0, watch.Arranged);
    }

    [Fact]
    public void Across_its_way_a_view_leaves_the_contents_where_they_are()
    {
        (content.Rect.OffsetMin, content.Rect.OffsetMax) = (content.Rect.OffsetMin with { X = 30 }, content.Rect.OffsetMax with { X = -10 });
        scene.NextFrame();
        // The drag also goes 30 to the right, but the contents must keep their left edge at 30 and
        // their width of 200 - 30 - 10 = 160.
        scene.DragThrough(new Vector2(50, 50), new Vector2(80, 150));
        scene.Pass(1);
        Assert.Equal((30, 160), (content.Rect.InParent.X, content.Rect.Width));
    }

    [Fact]
    public void Contents_that_shrink_leave_no_gap_in_the_frame_that_shows_them()
    {
        view.Position = Vector2.Zero;
        // Goes backwards, so that the indices still to come stay right as rows leave the list.
        // Five rows are 500 high, which puts the end at 200, and the same frame has to show that.
        for (var index = 9; index >= 5; index--) content.Children[index].Destroy();
        scene.NextFrame();
        Assert.Equal(200, Gone, 0.01f);
        for (var index = 4; index >= 1; index--) content.Children[index].Destroy();
        scene.NextFrame();
        Assert.Equal(0, Gone, 0.01f);
    }

    [Fact]
    public void A_bar_follows_and_leads()
    {
        var bar = new ScrollBar { Upright = true };
        var line = Box("bar", 200, 0, 20, 300, bar);
        line.Children.Add(Box("Handle", 0, 0, 20, 0));
        // The bar is handed over while the view is off, so the two must be linked when the view is
        // enabled again.
        view.Enabled = false;
        view.VerticalBar = bar;
        scene.Add(line);
        view.Enabled = true;
        Focus.Current = content.Children[0];
        view.Position = new Vector2(0, 1);
        scene.NextFrame();
        // The window shows 300 of 1000.
        Assert.Equal(0.3f, bar.Size, 0.001f);

        // The handle covers the upper 90 of 300. Half its way is 105.
        scene.DragThrough(new Vector2(210, 280), new Vector2(210, 175));
        Assert.Equal(0.5f, bar.Value, 0.01f);
        // Dragging the bar must not take the focus from the row.
        Assert.Same(content.Children[0], Focus.Current);
        Assert.Equal(350, Gone, 2f);
        view.Position = Vector2.Zero;
        // Read without a frame in between: the bar follows a new position at once.
        Assert.Equal(0, bar.Value);

        for (var index = 9; index >= 1; index--) content.Children[index].Destroy();
        scene.NextFrame();
        // One row of 100 fits into the window, so there is nothing to scroll and the bar's object
        // is switched off.
        Assert.False(line.ActiveSelf);
    }

    [Fact]
    public void Rows_change_places_when_taken_by_their_handles()
    {
        var list = new ReorderableList { Draggable = false };
        var moves = new List<(int, int)>();
        list.Reordered += (from, to) => moves.Add((from, to));
        content.Components.Add(list);
        view.Inertia = false;

        // The list is not draggable yet, so this drag scrolls the view by 20.
        scene.DragThrough(new Vector2(50, 250), new Vector2(50, 270));
        Assert.Equal(20, Gone, 0.01f);
        view.Position = Vector2.One;

        // From the first row, taken by its handle, to where the third is.
        content.Children[0].Components.Add(new Handle(list));
        // The third row spans 0 to 100, so letting go at 45 drops the first row in its place.
        scene.DragThrough(new Vector2(50, 250), new Vector2(50, 200), new Vector2(50, 130), new Vector2(50, 45));
        scene.NextFrame();
        Assert.Equal([(0, 2)], moves);
        Assert.Equal(["row 1", "row 2", "row 0", "row 3"], content.Children.Take(4).Select(row => row.Name));
        Assert.False(list.Draggable);
        // Nothing that the drag may have put between the rows is left behind.
        Assert.Equal(10, content.Children.Count);
        // Measured from the bottom of the contents: 1000 less the three rows down to its lower
        // edge.
        Assert.Equal(700, content.Children[2].Rect.InParent.Y, 0.01f);
        Assert.Empty(clicked);
        Assert.Empty(scene.Faults);
    }

    private SceneObject Row(string name)
    {
        var button = new Button();
        button.Clicked += () => clicked.Add(name);
        return Box(name, 0, 0, 200, 100, button, new LayoutElement { PreferredHeight = 100 });
    }

    /// <summary>Rows can be moved while it is pressed.</summary>
    private sealed class Handle(ReorderableList list) : Component, IPointerDown, IPointerUp
    {
        /// <summary>
        /// Runs on the press, before any movement, so the list can already be dragged when the drag
        /// begins.
        /// </summary>
        public void OnPointerDown(PointerEvent e) => list.Draggable = true;
        public void OnPointerUp(PointerEvent e) => list.Draggable = false;
    }

    private sealed class LayoutWatch : Component, ILayoutController
    {
        public int Arranged { get; set; }

        /// <summary>
        /// Counts a call for either axis, so even a layout along one axis would show.
        /// </summary>
        public void Arrange(int axis) => Arranged++;
    }
}
