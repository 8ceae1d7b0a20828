namespace Norvi.Engine;

/// <summary>Text between two line ends, shaped as one endless line. Lines of any width are cut from it without shaping it again.</summary>
internal sealed class Paragraph
{
    private readonly IReadOnlyList<GlyphRun> runs;

    /// <summary>For each code point, and for the end, the width of what is read before it.</summary>
    private readonly float[] advances;

    /// <summary>The code points that lines may begin with, and the end.</summary>
    private int[]? breaks;

    private bool[]? letters;

    /// <param name="text">What start and end count in.</param>
    /// <param name="start">The first code point.</param>
    /// <param name="end">The code point after the last one.</param>
    /// <param name="rightToLeft">Whether its lines begin at the right.</param>
    /// <param name="runs">In the order in which they are read.</param>
    /// <param name="advances">For each code point, and for the end, the width of what is read before it.</param>
    public Paragraph(SourceText text, int start, int end, bool rightToLeft, IReadOnlyList<GlyphRun> runs, float[] advances)
    {
        (Text, Start, End, RightToLeft) = (text, start, end, rightToLeft);
        this.runs = runs;
        this.advances = advances;
    }

    public SourceText Text { get; }
    public int Start { get; }
    public int End { get; }
    public bool RightToLeft { get; }

    /// <summary>Width of what is read between two code points.</summary>
    public float WidthOf(int start, int end) => advances[end - Start] - advances[start - Start];

    /// <summary>Lines no wider than this, where that can be.</summary>
    public void AddLines(List<TextLine> lines, float width)
    {
        var start = Start;
        while (WidthOf(start, End) > width)
        {
            var (end, torn) = LineEnd(start, width);
            if (end >= End) break;
            lines.Add(new TextLine(this, start, end, WithoutSpaces(start, end), Wrapped: true, torn));
            start = end;
        }
        lines.Add(new TextLine(this, start, End, End, Wrapped: false, Torn: false));
    }

    /// <summary>The last place, between two letters as they are drawn, up to which the text from start is no wider than this.</summary>
    public int LastWithin(int start, float width)
    {
        var last = start;
        for (var index = start + 1; index < End && WidthOf(start, index) <= width; index++)
        {
            if (BeginsLetter(index)) last = index;
        }
        return last;
    }

    /// <summary>Whether something of its own is drawn for the code point: marks and later parts of a ligature belong to what is before them.</summary>
    public bool BeginsLetter(int codePoint) => (letters ??= FindLetters())[codePoint - Start];

    /// <summary>The parts of the runs between two code points, each with its distance from the left end of what is drawn.</summary>
    public IReadOnlyList<(GlyphRun Run, float X)> Place(int start, int end)
    {
        var parts = runs.Where(run => run.Start < end && run.End > start).Select(run => Part(run, Math.Max(run.Start, start), Math.Min(run.End, end))).ToArray();
        var order = VisualOrder(parts);
        var placed = new (GlyphRun, float)[parts.Length];
        var x = 0f;
        foreach (var index in order)
        {
            placed[index] = (parts[index], x);
            x += parts[index].Width;
        }
        return placed;
    }

    private (int End, bool Torn) LineEnd(int start, float width)
    {
        breaks ??= LineBreaks.Find(Text.CodePoints.AsSpan(Start, End - Start), Start);
        var next = Array.BinarySearch(breaks, start + 1);
        if (next < 0) next = ~next;
        var fitting = -1;
        while (next < breaks.Length && WidthOf(start, WithoutSpaces(start, breaks[next])) <= width) fitting = breaks[next++];
        if (fitting > 0) return (fitting, false);
        var torn = LastWithin(start, width);
        return torn > start ? (torn, true) : (AfterFirst(start), true);
    }

    /// <summary>Past the first letter, for lines that have no room for one.</summary>
    private int AfterFirst(int start)
    {
        var end = start + 1;
        while (end < End && !BeginsLetter(end)) end++;
        return end;
    }

    private bool[] FindLetters()
    {
        var found = new bool[End - Start];
        foreach (var run in runs)
        {
            foreach (var cluster in run.Clusters) found[cluster - Start] = true;
            // Some ligatures are a wide glyph and an empty one.
            var next = run.End;
            for (var index = run.End - 1; index > run.Start; index--)
            {
                if (!found[index - Start]) continue;
                if (WidthOf(index, next) <= 0) found[index - Start] = false;
                else next = index;
            }
            found[run.Start - Start] = true;
        }
        return found;
    }

    private int WithoutSpaces(int start, int end)
    {
        while (end > start && Text.CodePoints[end - 1] == ' ') end--;
        return end;
    }

    private GlyphRun Part(GlyphRun run, int start, int end)
    {
        if (start == run.Start && end == run.End) return run;
        var first = 0;
        while (first < run.Clusters.Count && !Within(run.Clusters[first])) first++;
        var last = first;
        while (last < run.Clusters.Count && Within(run.Clusters[last])) last++;
        return new GlyphRun
        {
            Cut = run.Cut,
            Size = run.Size,
            Glyphs = run.Glyphs[first..last],
            Positions = run.Positions[first..last],
            Clusters = run.Clusters[first..last],
            Start = start,
            End = end,
            Width = WidthOf(start, end),
            Level = run.Level,
            Origin = run.RightToLeft ? WidthOf(end, run.End) : WidthOf(run.Start, start),
        };

        bool Within(int cluster) => cluster >= start && cluster < end;
    }

    /// <summary>Each stretch of runs at or above a level is turned round, the deepest first.</summary>
    private static int[] VisualOrder(GlyphRun[] parts)
    {
        var order = new int[parts.Length];
        for (var index = 0; index < order.Length; index++) order[index] = index;
        for (var level = parts.Length == 0 ? 0 : parts.Max(part => part.Level); level >= 1; level--)
        {
            for (var start = 0; start < order.Length; start++)
            {
                var end = start;
                while (end < order.Length && parts[order[end]].Level >= level) end++;
                if (end > start) Array.Reverse(order, start, end - start);
                start = end;
            }
        }
        return order;
    }
}
