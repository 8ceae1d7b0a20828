/*
 * Builds one screen from nested layout groups, lays it out at 1280 × 800, works it with pointer,
 * keyboard and wheel, and then lays it out again at 800 × 1200. Screen is registered as a template
 * and puts the tree together from Press, View and Field. The Places table holds the expected
 * rectangles for both shapes, and AssertLies compares them with the world rectangles. The steps of
 * the test build on each other: typing gives the focus from which tabbing starts, and the
 * scrolling has to be undone before the tall places are compared.
 */
using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

/// <summary>A whole screen of nested groups, made by a template, used by hand and turned from wide to tall.</summary>
[Collection(ApplicationTests.Name)]
public sealed class ScreenTests : IDisposable
{
    /// <summary>
    /// World rectangles with y going up. When wide, the menu and the view prefer 300 + 600 of 1280,
    /// and the flexible view takes the other 380, which makes 980. When tall, 800 lies half way
    /// between their minimum of 700 and their preferred 900, so they get 250 and 550. The contents
    /// are 814 high when wide: 40 of padding, 20 of spacing, 40 for the field, 204 for the text and
    /// 510 for four rows of cards. When tall, eight rows of two cards and a higher text make 1506.
    /// </summary>
    private static readonly (string Name, Rect Wide, Rect Tall)[] Places =
    [
        ("header", new(0, 740, 1280, 60), new(0, 1140, 800, 60)),
        ("title", new(20, 750, 1020, 40), new(20, 1150, 540, 40)),
        ("back", new(1050, 750, 100, 40), new(570, 1150, 100, 40)),
        ("menu", new(0, 0, 300, 740), new(0, 0, 250, 1140)),
        ("settings", new(10, 590, 280, 40), new(10, 990, 230, 40)),
        ("view", new(300, 0, 980, 740), new(250, 0, 550, 1140)),
        ("Content", new(300, -74, 980, 814), new(250, -366, 550, 1506)),
        ("field", new(320, 680, 940, 40), new(270, 1080, 510, 40)),
        ("text", new(320, 466, 940, 204), new(270, 694, 510, 376)),
        ("card 15", new(950, -54, 200, 120), new(480, -346, 200, 120)),
    ];

    private readonly InputScene scene = new(1280, 800);

    public void Dispose() => scene.Dispose();

    [Fact]
    public void A_screen_is_typed_into_scrolled_tabbed_through_and_turned()
    {
        Templates.Register("Test/Screen", Screen);
        var screen = Templates.Create("Test/Screen", Scene.Root);
        var clicked = new List<string>();
        foreach (var button in screen.FindAll<Button>()) button.Clicked += () => clicked.Add(button.Object.Name);
        scene.NextFrame();
        Assert.All(Places, place => AssertLies(screen, place.Name, place.Wide));

        var field = screen.Find<InputField>()!;
        // Lies inside the field, which spans 320 to 1260 across and 680 to 720 up, and so gives it
        // the focus.
        scene.Click(400, 700);
        scene.Send(new TextComposed("ni", 2, 0));
        // Text that is still being composed stays out of the field's value until it arrives as
        // typed.
        Assert.Equal("", field.Text);
        scene.Send(new TextTyped("你"));
        Assert.Equal("你", field.Text);

        var visited = new List<string>();
        // Five buttons and the field can take the focus, so six presses of Tab lead once round and
        // back to the field. Return is pressed on the way, while settings has the focus.
        while (visited.Count < 6)
        {
            scene.Press(Key.Tab);
            visited.Add(Focus.Current!.Name);
            if (visited[^1] == "settings") scene.Press(Key.Return);
        }
        Assert.Equal("field", visited[^1]);
        // Sorted, because the test asks that each one is visited and not in which order.
        Assert.Equal(["back", "field", "games", "help", "settings", "topics"], visited.Order());

        scene.DragThrough(new Vector2(400, 100), new Vector2(400, 130), new Vector2(400, 150));
        scene.Pass(3);
        Assert.Equal(["settings"], clicked);
        // The contents are 814 high in a view of 740, so the wheel can bring them no further than
        // 74 up, from -74 to 0.
        scene.Send(new PointerScrolled(new Vector2(400, 100), new Vector2(0, -5)));
        scene.Pass(3);
        AssertLies(screen, "Content", new Rect(300, 0, 980, 814));

        // The reference size follows the window, so the tall rectangles can be compared in plain
        // units again.
        Canvas.ReferenceSize = new Vector2(800, 1200);
        scene.Host.Resize(800, 1200);
        scene.NextFrame();
        // Back to the start, since the table describes contents that are not scrolled.
        screen.Find<ScrollView>()!.Position = Vector2.One;
        Assert.All(Places, place => AssertLies(screen, place.Name, place.Tall));
        Assert.Empty(scene.Faults);
    }

