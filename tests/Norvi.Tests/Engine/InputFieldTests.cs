/*
 * Drives an InputField through the events a host would send and checks its text, selection, shown
 * label, clipboard and callbacks. The constructor builds a small scene with a button and the
 * field, and Do turns a short script into typed text and key presses. A test first clicks into the
 * field at (100, 220), since typing without the focus is lost, then runs a script and compares.
 * What the field tells its listeners is gathered in one list, so that the order between the kinds
 * of events can be checked too.
 */
using System.Globalization;
using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using SkiaSharp;
using static Norvi.Tests.Engine.InputScene;

namespace Norvi.Tests.Engine;

/// <summary>A field of 200 × 40 that is typed into like a learner does.</summary>
[Collection(ApplicationTests.Name)]
public sealed class InputFieldTests : IDisposable
{
    private readonly InputScene scene = new(400, 300);
    private readonly InputField field = new();
    private readonly Label display = new() { Size = 20, Align = Alignment.MiddleLeft };
    private readonly List<string> told = [];

    public InputFieldTests()
    {
        // A second thing that can take the focus: Tab goes to it, and a click at (50, 20) takes
        // the focus from the field.
        scene.Add(Box("other", 0, 0, 100, 40, new Button()));
        var frame = Box("field", 0, 200, 200, 40);
        var window = Box("window", 0, 0, 200, 40, new Clip());
        window.Children.Add(Box("Display", 0, 0, 200, 40, display));
        window.Children.Add(Box("Placeholder", 0, 0, 200, 40, new Label { Text = "Name" }));
        frame.Children.Add(window);
        // The labels are already below the frame when the field is added. Nothing here hands them
        // over, so the field has to find them among the objects below its own.
        frame.Components.Add(field);
        scene.Add(frame);
        field.Changed += text => told.Add(text);
        field.Submitted += text => told.Add($"submitted {text}");
        field.Ended += text => told.Add($"ended {text}");
        scene.NextFrame();
    }

    public void Dispose() => scene.Dispose();

    /// <summary>
    /// Does what a line of words says: a key with its modifiers ("^" control, "+" shift), "'text" to type, "v:text" to paste.
    /// </summary>
    private void Do(string steps)
    {
        // Steps are parted at spaces only, so a space within a text is written as "_", while line
        // ends and tabs stay in their step. "'one_two" arrives as a single event with "one two",
        // and "v:" only fills the clipboard until "^V" pastes it. Any other step must be the name
        // of a Key after its signs, or Enum.Parse throws.
        foreach (var step in steps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (step[0] == '\'') scene.Send(new TextTyped(step[1..].Replace('_', ' ')));
            else if (step.StartsWith("v:")) scene.Host.Clipboard = step[2..].Replace('_', ' ');
            else scene.Press(Enum.Parse<Key>(step.TrimStart('^', '+')), (step.Contains('^') ? KeyModifiers.Control : 0) | (step.Contains('+') ? KeyModifiers.Shift : 0));
        }
    }

    /// <summary>
    /// "|" marks the caret, or both ends of a selection. Undo takes back more than a letter: "ab c"
    /// becomes "ab", then empty, a third ^Z finds nothing, and ^Y brings back "ab". In Hebrew, Left
    /// goes forward in the text, so at its end it stays there, and two times Right leads from place
    /// 4 to 2, where Delete takes the third letter.
    /// </summary>
    [Theory]
    [InlineData("'Hello Backspace 'p", "Hellp|")]
    [InlineData("'one_two ^Left 'x", "one x|two")]
    [InlineData("'one_two Home +End 'x", "x|")]
    [InlineData("'one_two ^Backspace", "one |")]
    [InlineData("'one_two Home ^Delete", "| two")]
    [InlineData("'one_two +Left +Left ^X Home ^V", "wo|one t")]
    [InlineData("'one_two ^A ^C End ^V", "one twoone two|")]
    [InlineData("'abc Left Left Delete", "a|c")]
    [InlineData("'a 'b '_ 'c ^Z", "ab|")]
    [InlineData("'a 'b '_ 'c ^Z ^Z ^Z ^Y", "ab|")]
    [InlineData("'ab ^A Delete ^Z", "|ab|")]
    [InlineData("'e\u0301x Left Backspace", "|x")]
    [InlineData("'👨‍👩‍👧x Left Left 'a", "a|👨‍👩‍👧x")]
    [InlineData("'שלום Left 'x", "שלוםx|")]
    [InlineData("'שלום Right Right Delete", "של|ם")]
    [InlineData("v:two\nlines\t! ^V", "twolines !|")]
    public void Keys_do_what_they_do_in_every_text_field(string steps, string expected)
    {
        scene.Click(100, 220);
        Do(steps);
        var (start, end) = field.Selection;
        // The mark at the end goes in first, because one at the start would move the end by a
        // place.
        var shown = field.Text.Insert(end, "|");
        Assert.Equal(expected, start == end ? shown : shown.Insert(start, "|"));
        Assert.Empty(scene.Faults);
    }

