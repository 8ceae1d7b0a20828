using SkiaSharp;
using Topten.RichTextKit;
using Topten.RichTextKit.Utils;

namespace Norvi.Engine;

/// <summary>Turns one paragraph after the other into lines of placed glyphs.</summary>
internal sealed class Shaper(SourceText text, TextStyle style)
{
    /// <summary>A block that has held a text of this length keeps too much memory to be used again.</summary>
    private const int LargeText = 5_000;

    [ThreadStatic]
    private static TextBlock? spare;

    /// <summary>Lays out all paragraphs.</summary>
    /// <param name="width">Where lines wrap, or infinity.</param>
    public List<TextLine> Lay(float width)
    {
        var lines = new List<TextLine>();
        foreach (var paragraph in text.Paragraphs()) AddLines(lines, paragraph, width);
        return lines;
    }

    /// <summary>Lays out code points without a line end in one line.</summary>
    public TextLine LayOne(Range range)
    {
        var lines = new List<TextLine>();
        AddLines(lines, range, float.PositiveInfinity);
        return lines[0];
    }

    private void AddLines(List<TextLine> lines, Range paragraph, float width)
    {
        var (start, length) = paragraph.GetOffsetAndLength(text.Length);
        if (length == 0)
        {
            lines.Add(new TextLine(text, [], 0, start, start, Wrapped: false));
            return;
        }

        CutMapper.Install();
        var block = spare ?? new TextBlock();
        spare = null;
        var rightToLeft = IsRightToLeft(start, start + length);
        block.Alignment = TextAlignment.Left;
        block.BaseDirection = rightToLeft ? TextDirection.RTL : TextDirection.LTR;
        block.MaxWidth = float.IsFinite(width) ? width : null;
        AddRuns(block, start, start + length);

        var lastLetterFromRight = rightToLeft;
        foreach (var line in block.Lines) lines.Add(Read(line, start, rightToLeft, ref lastLetterFromRight));
        lines[^1] = lines[^1] with { Wrapped = false };

        block.Clear();
        if (length < LargeText) spare = block;
        else TextBlock.ResetPooledMemory();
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
        FontCut? current = null;
        var runStart = start;
        for (var index = start; index < end; index++)
        {
            var cut = CutFor(index, index > start && text.Emphases[index] == text.Emphases[index - 1] ? current : null);
            if (cut == current) continue;
            Add(runStart, index, current);
            (runStart, current) = (index, cut);
        }
        Add(runStart, end, current);

        void Add(int from, int to, FontCut? cut)
        {
            if (cut is not null) block.AddText(new Slice<int>(text.CodePoints, from, to - from), new RunStyle(cut, style.Size));
        }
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
        return Fonts.FaceFor(codePoint) is { } face ? Fonts.Get(face, weight, italic) : wanted;
    }

    private TextLine Read(Topten.RichTextKit.TextLine line, int offset, bool rightToLeft, ref bool lastLetterFromRight)
    {
        var runs = new GlyphRun[line.Runs.Count];
        var levels = new int[runs.Length];
        float width = 0, trailing = 0;
        for (var index = 0; index < runs.Length; index++)
        {
            var run = line.Runs[index];
            runs[index] = Read(run, line.YCoord + line.BaseLine, offset);
            levels[index] = Level(run, rightToLeft, ref lastLetterFromRight);
            if (runs[index].Trailing) trailing += run.Width;
            else width += run.Width;
        }
        Place(runs, levels, rightToLeft ? -trailing : 0);
        return new TextLine(text, runs, width, line.Start + offset, line.End + offset, Wrapped: true);
    }

    private static GlyphRun Read(FontRun run, float baseLine, int offset)
    {
        var positions = run.GlyphPositions.ToArray();
        for (var index = 0; index < positions.Length; index++) positions[index].Offset(-run.XCoord, -baseLine);
        var clusters = run.Clusters.ToArray();
        for (var index = 0; index < clusters.Length; index++) clusters[index] += offset;
        var style = (RunStyle)run.Style;
        return new GlyphRun
        {
            Cut = style.Cut,
            Size = style.FontSize,
            Glyphs = run.Glyphs.ToArray(),
            Positions = positions,
            Clusters = clusters,
            Edges = run.RelativeCodePointXCoords.ToArray(),
            Start = run.Start + offset,
            Width = run.Width,
            RightToLeft = run.Direction == TextDirection.RTL,
            Trailing = run.RunKind == FontRunKind.TrailingWhitespace,
        };
    }

    /// <summary>How deep a run is nested: numbers among letters from the right are read from the left, but keep their place among them.</summary>
    private static int Level(FontRun run, bool rightToLeft, ref bool lastLetterFromRight)
    {
        if (run.RunKind == FontRunKind.TrailingWhitespace) return rightToLeft ? 1 : 0;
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

    /// <summary>Places the runs from the left: each stretch of runs at or above a level is turned round, the deepest first.</summary>
    private static void Place(GlyphRun[] runs, int[] levels, float x)
    {
        var order = Enumerable.Range(0, runs.Length).ToArray();
        for (var level = 2; level >= 1; level--)
        {
            for (var start = 0; start < runs.Length; start++)
            {
                var end = start;
                while (end < runs.Length && levels[order[end]] >= level) end++;
                if (end > start) Array.Reverse(order, start, end - start);
                start = end;
            }
        }
        foreach (var index in order)
        {
            runs[index].X = x;
            x += runs[index].Width;
        }
    }
}
