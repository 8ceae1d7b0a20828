/*
 * Checks how a label's look follows from its text: the language is read from the letters, and from
 * it come side, size and spacing marks, while the row around the label takes its height from the
 * measured text. The first tests call pure functions; the others put a label and a style on one
 * scene object, beside a FontManager, because adding them to the scene applies the style. Later
 * changes to text or colour show only after an explicit update or a new frame.
 */
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.fonts;
using Norvi.util.language;
using FontFace = Norvi.shared.models.FontFace;
using Pair = Norvi.util.language.FontSpacingMarks.CharacterReplacement;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class TextStyleTests
{
    /// <summary>
    /// Foreign letters mixed into Arabic or Thai don't change the answer, and digits, punctuation,
    /// a lone "é" or the name "Norvi" decide nothing. The last case holds unpaired surrogates,
    /// which must give Unknown instead of an exception.
    /// </summary>
    [Theory]
    [InlineData("Hello", Language.British_English)]
    [InlineData("مرحبا hello مرحبا", Language.Arabic)]
    [InlineData("กabក", Language.Thai)]
    [InlineData("12:30, (5)!", Language.Unknown)]
    [InlineData("é", Language.Unknown)]
    [InlineData("Norvi", Language.Unknown)]
    [InlineData("", Language.Unknown)]
    [InlineData("한국어", Language.Korean)]
    [InlineData("\ud800\udfff\ud83d", Language.Unknown)]
    public void Letters_tell_the_language(string text, Language language) =>
        Assert.Equal(language, RenderedTextLanguageIdentifier.TryIdentifyLanguage(text));

    /// <summary>
    /// Only the horizontal side is mirrored: Opposite is right normally and left when rtl is set,
    /// while Centered stays. Values outside the enums, here 9, fall back to the middle centre.
    /// </summary>
    [Theory]
    [InlineData(DynamicTextAlignment.Justified, DynamicTextVerticalAlignment.Top, true, Alignment.UpperRight)]
    [InlineData(DynamicTextAlignment.Opposite, DynamicTextVerticalAlignment.Bottom, true, Alignment.LowerLeft)]
    [InlineData(DynamicTextAlignment.Opposite, DynamicTextVerticalAlignment.Middle, false, Alignment.MiddleRight)]
    [InlineData(DynamicTextAlignment.Centered, DynamicTextVerticalAlignment.Top, true, Alignment.UpperCenter)]
    [InlineData((DynamicTextAlignment)9, (DynamicTextVerticalAlignment)9, false, Alignment.MiddleCenter)]
    public void Sides_change_places_from_right_to_left(
        DynamicTextAlignment alignment, DynamicTextVerticalAlignment vertical, bool rtl, Alignment anchor) =>
        Assert.Equal(anchor, DynamicTextStyleTMP.AlignmentToAnchor(alignment, vertical, rtl));

    /// <summary>
    /// A bar separates fonts and a comma separates pairs of one font. Order matters: with A&gt;B
    /// before B&gt;C, "A" becomes "B" and then "C", but the other way round it stops at "B". A pair
    /// doesn't search its own output, so removing "AB" from "AABB" leaves the newly joined "AB".
    /// </summary>
    [Theory]
    [InlineData("A>B|B>C", "A", "C")]
    [InlineData("B>C|A>B", "A", "B")]
    [InlineData("A>B,B>C", "aAB", "aCC")]
    [InlineData("A>AA", "AxA", "AAxAA")]
    [InlineData("AB>", "AABB", "AB")]
    public void Spacing_marks_rewrite_each_new_text_once_in_their_order(string fonts, string text, string shown)
    {
        using var run = new TestRun();
        var marks = fonts.Split('|').Select(font => new FontSpacingMarks(
            FontFace.NotoSans, font.Split(',').Select(pair => pair.Split('>')).Select(pair => new Pair(pair[0], pair[1]))));
        var label = new Label { Text = text };
        var style = new DynamicTextStyleTMP { spacingMarks = new FontSpacingMarksList(marks) };
        Scene.Root.Children.Add(new SceneObject { Components = { new FontManager(), label, style } });
        // Adding the object has styled it already, so this call must recognise its own output: a
        // second pass of A>AA would turn "AAxAA" into "AAAAxAAAA".
        style.UpdateTextStyle();
        Assert.Equal(shown, label.Text);

        label.Text = text + "!";
        style.UpdateTextStyle();
        Assert.Equal(shown + "!", label.Text);
    }

    /// <summary>
    /// The empty search text is refused in the constructor, before any label is touched, and the
    /// message names the font whose entry is wrong.
    /// </summary>
    [Fact]
    public void A_replacement_that_looks_for_nothing_is_refused_with_its_font() =>
        Assert.Contains("NotoSans", Assert.Throws<ArgumentException>(() => new FontSpacingMarks(FontFace.NotoSans, new Pair("", "x"))).Message);

    [Fact]
    public void A_style_follows_the_language_of_its_text()
    {
        using var run = new TestRun();
        var label = new Label { Text = "שלום" };
        var style = new DynamicTextStyleTMP { ColorStyle = DynamicTextColorStyle.Tinted };
        Scene.Root.Children.Add(new SceneObject { Components = { new FontManager(), label, style } });
        // Hebrew letters look small: its texts are two larger than the smallest device's 12.
        Assert.Equal((14, Alignment.MiddleRight, NorviColorPallette.Blue), (label.Size, label.Align, label.Color));

        label.Text = "Hello";
        ColourSwitcher.SwitchColor(NorviColorPallette.Red);
        run.Await(DynamicUIManager.UpdateUIElements(false));
        Assert.Equal((12, Alignment.MiddleLeft, NorviColorPallette.Red), (label.Size, label.Align, label.Color));
        // The override outranks the letters: the label still says "Hello" but goes to the right.
        style.LanguageOverride = Language.Hebrew;
        style.UpdateTextStyle();
        Assert.Equal(Alignment.MiddleRight, label.Align);
        Assert.Empty(run.Faults);
    }

    [Fact]
    public void A_row_is_as_high_as_its_text()
    {
        using var run = new TestRun();
        var text = new SceneObject { Components = { new Label { Text = "one", Size = 20 } } };
        text.Rect.Stretch();
        var room = new ResponsiveTextElement { mTextPaddingPreset = DynamicLayoutIntData.Preset.Button_Text_Padding };
        var list = new SceneObject
        {
            Components = { new VerticalGroup { ExpandWidth = true } },
            Children = { new SceneObject { Components = { room }, Children = { text } } },
        };
        list.Rect.Place(new(0, 0), new(100, 600));
        Scene.Root.Children.Add(list);
        run.NextFrame();
        var label = text.Get<Label>()!;
        // One measured line plus 12, which is what the padding preset adds to the height.
        var oneLine = label.Measure().Y + 12;
        Assert.Equal(oneLine, room.Rect.Height, 0.01f);
        // The list is 100 wide, so at size 20 this text must wrap and the row has to grow with it.
        label.Text = "one and then some more words that need lines of their own";
        run.NextFrame();
        Assert.True(room.Rect.Height > 2 * oneLine);
        room.UseMinimumHeight();
        run.NextFrame();
        Assert.Equal(0, room.Rect.Height);
    }
}