    /// <summary>
    /// A limit of 0 is no limit. The limit of 4 counts UTF-16 units and never splits a character:
    /// the family takes 8, so the paste stops at "abc" and leaves out the "d" as well.
    /// </summary>
    [Theory]
    [InlineData(ContentKind.Standard, 5, "v:abcdefgh", "abcde")]
    [InlineData(ContentKind.Standard, 4, "v:abc👨‍👩‍👧d", "abc")]
    [InlineData(ContentKind.Email, 0, "v:_me@here.org@_", "me@here.org")]
    [InlineData(ContentKind.Integer, 0, "v:-1-2,5x", "-125")]
    [InlineData(ContentKind.Decimal, 0, "v:1,2.5", "1.25")]
    [InlineData(ContentKind.Alphanumeric, 0, "v:a-1é_ก้", "a1éก้")]
    [InlineData(ContentKind.Name, 0, "v:Zoë_O'Neil_3rd", "Zoë O'Neil rd")]
    public void Pasted_text_passes_the_same_rules_as_typed(ContentKind kind, int limit, string paste, string expected)
    {
        (field.Kind, field.CharacterLimit) = (kind, limit);
        scene.Click(100, 220);
        Do($"{paste} ^V");
        Assert.Equal(expected, field.Text);
        Do("^A Delete");
        // Goes by text elements, so that a letter made of several chars is typed in one event;
        // [2..] drops the "v:".
        var letters = StringInfo.GetTextElementEnumerator(paste[2..]);
        while (letters.MoveNext()) Do($"'{letters.GetTextElement()}");
        // Only the beginning is compared, since a letter typed after a refused one is judged anew:
        // the "d" behind the family can still fit into the limit of 4.
        Assert.Equal(expected, field.Text[..Math.Min(expected.Length, field.Text.Length)]);
    }

    [Fact]
    public void Validators_work_in_turn_and_see_the_text_so_far()
    {
        var seen = new List<string>();
        // '\0' drops the character, so the pasted "x" never gets to the second validator, which
        // sees the "A" already in the text when "B" comes.
        field.Validators.Add((text, index, added) => added == 'x' ? '\0' : char.ToUpperInvariant(added));
        field.Validators.Add((text, index, added) =>
        {
            seen.Add($"{text} {index} {added}");
            return added == 'B' ? '-' : added;
        });
        field.Text = "xb";
        scene.Click(100, 220);
        Do("Home v:axb ^V");
        Assert.Equal("A-xb", field.Text);
        Assert.Equal(["xb 0 A", "Axb 1 B"], seen);
        // The text set by code skips the validators, as its "x" stays, but it is told like any
        // change. The whole paste is told once.
        Assert.Equal(["xb", "A-xb"], told);
    }

    [Fact]
    public void Whoever_corrects_the_text_while_it_is_typed_leaves_the_caret_in_place()
    {
        // Setting the text in here raises Changed again, and the second round sets an equal text,
        // which must not go on raising it.
        field.Changed += text => field.Text = text.Replace('-', ' ');
        scene.Click(100, 220);
        Do("'abcd Left Left '-");
        Assert.Equal(("ab cd", 3), (field.Text, field.Caret));
        Do("End '-");
        Assert.Equal(("ab cd ", 6), (field.Text, field.Caret));
    }

    [Fact]
    public void A_composition_shows_in_place_and_counts_only_when_it_is_done()
    {
        scene.Click(100, 220);
        Do("'ab Left");
        scene.Send(new TextComposed("に", 1, 0));
        // A new composition takes the place of the last one, and the field's own text stays "ab"
        // meanwhile.
        scene.Send(new TextComposed("にほ", 2, 0));
        Assert.Equal(("aにほb", "ab"), (display.Text, field.Text));
        Do("Backspace");
        Assert.Equal("ab", field.Text);
        // Place 3 is the caret at 1 in the text plus 2 within the composition.
        Assert.Equal(display.PositionOf(3).X, scene.Host.TextInputCaret!.Value.X, 0.01f);
        scene.Send(new TextComposed("", 0, 0), new TextTyped("日本"));
        Assert.Equal(("a日本b", "a日本b", 3), (display.Text, field.Text, field.Caret));
        scene.Send(new TextComposed("に", 1, 0));
        // Losing the focus drops an unfinished composition instead of typing it.
        scene.Click(50, 20);
        Assert.Equal("a日本b", display.Text);
        Assert.Null(scene.Host.TextInputCaret);
    }

