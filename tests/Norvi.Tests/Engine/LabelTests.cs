/*
 * Checks how a Label turns text into lines and runs of glyphs: faces, markup, line breaks,
 * directions, overflow and when a layout is made anew. Show puts a label into the scene at a given
 * place, and the tests then read label.Laid, mostly through Runs, which lists the glyph runs of
 * all lines. Painting is covered by letting a frame pass and looking at what the run has logged.
 * Places in the laid text count without markup tags, so tests that use markup have to map them
 * back to the source.
 */
using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class LabelTests : IDisposable
{
    private readonly TestRun run = new(1000, 780);

    /// <summary>
    /// Makes the canvas as large as the screen of the run, so that one unit is one pixel.
    /// </summary>
    public LabelTests() => Canvas.ReferenceSize = new Vector2(1000, 780);

    public void Dispose() => run.Dispose();

    [Fact]
    public void Every_face_draws_the_text_of_its_script()
    {
        // Counts the samples and places them three to a row, from the top down: number 4 is in
        // column 1 of row 1, so at x 20 + 320 = 340 and y 680 - 92 = 588.
        var place = 0;
        foreach (var (face, sentence) in ScriptSamples.Sentences)
        {
            var fromTheRight = face is FontFace.NotoSansHebrew or FontFace.NotoNaskhArabic;
            var label = new Label { Text = sentence, Face = face, Size = 26, Color = Color.Black, Align = fromTheRight ? Alignment.MiddleRight : Alignment.MiddleLeft };
            // Narrow enough for the scripts without spaces to need two lines.
            Show(label, new Rect(20 + place % 3 * 320, 680 - place / 3 * 92, 300, 80));
            // Drawn counts only the runs that use the face itself, so a letter that had to be
            // borrowed from another face is missing here.
            Assert.Equal(sentence.Replace(" ", ""), Drawn(label, face));
            place++;

            // In a text whose face is another one the same letters come from the same place.
            label.Face = FontFace.NotoSans;
            // Glyph 0 is the one a font shows for a character it lacks.
            Assert.DoesNotContain(Runs(label), glyphs => glyphs.Glyphs.Contains((ushort)0));
            label.Face = face;
        }
        // A face that is added without a sample sentence fails here.
        Assert.Equal(Enum.GetValues<FontFace>().Length, place);
        run.NextFrame();
        run.Host.SavePicture(Path.Combine(AppContext.BaseDirectory, "Pictures", "faces.png"));
        Assert.Empty(run.Entries);
    }

    /// <summary>
    /// In the results [b:x] is a run in bold, [i:x] in italics and [bi:x] in both. A closing tag
    /// pairs with the nearest open one of its kind: in "&lt;b&gt;&lt;b&gt;x&lt;/b&gt;" that is the
    /// second, so the first stays as text. Tags may overlap, and neighbours of the same cut join
    /// into one run, as "bbb" shows.
    /// </summary>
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

        // Run places index the code points of the line's text, from which the tags are gone, not
        // label.Text. The cast to char is enough as these samples are plain ASCII.
        string Characters(GlyphRun glyphs) => string.Concat(label.Laid.Lines[0].Text.CodePoints[glyphs.Start..glyphs.End].Select(code => (char)code));

        static string Name(FontCut cut) => (Is(cut, 700, false), Is(cut, 400, true), Is(cut, 700, true)) switch
        {
            (true, _, _) => "b",
            (_, true, _) => "i",
            (_, _, true) => "bi",
            _ => "",
        };

        static bool Is(FontCut cut, int weight, bool italic) => cut == Fonts.Get(FontFace.NotoSans, weight, italic);
    }

    /// <summary>Words as people of the language part them; a line may end between any two.</summary>
    [Theory]
    [InlineData("ภาษา|ไทย|เป็น|ภาษา|ที่|สวย|งาม|และ|มี|เสียง|วรรณยุกต์")]
    [InlineData("ភាសា|ខ្មែរ|គឺ|ជា|ភាសា|ដ៏|ស្រស់|ស្អាត|របស់|ប្រទេស|កម្ពុជា")]
    [InlineData("ພາສາ|ລາວ|ເປັນ|ພາສາ|ທີ່|ສວຍ|ງາມ|ຂອງ|ປະເທດ|ລາວ")]
    [InlineData("မြန်မာ|ဘာသာ|သည်|လှပ|သော|ဘာသာ|စကား|ဖြစ်|သည်")]
    [InlineData("한국어는 |아름다운 |언어입니다 |그리고 |배우기 |좋습니다")]
    [InlineData("Words |with |spaces |break |there, |of |course")]
    public void Lines_end_between_words(string words)
    {
        var allowed = new HashSet<int>();
        // Adds up the lengths to the places where a line may end: "Words |with |spaces " gives 6,
        // 11 and 18. The end of the text is among them, which the last line needs.
        foreach (var word in words.Split('|')) allowed.Add(allowed.Count == 0 ? word.Length : allowed.Max() + word.Length);
        var label = new Label { Text = words.Replace("|", "") };
        Show(label, new Rect(0, 0, 0, 300));
        for (var width = 100; width < 300; width += 10)
        {
            label.Rect.SetLength(0, width);
            // A single line is right only if the whole text fits into the width; otherwise a label
            // that never breaks would pass the checks below.
            Assert.True(label.Laid.Lines.Count > 1 || label.Measure().X <= width);
            Assert.All(label.Laid.Lines, line => Assert.Contains(line.LastPlace, allowed));
            Assert.All(label.Laid.Lines, line => Assert.InRange(line.Width, 0, width + TextLayout.Tolerance));
        }
    }

    [Theory]
    [InlineData("two words, well-known", "two |words, |well-|known")]
    [InlineData("ไทยเป็น", "ไท|ย|เป็|น")]
    [InlineData("中文 ok", "中|文 |ok")]
    public void Without_dictionaries_lines_end_between_characters(string text, string expected)
    {
        var ends = LineBreaks.FindSimply(text);
        // Each end is the place behind its piece, and the last is the length of the text: for "中文
        // ok" they are 1, 3 and 5. The space stays with the piece before it.
        Assert.Equal(expected, string.Join('|', ends.Select((end, index) => text[(index == 0 ? 0 : ends[index - 1])..end])));
    }

    [Theory]
    [InlineData("abc שלום xyz", "abc םולש xyz")]
    [InlineData("abc שלום 123 xyz", "abc 123 םולש xyz")]
    [InlineData("שלום abc 123!", "!abc 123 םולש")]
    [InlineData("(שלום) 12,5", "12,5 )םולש(")]
    [InlineData("שלום <b>עולם</b> 7", "7 םלוע םולש")]
    public void Mixed_directions_stand_in_reading_order(string text, string fromTheLeft)
    {
        var label = new Label { Text = text };
        Show(label, new Rect(0, 0, 900, 30));
        var shown = label.Laid.Lines[0].Text;
        // Sorts the characters by the left edge of their selection, which gives the order on the
        // screen. Places leads from a shown character back to its place in the source, past the
        // tags. The source characters are joined, so a bracket appears as typed, not as the
        // mirrored glyph.
        var places = shown.Places[..shown.Length].OrderBy(place => label.SelectionOf(place, place + 1).Single().X);
        Assert.Equal(fromTheLeft, string.Concat(places.Select(place => text[place])));
    }

    [Fact]
    public void What_does_not_fit_is_cut_shortened_or_made_smaller()
    {
        const string Text = "A text that is longer than the room there is for it";
        var label = new Label { Text = Text, Size = 20 };
        Show(label, new Rect(0, 0, 150, 60));
        // Text that may run over keeps all its lines, though only two of the four fit into the
        // height of 60.
        Assert.Equal(4, label.Laid.Lines.Count);

        label.Overflow = TextOverflow.Cut;
        Assert.Equal(["A text that is ", "longer than the "], Lines());

        label.Overflow = TextOverflow.Ellipsis;
        Assert.Equal("longer than t…", Lines()[1]);
        // Without wrapping there is one line, and the ellipsis now makes it fit the width of 150
        // instead of the height.
        label.Wrap = false;
        Assert.Equal(["A text that is l…"], Lines());
        Assert.InRange(label.Laid.Size.X, 130, 150);

        (label.Wrap, label.AutoSize) = (true, true);
        // AutoSize comes before the ellipsis: smaller letters make room for the whole text, and
        // nothing is cut.
        Assert.Equal(Text, string.Concat(Lines()));
        Assert.InRange(label.Laid.Size.Y, 40, 60);

        string[] Lines() => [.. label.Laid.Lines.Select(line => string.Concat(line.Text.CodePoints[line.Start..line.End].Select(code => (char)code)))];
    }

    [Fact]
    public void A_text_is_laid_out_again_only_when_that_changes_something()
    {
        var label = new Label { Text = "Some words that fill more than one line" };
        Show(label, new Rect(0, 0, 200, 60));
        // The argument label.Laid is read before After makes its change, so the old layout is
        // compared with the new one; the other way round, both would be the new one. The copied
        // string is another object with equal characters, and that must not count as a change.
        Assert.All<Action>(
            [
                () => label.Color = Color.Black, () => label.Tint = Color.Black, () => label.Align = Alignment.LowerRight, () => label.Rect.SetLength(1, 90),
                () => run.NextFrame(), () => label.Text = new string(label.Text),
            ],
            change => Assert.Same(label.Laid, After(change)));
        Assert.All<Action>(
            [
                () => label.Text += "!", () => label.Size++, () => label.Bold = true, () => label.Rect.SetLength(0, 150),
                () => label.Face = FontFace.NotoSansThai, () => label.LineHeight = 2,
            ],
            change => Assert.NotSame(label.Laid, After(change)));

        // Changes stay on the label and add up, so each is compared with the state its forerunner
        // left.
        TextLayout After(Action change)
        {
            change();
            return label.Laid;
        }
    }

    [Fact]
    public void A_missing_face_is_replaced_by_the_plain_one_and_told_once()
    {
        var label = new Label { Text = "Text", Face = (FontFace)99 };
        Show(label, new Rect(0, 0, 200, 60));
        // Asks for the missing face once more in another weight, which must bring the bold plain
        // face but no second log entry.
        label.Bold = true;
        run.NextFrame();
        Assert.Same(Fonts.Get(FontFace.NotoSans, 700, false), Runs(label).Single().Cut);
        Assert.Equal("The font face 99 is missing.", Assert.Single(run.Entries).Message);
    }

    /// <summary>
    /// The first string names the case and goes into the messages of failed checks, as the texts
    /// themselves are too long or unreadable. The Thai entry has 14,286 times 7 characters, so
    /// 100,002.
    /// </summary>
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
            // A new label for each kind of overflow; shrinking is tried together with the ellipsis
            // only.
            var label = new Label { Text = text, Overflow = overflow, AutoSize = overflow == TextOverflow.Ellipsis, Color = Color.Black };
            Show(label, new Rect(0, 0, 300, 200));
            run.NextFrame();
            // Even a text with nothing to show must measure at least one line's height.
            Assert.True(label.Measure(300).Y >= label.Size, what);
            Assert.InRange(label.CaretAt(new Vector2(150, 100)), 0, text.Length);
            // Only visible overflow may be higher than the room of 200.
            Assert.True(overflow == TextOverflow.Visible || label.Laid.Size.Y <= 200, what);
            label.Object.Destroy();
        }
        Assert.Empty(run.Faults);
    }

    /// <summary>What the label draws with the face itself, spaces aside, and without missing glyphs.</summary>
    private static string Drawn(Label label, FontFace face)
    {
        // Start and End are used as places in label.Text here, which holds only while the text has
        // no markup that is taken out.
        var own = Fonts.Get(face, 400, false);
        Assert.All(Runs(label), glyphs => Assert.DoesNotContain((ushort)0, glyphs.Glyphs));
        return string.Concat(Runs(label).Where(glyphs => glyphs.Cut == own).Select(glyphs => label.Text[glyphs.Start..glyphs.End])).Replace(" ", "");
    }

    private static IEnumerable<GlyphRun> Runs(Label label) => label.Laid.Lines.SelectMany(line => line.Runs).Select(placed => placed.Run);

    private static void Show(Label label, Rect place)
    {
        var item = new SceneObject("text") { Components = { label } };
        // Place ties the item to the lower left corner of its parent, and the offsets then set two
        // opposite corners: Rect(20, 680, 300, 80) reaches from (20, 680) to (320, 760).
        item.Rect.Place(Vector2.Zero, place.Size);
        (item.Rect.OffsetMin, item.Rect.OffsetMax) = (place.Position, new Vector2(place.Right, place.Top));
        item.SetParent(Scene.Root);
    }
}
