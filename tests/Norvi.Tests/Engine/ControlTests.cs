/*
 * Sends keys, clicks and drags through an InputScene of 400 x 300 and checks how buttons, toggles,
 * sliders, dropdowns and keyboard focus respond. Boxes are placed by position and size, so the
 * coordinates of each click follow from the numbers in the same test. Handlers collect what they
 * are told in local lists, which show the order of events and also any event too many. Focus and
 * scene are static, hence the shared test collection.
 */
using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using static Norvi.Tests.Engine.InputScene;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class ControlTests : IDisposable
{
    private readonly InputScene scene = new(400, 300);

    public void Dispose() => scene.Dispose();

    [Fact]
    public void Tab_goes_through_the_usable_controls_row_by_row_and_round()
    {
        var clicks = new List<string>();
        // Two in the upper row, not quite level; then one that can't be used, one in a closed group, one below.
        Add("upper right", 200, 210);
        Add("upper left", 100, 200);
        Add("off", 100, 100).Get<Button>()!.Interactable = false;
        Add("closed", 200, 100).Components.Add(new CanvasGroup { TakesInput = false });
        Add("lower", 150, 50);
        scene.NextFrame();

        string Tab(KeyModifiers modifiers = KeyModifiers.None)
        {
            scene.Press(Key.Tab, modifiers);
            return Focus.Current!.Name;
        }

        // "off" and "closed" are left out, and the fourth press wraps round from the last control
        // to the first.
        Assert.Equal(["upper left", "upper right", "lower", "upper left"], [Tab(), Tab(), Tab(), Tab()]);
        Assert.Equal("lower", Tab(KeyModifiers.Shift));
        Assert.Equal(ControlState.Focused, Focus.Current!.Get<Button>()!.State);

        scene.Press(Key.Return);
        scene.Press(Key.Space);
        // Return and Space each click the focused button once.
        Assert.Equal(["lower", "lower"], clicks);

        Focus.TabMoves = false;
        Assert.Equal("lower", Tab());
        // Seen from "lower", with its centre at (190, 70), both upper buttons lie 50 to the side.
        // "upper left" is 150 higher and "upper right" 160, so the nearer one wins. The two
        // unusable ones in between are passed over.
        Assert.True(Focus.Neighbour(Focus.Current!, new Vector2(0, 1))?.Name is "upper left");
        Assert.Null(Focus.Neighbour(Focus.Current!, new Vector2(0, -1)));

        Focus.Current!.Destroy();
        // Destroying the focused object clears the focus at once, so the Return that follows
        // reaches no button and the count stays at 2.
        Assert.Null(Focus.Current);
        scene.Press(Key.Return);
        Assert.Equal(2, clicks.Count);

        SceneObject Add(string name, float x, float y)
        {
            var button = new Button();
            button.Clicked += () => clicks.Add(name);
            return scene.Add(Box(name, x, y, 80, 40, button));
        }
    }

    [Fact]
    public void Tab_finishes_a_form_before_it_goes_into_the_list_beside_it()
    {
        // The list's rows lie across the fields', and most of them outside its window.
        for (var index = 0; index < 3; index++) scene.Add(Box($"field {index}", 10, 250 - index * 53, 150, 40, new Button()));
        // The content is 450 high and starts 300 below the window's lower edge, so its top meets
        // the top of the window. Rows 0 to 2 are in view, and rows 3 to 8 lie below.
        var list = scene.Add(Box("list", 200, 130, 150, 150, new ScrollView { Content = Box("Content", 0, -300, 150, 450) }));
        var content = list.Get<ScrollView>()!.Content!;
        list.Children.Add(content);
        for (var index = 0; index < 9; index++) content.Children.Add(Box($"row {index}", 0, 400 - index * 50, 150, 45, new Button()));
        scene.Add(Box("footer", 100, 20, 200, 40, new Button()));
        scene.NextFrame();
        Assert.Equal([.. Enumerable.Range(0, 3).Select(index => $"field {index}"), .. Enumerable.Range(0, 9).Select(index => $"row {index}"), "footer"],
            Focus.Order.Select(item => item.Name));

        Focus.Current = content.Children[8];
        scene.Pass(1);
        // Row 8 starts at 130 - 300 = -170, far below the window. Focusing it must scroll it into
        // view: a row 45 high fits into the window from 130 to 280 if its lower edge is between
        // 130 and 235, with 1 to spare on either side.
        Assert.InRange(content.Children[8].Rect.WorldRect.Y, 129, 236);
    }

    [Fact]
    public void A_button_tells_its_state_at_every_step()
    {
        var button = new Button();
        var states = new List<ControlState>();
        scene.Add(Box("button", 100, 100, 100, 100, button));
        button.StateChanged += () => states.Add(button.State);
        scene.Send(new PointerMoved(new Vector2(150, 150)));
        scene.Click(150, 150);
        scene.Send(new PointerMoved(new Vector2(10, 10)));
        button.Interactable = false;
        scene.Click(150, 150);
        // Moving in gives Over, the click gives Pressed and Over, moving out gives Normal, and
        // switching off gives Disabled. The second click adds nothing.
        Assert.Equal([ControlState.Over, ControlState.Pressed, ControlState.Over, ControlState.Normal, ControlState.Disabled], states);
        Assert.Equal(CursorShape.Arrow, scene.Host.Cursor);
    }

    [Fact]
    public void Handlers_of_components_that_died_are_not_called()
    {
        var button = new Button();
        scene.Add(Box("button", 100, 100, 100, 100, button));
        var listener = new Listener();
        var other = scene.Add(Box("other", 0, 0, 10, 10, listener));
        button.Clicked += listener.Count;
        scene.Click(150, 150);
        // The handler stays subscribed. It is skipped because the component it belongs to has been
        // destroyed.
        other.Destroy();
        scene.Click(150, 150);
        Assert.Equal(1, listener.Counted);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void One_toggle_of_a_group_is_on(bool allowNone)
    {
        var group = scene.Add(Box("group", 0, 0, 400, 300, new ToggleGroup { AllowNone = allowNone }));
        var (a, b) = (new Toggle(), new Toggle());
        group.Children.Add(Box("a", 0, 0, 100, 100, a));
        group.Children.Add(Box("b", 100, 0, 100, 100, b));
        scene.Click(50, 50);
        Assert.Equal((true, false), (a.IsOn, b.IsOn));
        scene.Click(150, 50);
        Assert.Equal((false, true), (a.IsOn, b.IsOn));
        scene.Click(150, 50);
        // Clicking the toggle that is already on turns it off when the group allows none, and
        // leaves it on otherwise.
        Assert.Equal((false, !allowNone), (a.IsOn, b.IsOn));
    }

    [Theory]
    [InlineData(0, 10, false, 150, 5)]
    [InlineData(0, 10, true, 146, 5)]
    [InlineData(2, 4, true, 110, 2)]
    [InlineData(0, 1, false, 390, 1)]
    [InlineData(0, 1, false, 20, 0)]
    public void A_slider_follows_the_pointer_between_its_ends(float min, float max, bool whole, float x, float value)
    {
        var slider = new Slider { MinValue = min, MaxValue = max, WholeNumbers = whole };
        var told = new List<float>();
        // The line runs from x = 100 to 200, so the value is min + (x - 100) / 100 * (max - min).
        // For 0 to 10, x = 146 gives 4.6, rounded to 5 when whole numbers are asked for. At 390
        // and 20 the pointer is beyond the ends, and the value stops at max and min.
        var line = Box("line", 100, 0, 100, 20, slider);
        line.Children.Add(Box("Handle", -5, 0, 10, 20));
        scene.Add(line);
        slider.Changed += told.Add;
        var around = new Button();
        around.Clicked += () => told.Add(-1);
        // A button on the root would note -1 if a click or the end of a drag went past the slider
        // to what lies behind it.
        Scene.Root.Components.Add(around);
        scene.Click(120, 10);
        scene.DragThrough(new Vector2(170, 10), new Vector2(x, 10));
        Assert.Equal(value, slider.Value, 0.01f);
        Assert.Equal(value, told[^1], 0.01f);
        Assert.DoesNotContain(-1, told);
    }

    [Theory]
    [InlineData(250, 3)]
    [InlineData(250, 50)]
    [InlineData(20, 3)]
    public void A_dropdown_opens_where_there_is_room_and_shows_its_choice(float y, int count)
    {
        var dropdown = new Dropdown { Options = [.. Enumerable.Range(0, count).Select(index => $"option {index}")] };
        var told = new List<int>();
        var box = Box("dropdown", 100, y, 200, 30, dropdown);
        box.Children.Add(Box("Caption", 0, 0, 200, 30, new Label()));
        scene.Add(box);
        scene.Add(Box("next", 0, 100, 20, 20, new Button()));
        // The last option is chosen before the list is opened. With 50 options, the list must then
        // scroll to have that entry in view.
        dropdown.SetSilently(count - 1);
        dropdown.Changed += told.Add;
        scene.Click(200, y + 15);
        Assert.True(dropdown.IsOpen);
        var list = Scene.Root.FindChild("DropdownList")!.Rect.WorldRect;
        var chosen = Scene.Root.FindChild($"Entry{count - 1}")!.Rect.WorldRect;
        // The list must fit into the window's height of 300 and leave the box free, whether the
        // box is near the top at 250 or near the bottom at 20.
        Assert.True(list.Y >= 0 && list.Top <= 300 && !list.Overlaps(box.Rect.WorldRect));
        Assert.InRange(chosen.Center.Y, list.Y, list.Top);

        scene.Press(Key.Up);
        // Escape closes the list but doesn't take back the step made with Up: count - 2 remains in
        // the list of changes.
        scene.Press(Key.Escape);
        Assert.False(dropdown.IsOpen);
        scene.Click(200, y + 15);
        var other = Scene.Root.FindChild($"Entry{count - 3}")!.Rect.WorldRect;
        scene.Click(other.Center.X, other.Center.Y);
        Assert.Equal([count - 2, count - 3], told);
        Assert.Equal($"option {count - 3}", dropdown.Caption!.Text);
        Assert.Same(box, Focus.Current);

        scene.Click(200, y + 15);
        // Tab, a click elsewhere and the end of the dropdown itself must each close the list too.
        // The button "next" gives Tab another control to go to.
        scene.Press(Key.Tab);
        Assert.False(dropdown.IsOpen);
        scene.Click(200, y + 15);
        scene.Click(5, 150);
        Assert.False(dropdown.IsOpen);
        scene.Click(200, y + 15);
        box.Destroy();
        scene.NextFrame();
        // The list is looked for from the root, since it must not outlive the box that opened it.
        Assert.Null(Scene.Root.FindChild("DropdownList"));
        Assert.Empty(scene.Faults);
    }

    private sealed class Listener : Component
    {
        public int Counted { get; private set; }

        public void Count() => Counted++;
    }
}