    [Fact]
    public void Editing_begins_and_ends_with_the_focus()
    {
        var placeholder = field.Placeholder!;
        Do("'lost");
        Assert.Equal("", field.Text);
        Assert.True(placeholder.Enabled);
        scene.Click(100, 220);
        Assert.Equal(CursorShape.Text, scene.Host.Cursor);
        Do("'Jo Return");
        Assert.False(placeholder.Enabled);
        // The Tabs lead to the button and back. "new" replaces "Jo" instead of following it, so
        // coming back by Tab selects the whole text.
        Do("Tab 'lost Tab 'new Escape");
        Assert.Equal(["Jo", "submitted Jo", "ended Jo", "ended Jo", "new"], told);
        field.Interactable = false;
        Do("'lost Backspace");
        Assert.Equal("new", field.Text);
        field.Object.Destroy();
        Do("'lost");
        Assert.Null(scene.Host.TextInputCaret);
        Assert.Empty(scene.Faults);
    }

    [Fact]
    public void A_field_that_sleeps_no_longer_asks_the_system_for_text()
    {
        scene.Click(100, 220);
        Assert.NotNull(scene.Host.TextInputCaret);
        // No frame passes before the check, so the caret must be gone as soon as the object
        // sleeps.
        field.Object.ActiveSelf = false;
        Assert.Null(scene.Host.TextInputCaret);
    }

    [Fact]
    public void A_password_is_neither_shown_nor_copied()
    {
        field.Kind = ContentKind.Password;
        scene.Host.Clipboard = "before";
        scene.Click(100, 220);
        // ^Left goes to the very start; a stop at the word would give "my xword" and betray where
        // the space is. ^X must leave both the text and the clipboard alone.
        Do("'my_word ^Left 'x ^A ^C ^X");
        Assert.Equal(("xmy word", "●●●●●●●●", "before"), (field.Text, display.Text, scene.Host.Clipboard));
    }

    [Fact]
    public void The_mouse_places_the_caret_and_selects()
    {
        field.Text = "one two three";
        var two = display.SelectionOf(4, 7)[0];
        scene.Click(two.X + 1, 220);
        Assert.Equal((4, 4), field.Selection);
        scene.Click(two.X + 1, 220);
        Assert.Equal((4, 7), field.Selection);
        scene.Click(two.X + 1, 220);
        Assert.Equal((0, 13), field.Selection);
        // Lets time pass, so that the next press begins a new count instead of being a fourth
        // click.
        scene.Pass(1);
        // The last point lies below the field, which spans 200 to 240, and the selection must
        // still follow.
        scene.DragThrough(new Vector2(two.X, 220), new Vector2(two.X + 5, 230), new Vector2(two.Right, 100));
        Assert.Equal((4, 7), field.Selection);
    }

    [Theory]
    [InlineData("a long text that does not fit into the field by far", false)]
    [InlineData("טקסט ארוך שלא נכנס לשדה הזה בשום אופן שהוא", true)]
    public void A_long_text_moves_so_that_the_caret_is_seen(string text, bool fromRight)
    {
        scene.Click(100, 220);
        scene.Send(new TextTyped(text));
        // The caret's place within the window, which is 200 wide: the label itself is moved, so
        // its offset has to be added.
        float CaretX() => display.Rect.InParent.X + display.PositionOf(field.Caret).X;
        Assert.InRange(CaretX(), 0, 200);
        Do("Home");
        Assert.InRange(CaretX(), 0, 200);
        Assert.Equal(fromRight, CaretX() > 100);
        Do("End ^A 'x");
        Assert.Equal(0, display.Rect.InParent.X);
    }

    [Fact]
    public void The_caret_blinks_by_the_clock_and_rests_between()
    {
        scene.Click(100, 220);
        scene.Pass(0.1);
        var drawn = scene.Host.DrawnFrames;
        scene.Pass(5.3);
        // Ten pictures in 5.3 seconds are about one each half second, the turns of the caret, and
        // nothing is drawn between them.
        Assert.Equal(drawn + 10, scene.Host.DrawnFrames);
    }

    [Fact]
    public void The_caret_of_a_field_that_begins_at_the_right_is_seen()
    {
        (display.Align, field.CaretColor) = (Alignment.MiddleRight, Color.FromHex("#FF0000"));
        scene.Click(100, 220);
        using var picture = scene.Host.Snapshot();
        using var pixels = SKBitmap.FromImage(picture);
        // The picture counts from the top: the field's middle at 220 of 300 is row 80. Column 199
        // is the last one inside the window, so a caret put behind the text's edge would be
        // clipped away.
        Assert.Equal(SKColors.Red, pixels.GetPixel(199, 80));
    }

    [Fact]
    public void In_several_lines_the_caret_goes_up_and_down()
    {
        field.MultiLine = true;
        scene.Click(100, 220);
        // After "g" the caret goes up behind "c", and "x" gives "cxdef". Up again reaches the end
        // of "ab" for the "y", and the third Down has no line left and stays in the last one for
        // "z".
        Do("'ab Return 'cdef Return 'g Up 'x Up 'y Down Down Down 'z");
        Assert.Equal("aby\ncxdef\ngz", field.Text);
    }
}
