using SkiaSharp;
using Topten.RichTextKit;
using Topten.RichTextKit.Utils;

namespace Norvi.Engine;

/// <summary>Turns text into placed glyphs, a paragraph at a time.</summary>
internal sealed class Shaper(SourceText text, TextStyle style)
{
    /// <summary>Longer texts go through the shaper in pieces: its time for brackets in mixed directions grows with the square of the length.</summary>
    private const int LongestPiece = 1_000;

    /// <summary>Its buffers grow to what is needed, so it is used again and again.</summary>
    [ThreadStatic]
    private static TextBlock? block;

    static Shaper()
    {
        var mapper = new CutMapper();
        FontMapper.Default = mapper;
        FontFallback.CharacterMatcher = mapper;
    }

    public Paragraph[] ShapeAll() => [.. text.Paragraphs().Select(range => Shape(range.Start, range.End))];

    /// <summary>Shapes code points that have no line end among them.</summary>
    public Paragraph Shape(int start, int end)
    {
        var rightToLeft = IsRightToLeft(start, end);
        var runs = new List<GlyphRun>();
        var advances = new float[end - start + 1];
        var lastLetterFromRight = rightToLeft;
        for (var (piece, next) = (start, 0); piece < end; piece = next)
        {
            next = EndOfPiece(piece, end);
            block ??= new TextBlock { Alignment = TextAlignment.Left };
            // Not afterwards: a text that fails must leave nothing behind for the next one.
            block.Clear();
            block.BaseDirection = rightToLeft ? TextDirection.RTL : TextDirection.LTR;
            AddRuns(block, piece, next);
            foreach (var run in block.FontRuns)
            {
                runs.Add(Read(run, piece, Level(run, rightToLeft, ref lastLetterFromRight)));
                AddAdvances(advances.AsSpan(piece - start + run.Start), run);
            }
        }
        return new Paragraph(text, start, end, rightToLeft, runs, advances);
    }

    /// <summary>Pieces end after a space, if there is one.</summary>
    private int EndOfPiece(int start, int end)
    {
        if (end - start <= LongestPiece) return end;
        var space = text.CodePoints.AsSpan(start, LongestPiece).LastIndexOf(' ');
        return space < 0 ? start + LongestPiece : start + space + 1;
    }

    private bool IsRightToLeft(int start, int end)
    {
        if (style.Direction != ReadingDirection.Auto) return style.Direction == ReadingDirection.RightToLeft;
        for (var index = start; index < end; index++)
        {
            if (Characters.IsRightToLeft(text.CodePoints[index])) return true;
            if (Characters.IsLeftToRight(text.CodePoints[index])) return false;
        }
        return false;
    }

    /// <summary>Gives each stretch of text the cut that draws it.</summary>
    private void AddRuns(TextBlock block, int start, int end)
    {
        var runStart = start;
        var current = CutFor(start, null);
        for (var index = start + 1; index < end; index++)
        {
            var cut = CutFor(index, text.Emphases[index] == text.Emphases[index - 1] ? current : null);
            if (cut == current) continue;
            Add(runStart, index, current);
            (runStart, current) = (index, cut);
        }
        Add(runStart, end, current);

        void Add(int from, int to, FontCut cut) => block.AddText(new Slice<int>(text.CodePoints, from, to - from), new RunStyle(cut, style.Size));
    }

    private FontCut CutFor(int index, FontCut? before)
    {
        var codePoint = text.CodePoints[index];
        // What clings to the letter before it must be shaped with it; a space keeps a run whole.
        if (before is not null && (Characters.IsInvisible(codePoint) || (codePoint == ' ' || Characters.IsMark(codePoint)) && before.Has(codePoint))) return before;
        var weight = text.Emphases[index].HasFlag(Emphasis.Bold) ? Math.Max(style.Weight, 700) : style.Weight;
        var italic = style.Italic || text.Emphases[index].HasFlag(Emphasis.Italic);
        var wanted = Fonts.Get(style.Face, weight, italic);
        if (wanted.Has(codePoint)) return wanted;
        if (Fonts.FaceFor(codePoint) is not { } face) return wanted;
        var other = Fonts.Get(face, weight, italic);
        return other.Has(codePoint) ? other : Fonts.Get(face, 400, italic);
    }

    private static GlyphRun Read(FontRun run, int offset, int level)
    {
        var positions = run.GlyphPositions.ToArray();
        // The block has moved them to their place in its one line.
        for (var index = 0; index < positions.Length; index++) positions[index].Offset(-run.XCoord, -run.Line.YCoord - run.Line.BaseLine);
        var clusters = run.Clusters.ToArray();
        for (var index = 0; index < clusters.Length; index++) clusters[index] += offset;
        var runStyle = (RunStyle)run.Style;
        return new GlyphRun
        {
            Cut = runStyle.Cut,
            Size = runStyle.FontSize,
            Glyphs = run.Glyphs.ToArray(),
            Positions = positions,
            Clusters = clusters,
            Start = run.Start + offset,
            End = run.End + offset,
            Width = run.Width,
            Level = level,
        };
    }

    private static void AddAdvances(Span<float> advances, FontRun run)
    {
        var before = advances[0];
        for (var index = 0; index < run.Length; index++)
        {
            var edge = run.RelativeCodePointXCoords[index];
            advances[index] = before + (run.Direction == TextDirection.RTL ? run.Width - edge : edge);
        }
        advances[run.Length] = before + run.Width;
    }

    /// <summary>How deep a run is nested: numbers among letters from the right are read from the left, but keep their place among them.</summary>
    private static int Level(FontRun run, bool rightToLeft, ref bool lastLetterFromRight)
    {
        var (hasLetter, hasDigit) = (false, false);
        for (var index = 0; index < run.Length; index++)
        {
            var codePoint = run.CodePoints[index];
            if (Characters.IsRightToLeft(codePoint)) lastLetterFromRight = true;
            else if (Characters.IsLeftToRight(codePoint)) (hasLetter, lastLetterFromRight) = (true, false);
            else hasDigit |= Characters.IsDigit(codePoint);
        }
        if (run.Direction == TextDirection.RTL) return 1;
        return rightToLeft || hasDigit && !hasLetter && lastLetterFromRight ? 2 : 0;
    }
}
