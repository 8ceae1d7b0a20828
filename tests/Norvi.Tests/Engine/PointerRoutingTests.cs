/*
 * Checks which components hear of presses, clicks, drags, the wheel and hovering. The constructor
 * builds one scene whose recording components write to the shared calls list, so a test sends
 * input through InputScene and compares the order of the entries. The topmost graphic under the
 * pointer is found first, and from there the event climbs through the parents to the nearest
 * object with a fitting handler.
 */
using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using static Norvi.Tests.Engine.InputScene;

namespace Norvi.Tests.Engine;

/// <summary>Who hears of the pointer. The window is 400 × 300; a card with a button and a picture in it lies inside a page.</summary>
[Collection(ApplicationTests.Name)]
public sealed class PointerRoutingTests : IDisposable
{
    private readonly InputScene scene = new(400, 300);
    private readonly List<string> calls = [];
    private readonly SceneObject page;
    private readonly SceneObject card;
    private readonly SceneObject button;
    private readonly SceneObject picture;

    public PointerRoutingTests()
    {
        page = scene.Add(Box("page", 0, 0, 400, 300, new Dragger("page", calls), new Wheel("page", calls)));
        card = Box("card", 100, 100, 200, 100, new Clicker("card", calls));
        // In window coordinates the button covers 110 to 190 both ways and the picture 200 to 280
        // across. Two clickers on one object show that each of its components is called.
        button = Box("button", 10, 10, 80, 80, new Clicker("button", calls), new Clicker("sound", calls), new Hover("button", calls));
        picture = Box("picture", 100, 10, 80, 80);
        page.Children.Add(card);
        card.Children.Add(button);
        card.Children.Add(picture);
        // A frame has to pass so that the objects are in place before the first input.
        scene.NextFrame();
    }

    public void Dispose() => scene.Dispose();

    /// <summary>
    /// The points lie on the button, on the picture, in the card's margin and on the bare page.
    /// Picture and margin have no handler of their own, so the card answers, while above the page
    /// nobody handles clicks.
    /// </summary>
    [Theory]
    [InlineData(150, 150, "down button, down sound, up button, up sound, click button, click sound")]
    [InlineData(240, 150, "down card, up card, click card")]
    [InlineData(105, 105, "down card, up card, click card")]
    [InlineData(50, 50, "")]
    public void A_click_goes_to_the_nearest_object_that_handles_clicks_and_there_to_all_components(float x, float y, string expected)
    {
        scene.Click(x, y);
        Assert.Equal(expected, string.Join(", ", calls.Where(call => !call.Contains("enter"))));
    }

    [Theory]
    [InlineData("covered", "")]
    [InlineData("cover lets through", "button")]
    [InlineData("inactive cover", "button")]
    [InlineData("behind", "button")]
    [InlineData("disabled handler", "card")]
    [InlineData("outside its clip", "card")]
    [InlineData("in a group that takes no input", "card")]
    [InlineData("in a group that blocks no input", "card")]
    public void Only_the_topmost_target_is_asked(string situation, string expected)
    {
        var cover = Box("cover", 0, 0, 400, 300);
        // Added last, the cover lies above the card. It has no handler, and its parent handles no
        // clicks, so as long as it takes the pointer nobody hears of the click.
        page.Children.Add(cover);
        switch (situation)
        {
            case "cover lets through": cover.Get<Graphic>()!.TakesPointer = false; break;
            case "inactive cover": cover.ActiveSelf = false; break;
            case "behind": cover.SiblingIndex = 0; break;
            case "outside its clip":
                cover.Destroy();
                // The clip leaves 100 to 120 across, so the button is cut away at 150 and the card
                // lies there instead.
                var window = Box("window", 0, 0, 20, 100, new Clip());
                card.Children.Add(window);
                button.SetParent(window);
                break;
            case "in a group that takes no input":
                cover.Destroy();
                button.Components.Add(new CanvasGroup { TakesInput = false });
                break;
            case "in a group that blocks no input":
                cover.Destroy();
                button.Components.Add(new CanvasGroup { BlocksInput = false });
                break;
            case "disabled handler":
                cover.Destroy();
                foreach (var clicker in button.GetAll<Clicker>()) clicker.Enabled = false;
                break;
        }
        scene.Click(150, 150);
        // The name follows the six characters of "click ". Find takes the first entry, so the
        // button's second clicker, "sound", plays no part.
        Assert.Equal(expected, calls.Find(call => call.StartsWith("click"))?[6..] ?? "");
    }

