/*
 * Lays out labels on an offscreen host and checks that caret positions, clicks and selections
 * agree with each other. The texts include combining marks, joined emoji, right-to-left scripts,
 * line breaks and wrapping. Because the frame loop, clock and scene are shared static state, the
 * class runs in the common test collection and disposes its loop after each test.
 */
using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class CaretTests : IDisposable
{
    private readonly FrameLoop loop;

    public CaretTests()
    {
        // The clock becomes virtual before the loop is made, so the loop starts on virtual time.
        Clock.UseVirtual(new DateTime(2026, 1, 2));
        loop = new FrameLoop(new OffscreenHost(640, 400));
    }

    public void Dispose() => loop.Dispose();

    [Theory]
    [InlineData("Hello")]
    [InlineData("e\u0301a\u0308o")]
    [InlineData("👨‍👩‍👧🇫🇷x")]
    [InlineData("שלום")]
    [InlineData("مرحبا لا")]
    [InlineData("abc שלום 123 xyz")]
    [InlineData("कर्म क्षेत्र")]
    [InlineData("one\ntwo\r\n\nfour\n")]
    [InlineData("<b>bold</b>")]
    [InlineData("a long line that has to be wrapped into several lines")]
    [InlineData("")]
    public void Every_character_has_a_caret_that_a_click_finds_again(string text)
    {
        var label = Show(text, 200);
        // The loop ends in its body, after the place behind the last character has been checked
        // too. Empty text therefore gets one check, at 0.
        for (var index = 0; ; index = TextBoundaries.Next(text, index))
        {
            var caret = label.PositionOf(index);
            // Where directions meet, two carets stand in one place.
            Assert.Equal(caret, label.PositionOf(label.CaretAt(caret.Center)));
            if (index == text.Length) break;
            Assert.Equal(index, TextBoundaries.Previous(text, TextBoundaries.Next(text, index)));
        }
    }

    [Theory]
    [InlineData("Hello", 1, 3, 1)]
    [InlineData("abc שלום xyz", 2, 6, 2)]
    [InlineData("one\ntwo\nthree", 1, 9, 3)]
    public void A_selection_covers_its_characters_only(string text, int start, int end, int rectangles)
    {
        var label = Show(text, 200);
        // In the mixed text, 2 to 6 covers "c", the space and the first two Hebrew letters. These
        // stand at the right end of their word, apart from "c", hence two rectangles.
        var selection = label.SelectionOf(start, end);
        Assert.Equal(rectangles, selection.Count);
        for (var index = 0; index < text.Length; index++)
        {
            // Single below demands exactly one rectangle, so line breaks are passed over.
            if (text[index] == '\n') continue;
            var (left, right) = (Leading(index), label.SelectionOf(index, index + 1).Single());
            Assert.Equal(index >= start && index < end, selection.Any(part => part.Contains(right.Center)));
            // The caret before a character stands at its left edge in left-to-right text and at
            // its right edge in right-to-left text.
            Assert.True(left == right.X || left == right.Right);
        }

        float Leading(int index) => label.PositionOf(index).X;
    }

    private static Label Show(string text, float width)
    {
        // Markup is off so that "<b>" counts as plain characters, and indices into the text match
        // what is shown.
        var label = new Label { Text = text, Size = 20, Markup = false };
        var item = new SceneObject("text") { Components = { label } };
        (item.Rect.OffsetMin, item.Rect.OffsetMax) = (Vector2.Zero, new Vector2(width, 300));
        item.SetParent(Scene.Root);
        return label;
    }
}
