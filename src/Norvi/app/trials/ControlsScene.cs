/*
 * Builds a page of input fields, buttons, toggles, a slider, a dropdown and a scrolling list, and
 * writes what many of them report into one label. Open puts the page under the scene root and
 * hands its local Tell to the three Add methods, whose event handlers keep it. Positions are fixed
 * numbers, which Put turns into insets from the parent's upper left corner. Controls made of
 * several parts get child objects with names such as "Mark", "Handle" or "Display" first and the
 * control component afterwards.
 */
using System.Numerics;
using Slider = Norvi.Engine.Slider;

namespace Norvi.app.system;

/// <summary>Every control on one page, to try with mouse and keys in a real window.</summary>
internal static class ControlsScene
{
    private static readonly Color Blue = Color.FromHex("#0072FF");
    private static readonly Color Line = Color.FromHex("#888E9C");
    private static readonly Color Ink = Color.FromHex("#404040");

    public static void Open()
    {
        var page = new SceneObject("page") { Components = { new Panel { Fill = Color.FromHex("#F2F8FF") } } };
        page.Rect.Stretch();
        Scene.Root.Children.Add(page);

        var told = Put(page, 660, 40, 560, 30, Text("", 17));
        // Overwrites the label, so only the latest message can be read.
        void Tell(string what) => told.Get<Label>()!.Text = what;

        AddFields(page, Tell);
        AddChoices(page, Tell);
        AddList(page, Tell);
    }

    private static void AddFields(SceneObject page, Action<string> tell)
    {
        // Only this field has handlers; what is typed into the other three is not reported.
        var standard = Field(page, 40, "Name", new InputField { CharacterLimit = 100 });
        standard.Changed += text => tell($"Name: {text}");
        standard.Submitted += text => tell($"Submitted: {text}");
        Field(page, 110, "E-mail", new InputField { Kind = ContentKind.Email });
        Field(page, 180, "Password", new InputField { Kind = ContentKind.Password });
        Field(page, 250, "Message", new InputField { MultiLine = true }, 130);
    }

    private static void AddChoices(SceneObject page, Action<string> tell)
    {
        var button = new Button();
        button.Clicked += () => tell("Clicked");
        var face = Put(page, 40, 410, 140, 54, new Panel { Fill = Blue, Corners = 14 }, Text("Button", 17, Color.White, Alignment.MiddleCenter), button);
        // Reaches 6 beyond the face on each side: 140 + 12 = 152 wide and 54 + 12 = 66 high. The
        // corners grow by the same 6, from 14 to 20, so both outlines stay parallel.
        Put(face, -6, -6, 152, 66, new Panel { Fill = Color.Clear, Corners = 20, BorderWidth = 3, BorderColor = Blue }).Name = "FocusMark";
        face.Components.Add(new StateTint());
        var off = new Button { Interactable = false };
        Put(page, 200, 410, 140, 54, new Panel { Fill = Blue, Corners = 14 }, Text("Off", 17, Color.White, Alignment.MiddleCenter), off, new StateTint());

        // No reference to the group is given to the toggles; they are tied to it only by sitting
        // on boxes below it.
        var group = Put(page, 40, 490, 300, 40, new ToggleGroup());
        for (var index = 0; index < 3; index++)
        {
            var toggle = new Toggle();
            // Declared inside the loop so that each handler keeps its own name. A handler reading
            // index would see the shared loop variable, which ends at 3, and call each toggle
            // "Choice 4".
            var name = $"Choice {index + 1}";
            toggle.Changed += on => tell($"{name}: {(on ? "on" : "off")}");
            var box = Put(group, index * 100, 0, 40, 40, new Panel { Corners = Corners.Round, BorderWidth = 2, BorderColor = Line }, new StateTint());
            Put(box, 10, 10, 20, 20, new Panel { Corners = Corners.Round, Fill = Blue }).Name = "Mark";
            // Comes after the "Mark" child, so that the toggle finds its part in place when it is
            // added. The slider, dropdown and scroll view below keep the same order.
            box.Components.Add(toggle);
        }

        var slider = new Slider { MaxValue = 10, WholeNumbers = true };
        slider.Changed += value => tell($"Slider: {value}");
        var track = Put(page, 40, 560, 300, 30, new HitArea());
        // The line is 6 high in a hit area of 30, and (30 - 6) / 2 = 12 centres it, so the mouse
        // has more to catch than is painted.
        Put(track, 0, 12, 300, 6, new Panel { Corners = Corners.Round, Fill = Line.WithAlpha(0.4f) });
        // Begins with no width, as for an empty track. The handle fits that: at -15 and 30 wide,
        // its middle lies on the track's left end.
        Put(track, 0, 12, 0, 6, new Panel { Corners = Corners.Round, Fill = Blue }).Name = "Fill";
        Put(track, -15, 0, 30, 30, new Panel { Corners = Corners.Round, Fill = Blue }).Name = "Handle";
        track.Components.Add(slider);

        var dropdown = new Dropdown { Options = [.. Enumerable.Range(1, 30).Select(number => $"Entry {number}")] };
        // The choice counts from 0 and the entries from 1, so choice 0 is told as "Entry 1".
        dropdown.Changed += choice => tell($"Entry {choice + 1}");
        var shown = Put(page, 40, 620, 300, 44, new Panel { BorderWidth = 1, BorderColor = Line });
        Put(shown, 12, 0, 276, 44, Text("", 17)).Name = "Caption";
        shown.Components.Add(dropdown);
    }