    private static void AssertLies(SceneObject screen, string name, Rect expected)
    {
        var actual = screen.FindChild(name)!.Rect.WorldRect;
        // Adds the error in position to the error in size, so both together must stay under the
        // tolerance.
        var distance = Vector2.Distance(actual.Position, expected.Position) + Vector2.Distance(actual.Size, expected.Size);
        Assert.True(distance < 0.01f, $"{name} lies at {actual.Position} with size {actual.Size}.");
    }

    private static SceneObject Screen()
    {
        var screen = new SceneObject("screen")
        {
            Components = { new VerticalGroup { ExpandWidth = true } },
            Children =
            {
                new SceneObject("header")
                {
                    // With 10 above and below the 40 of its children, the header becomes 60 high.
                    // The title takes the width that two buttons, the padding and the spacing
                    // leave: 1280 - 200 - 40 - 20 = 1020.
                    Components = { new HorizontalGroup { Padding = new Padding(20, 20, 10, 10), Spacing = 10 } },
                    Children =
                    {
                        new SceneObject("title") { Components = { new LayoutElement { PreferredHeight = 40, FlexibleWidth = 1 } } },
                        Press("back"),
                        Press("help"),
                    },
                },
                new SceneObject("body")
                {
                    Components = { new HorizontalGroup { ExpandHeight = true }, new LayoutElement { FlexibleHeight = 1 } },
                    Children =
                    {
                        new SceneObject("menu")
                        {
                            Components =
                            {
                                new VerticalGroup { Padding = new Padding(10), Spacing = 10, ExpandWidth = true },
                                new LayoutElement { MinWidth = 200, PreferredWidth = 300 },
                            },
                            Children = { Press("topics"), Press("games"), Press("settings") },
                        },
                        View(),
                    },
                },
            },
        };
        screen.Rect.Stretch();
        return screen;
    }

    private static SceneObject Press(string name) => new(name)
    {
        Components = { new HitArea(), new Button(), new LayoutElement { PreferredWidth = 100, PreferredHeight = 40 } },
    };

    private static SceneObject View()
    {
        var cards = new SceneObject("cards") { Components = { new GridGroup { CellSize = new(200, 120), Spacing = new(10, 10) } } };
        for (var index = 0; index < 16; index++) cards.Children.Add(new SceneObject($"card {index}"));

        // The area of the text divides evenly by both widths: 191,760 is 940 × 204 and 510 × 376.
        // Its height therefore depends on the width it is given, and the fitter has to follow.
        var content = new SceneObject("Content")
        {
            Components =
            {
                new VerticalGroup { Padding = new Padding(20), Spacing = 10, ExpandWidth = true },
                new ContentFitter { Height = ContentFit.Preferred },
            },
            Children = { Field(), new SceneObject("text") { Components = { new WrappingText { Area = 191_760 } } }, cards },
        };
        content.Rect.Pivot = Vector2.One;
        content.Rect.Stretch();
        // Set after Stretch so that it has the last word. With both anchors on the upper edge and
        // the pivot at the top, the contents grow downwards as the fitter makes them higher.
        content.Rect.AnchorMin = new Vector2(0, 1);

        var window = new SceneObject("window") { Components = { new Clip() }, Children = { content } };
        window.Rect.Stretch();
        return new SceneObject("view")
        {
            Components = { new ScrollView(), new LayoutElement { MinWidth = 500, PreferredWidth = 600, FlexibleWidth = 1 } },
            Children = { window },
        };
    }

    private static SceneObject Field()
    {
        var display = new SceneObject("Display") { Components = { new Label { Wrap = false } } };
        display.Rect.Stretch();
        return new SceneObject("field")
        {
            Components = { new HitArea(), new InputField(), new LayoutElement { PreferredHeight = 40 } },
            Children = { display },
        };
    }
}