    /// <summary>
    /// At 9 pixels the press still counts as a click. At 10 it turns into a drag, which the button
    /// can't handle, so the page gets it with the whole way as its first step. The button hears the
    /// release but no click.
    /// </summary>
    [Theory]
    [InlineData(9, "down button, up button, click button")]
    [InlineData(10, "down button, begin page, drag page 10, up button, end page")]
    public void A_drag_of_ten_pixels_is_no_click_and_goes_to_whom_it_concerns(float way, string expected)
    {
        button.GetAll<Clicker>().Last().Remove();
        button.Get<Hover>()!.Remove();
        scene.Send(new PointerPressed(new Vector2(150, 150), PointerButton.Primary, true), new PointerMoved(new Vector2(150 + way, 150)));
        scene.Send(new PointerPressed(new Vector2(150 + way, 150), PointerButton.Primary, false));
        Assert.Equal(expected, string.Join(", ", calls));
    }

    [Fact]
    public void The_wheel_reaches_the_page_from_within_a_button()
    {
        scene.Send(new PointerScrolled(new Vector2(150, 150), new Vector2(0, -2)));
        Assert.Contains("wheel page -2", calls);
    }

    [Theory]
    [InlineData("destroyed", false)]
    [InlineData("deactivated", false)]
    [InlineData("parent destroyed", false)]
    [InlineData("let go elsewhere", true)]
    [InlineData("window left", true)]
    public void Who_took_the_press_hears_of_the_release_if_it_is_still_there(string meanwhile, bool hears)
    {
        scene.Send(new PointerPressed(new Vector2(150, 150), PointerButton.Primary, true));
        // Entries from the press are dropped, so that what follows shows the release alone.
        calls.Clear();
        var end = new Vector2(150, 150);
        switch (meanwhile)
        {
            case "destroyed": button.Destroy(); break;
            case "deactivated": button.ActiveSelf = false; break;
            case "parent destroyed": card.Destroy(); break;
            case "let go elsewhere": end = new Vector2(390, 10); break;
            // Losing the focus and the later release could both end the press, yet each handler
            // must hear "up" exactly once.
            case "window left": scene.Send(new FocusChanged(false)); break;
        }
        scene.Send(new PointerPressed(end, PointerButton.Primary, false));
        Assert.Equal(hears ? ["up button", "up sound"] : [], calls.Where(call => call.StartsWith("up")));
        Assert.DoesNotContain(calls, call => call.StartsWith("click"));
        Assert.Empty(scene.Faults);
    }

    [Fact]
    public void A_handler_that_throws_or_destroys_its_object_stops_nobody_else()
    {
        picture.Components.Add(new Clicker("first", calls, () => throw new InvalidOperationException("no")));
        picture.Components.Add(new Clicker("second", calls, picture.Destroy));
        picture.Components.Add(new Clicker("third", calls));
        scene.Click(240, 150);
        // The first handler's exception is caught and reported, so the second still runs. That one
        // destroys the picture, and the third, being gone with it, is not called.
        Assert.Equal(["click first", "click second"], calls.Where(call => call.StartsWith("click")));
        Assert.Single(scene.Faults);
        scene.Click(240, 150);
        // With the picture destroyed, the same point now meets the card.
        Assert.Equal("click card", calls[^1]);
    }

    [Fact]
    public void The_pointer_enters_and_leaves_also_when_it_rests_and_the_scene_moves()
    {
        scene.Send(new PointerMoved(new Vector2(150, 150)));
        // The button moves to 260 to 340, away from the resting pointer. No further input comes,
        // so the frame itself has to look again, and the second frame must not report the exit
        // twice.
        card.Rect.Position += new Vector2(150, 0);
        scene.NextFrame();
        scene.NextFrame();
        Assert.Equal(["enter button", "exit button"], calls);
    }

    private sealed class Clicker(string name, List<string> calls, Action? onClick = null) : Component, IPointerDown, IPointerUp, IPointerClick
    {
        public void OnPointerDown(PointerEvent e) => calls.Add($"down {name}");
        public void OnPointerUp(PointerEvent e) => calls.Add($"up {name}");

        public void OnPointerClick(PointerEvent e)
        {
            // The entry is written before the action runs, so a handler that throws still shows up
            // in the list.
            calls.Add($"click {name}");
            onClick?.Invoke();
        }
    }

    private sealed class Hover(string name, List<string> calls) : Component, IPointerEnter, IPointerExit
    {
        public void OnPointerEnter(PointerEvent e) => calls.Add($"enter {name}");
        public void OnPointerExit(PointerEvent e) => calls.Add($"exit {name}");
    }

    private sealed class Dragger(string name, List<string> calls) : Component, IBeginDrag, IDrag, IEndDrag
    {
        public void OnBeginDrag(PointerEvent e) => calls.Add($"begin {name}");
        public void OnDrag(PointerEvent e) => calls.Add($"drag {name} {e.Delta.X}");
        public void OnEndDrag(PointerEvent e) => calls.Add($"end {name}");
    }

    private sealed class Wheel(string name, List<string> calls) : Component, IScroll
    {
        public void OnScroll(PointerEvent e) => calls.Add($"wheel {name} {e.Steps.Y}");
    }
}