    private static void AddList(SceneObject page, Action<string> tell)
    {
        // Both anchors lie on the parent's upper edge and the pivot is at the top, so the content
        // spans the width and grows downwards. Forty rows of 52 with 39 gaps of 6 need 2314, about
        // four times the window's 574, which leaves plenty to scroll.
        var rows = new SceneObject("Content")
        {
            Rect = { AnchorMin = new Vector2(0, 1), AnchorMax = Vector2.One, Pivot = new Vector2(0, 1), OffsetMin = Vector2.Zero, OffsetMax = Vector2.Zero },
            Components = { new VerticalGroup { Spacing = 6, ExpandWidth = true }, new ContentFitter { Height = ContentFit.Preferred } },
        };
        var order = new ReorderableList();
        order.Reordered += (from, to) => tell($"Row {from} is row {to}");
        rows.Components.Add(order);
        for (var index = 0; index < 40; index++)
        {
            rows.Children.Add(new SceneObject($"Row {index}")
            {
                Components =
                {
                    new Panel { Corners = 10 }, Text($"Row {index}", 17, align: Alignment.MiddleCenter), new Button(), new StateTint(),
                    new LayoutElement { PreferredHeight = 52 },
                },
            });
        }
        var frame = Put(page, 660, 90, 360, 574);
        var window = Put(frame, 0, 0, 330, 574, new Clip());
        window.Children.Add(rows);
        var bar = Put(frame, 340, 0, 14, 574, new Panel { Corners = Corners.Round, Fill = Line.WithAlpha(0.2f) });
        bar.Name = "VerticalBar";
        // Has no height yet; a fixed one would not follow the length of the content.
        Put(bar, 0, 0, 14, 0, new Panel { Corners = Corners.Round, Fill = Line }).Name = "Handle";
        bar.Components.Add(new ScrollBar { Upright = true });
        // Added to the frame only when the clipped window, its "Content" and the "VerticalBar" are
        // all below it.
        frame.Components.Add(new ScrollView());

        // On means that rows can be dragged, contrary to the variable's name. IsOn is set before
        // the handler is attached, so Draggable keeps its own default until the toggle first
        // changes.
        var lockRows = new Toggle { IsOn = true };
        lockRows.Changed += on => order.Draggable = on;
        var box = Put(page, 1050, 90, 40, 40, new Panel { Corners = 8, BorderWidth = 2, BorderColor = Line });
        Put(box, 8, 8, 24, 24, new Panel { Corners = 5, Fill = Blue }).Name = "Mark";
        box.Components.Add(lockRows);
        Put(page, 1100, 90, 160, 40, Text("Rows move", 17));
    }

    /// <summary>
    /// Builds a bordered frame, a clipped window inset by 16 and 6, and two labels on the same
    /// rectangle, one for the input and one for the placeholder. A height of 54 leaves 42 for the
    /// text. MultiLine must be set beforehand, since it decides here whether the text starts at the
    /// top or in the middle.
    /// </summary>
    private static InputField Field(SceneObject page, float top, string placeholder, InputField field, float height = 54)
    {
        var align = field.MultiLine ? Alignment.UpperLeft : Alignment.MiddleLeft;
        var frame = Put(page, 40, top, 560, height, new Panel { Corners = 12, BorderWidth = 1, BorderColor = Line });
        var window = Put(frame, 16, 6, 528, height - 12, new Clip());
        Put(window, 0, 0, 528, height - 12, Text("", 20, align: align)).Name = "Display";
        Put(window, 0, 0, 528, height - 12, Text(placeholder, 20, Line, align)).Name = "Placeholder";
        frame.Components.Add(field);
        return field;
    }

    /// <summary>
    /// A colour can't be a constant default value, so null stands for Ink.
    /// </summary>
    private static Label Text(string text, float size, Color? color = null, Alignment align = Alignment.MiddleLeft) =>
        new() { Text = text, Size = size, Color = color ?? Ink, Align = align };

    /// <summary>Places an object by its distance from the parent's upper left corner.</summary>
    private static SceneObject Put(SceneObject parent, float left, float top, float width, float height, params Component[] components)
    {
        var item = new SceneObject();
        // Axis 0 is horizontal and axis 1 vertical. The object joins its parent last, with its
        // place and components already set.
        item.Rect.SetInset(0, left, width);
        item.Rect.SetInset(1, top, height);
        foreach (var component in components) item.Components.Add(component);
        parent.Children.Add(item);
        return item;
    }
}
