using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class LabelTests : IDisposable
{
    private readonly TestRun run = new(1000, 760);

    public LabelTests() => Canvas.ReferenceSize = new Vector2(1000, 760);

    public void Dispose() => run.Dispose();

    [Fact]
    public void Every_face_draws_the_text_of_its_script()
    {
        var place = 0;
        foreach (var (face, sentence) in ScriptSamples.Sentences)
        {
            var label = new Label { Text = sentence, Face = face, Size = 26, Color = Color.Black, Align = Alignment.MiddleLeft };
            Show(label, new Rect(20 + place % 2 * 490, 700 - place / 2 * 60, 470, 60));
            Assert.Equal(sentence, Drawn(label, face));
            place++;

            // In a text whose face is another one the same letters come from the same place.
            label.Face = FontFace.NotoSans;
            Assert.DoesNotContain(Runs(label), glyphs => glyphs.Glyphs.Contains((ushort)0));
            label.Face = face;
        }
        Assert.Equal(Enum.GetValues<FontFace>().Length, place);
        run.NextFrame();
        run.Host.SavePicture(Path.Combine(AppContext.BaseDirectory, "Pictures", "faces.png"));
        Assert.Empty(run.Entries);
    }

    [Theory]
    [InlineData("plain", "plain")]
    [InlineData("a <b>b</b> c", "a [b:b] c")]
    [InlineData("<i>i</i><b>b</b>", "[i:i][b:b]")]
    [InlineData("<b>b<i>bi</i></b>i", "[b:b][bi:bi]i")]
    [InlineData("<b>b<i>bi</b>i</i>", "[b:b][bi:bi][i:i]")]
    [InlineData("<b>b<b>b</b>b</b>-", "[b:bbb]-")]
    [InlineData("<b>open", "<b>open")]
    [InlineData("closed</b>", "closed</b>")]
    [InlineData("</b>wrong way<b>", "</b>wrong way<b>")]
    [InlineData("<b><b>x</b>", "<b>[b:x]")]
    [InlineData("<u>x</u> <color=red>y</color> 1 < 2 & 3 > 2 <b >z</b >", "<u>x</u> <color=red>y</color> 1 < 2 & 3 > 2 <b >z</b >")]
    [InlineData("<b></b>", "")]
    public void Only_paired_bold_and_italics_tags_are_markup(string text, string expected)
    {
        var label = new Label { Text = text };
        Show(label, new Rect(0, 0, 900, 30));
        var shown = Runs(label).Select(glyphs => (Name: Name(glyphs.Cut), Text: Characters(glyphs)));
        Assert.Equal(expected, string.Concat(shown.Select(part => part.Name == "" ? part.Text : $"[{part.Name}:{part.Text}]")));

        label.Markup = false;
        Assert.Equal(text, string.Concat(Runs(label).Select(Characters)));

        string Characters(GlyphRun glyphs) => string.Concat(label.Laid.Lines[0].Text.CodePoints[glyphs.Start..glyphs.End].Select(code => (char)code));

        static string Name(FontCut cut) => (cut == Fonts.Get(FontFace.NotoSans, 700, false), cut == Fonts.Get(FontFace.NotoSans, 400, true), cut == Fonts.Get(FontFace.NotoSans, 700, true)) switch
        {
            (true, _, _) => "b",
            (_, true, _) => "i",
            (_, _, true) => "bi",
            _ => "",
        };
    }

    public static TheoryData<string, string> HostileTexts => new()
    {
        { "lone surrogates", "a\uD83Db\uDE00c\uDE00\uD83D" },
        { "control characters", string.Concat(Enumerable.Range(0, 0x300).Select(code => (char)code)) },
        { "100,000 characters in one word", new string('m', 100_000) },
        { "100,000 characters in words", string.Concat(Enumerable.Repeat("word ", 20_000)) },
        { "100,000 characters of Thai", string.Concat(Enumerable.Repeat("ภาษาไทย", 14_286)) },
        { "100,000 line ends", new string('\n', 100_000) },
        { "100,000 marks on one letter", "e" + new string('\u0301', 100_000) },
        { "50,000 opening tags", string.Concat(Enumerable.Repeat("<b>", 25_000)) + string.Concat(Enumerable.Repeat("</b>", 25_000)) },
        { "100,000 characters of mixed directions", string.Concat(Enumerable.Repeat("abc שלום (123) مرحبا, xyz! ", 4_000)) },
        { "unclosed direction marks", "a\u202Eb\u2067c\u202Bd\u2066e\u202Df\u2069\u2069\u202C\u202C\u202C\u202C\u202Cg" },
        { "faces that nobody ships", "👩‍🚀🇫🇷 𓀀 \uE000 \uFFFF \uFFFE" },
    };

    /// <summary>Every way through a label with it; that a fault of painting would be logged is for <see cref="FrameOrderTests"/>.</summary>
    [Theory]
    [MemberData(nameof(HostileTexts))]
    public void Whatever_a_text_holds_it_is_drawn_or_cut(string what, string text)
    {
        foreach (var overflow in Enum.GetValues<TextOverflow>())
        {
            var label = new Label { Text = text, Overflow = overflow, AutoSize = overflow == TextOverflow.Ellipsis, Color = Color.Black };
            Show(label, new Rect(0, 0, 300, 200));
            run.NextFrame();
            Assert.True(label.Measure(300).Y >= label.Size, what);
            Assert.InRange(label.CaretAt(new Vector2(150, 100)), 0, text.Length);
            Assert.True(overflow == TextOverflow.Visible || label.Laid.Size.Y <= 200, what);
            label.Object.Destroy();
        }
        Assert.Empty(run.Faults);
    }

    /// <summary>What the label draws with the face itself, spaces aside, and without missing glyphs.</summary>
    private static string Drawn(Label label, FontFace face)
    {
        var own = Fonts.Get(face, 400, false);
        Assert.All(Runs(label), glyphs => Assert.DoesNotContain((ushort)0, glyphs.Glyphs));
        return string.Concat(Runs(label).Where(glyphs => glyphs.Cut == own).Select(glyphs => label.Text[glyphs.Start..glyphs.End]));
    }

    private static IEnumerable<GlyphRun> Runs(Label label) => label.Laid.Lines.SelectMany(line => line.Runs).Select(placed => placed.Run);

    private static void Show(Label label, Rect place)
    {
        var item = new SceneObject("text") { Components = { label } };
        item.Rect.Place(Vector2.Zero, place.Size);
        (item.Rect.OffsetMin, item.Rect.OffsetMax) = (place.Position, new Vector2(place.Right, place.Top));
        item.SetParent(Scene.Root);
    }
}
