namespace Norvi.Engine;

/// <summary>Where each character that a reader sees stands, line by line: what carets and selections are placed by.</summary>
internal sealed class CaretMap
{
    private readonly IReadOnlyList<TextLine> lines;
    private readonly Cell[]?[] cells;
    private readonly HashSet<int> characters = [];

    public CaretMap(IReadOnlyList<TextLine> lines)
    {
        this.lines = lines;
        cells = new Cell[]?[lines.Count];
        var text = lines[0].Text.Original;
        for (var index = 0; index < text.Length; index = TextBoundaries.Next(text, index)) characters.Add(index);
    }

    /// <summary>One visible character: its place in the text, and its edges from the line's left end. Leading comes first in reading.</summary>
    private readonly record struct Cell(int Start, float Leading, float Trailing);

    /// <summary>The line that a caret at the index stands in.</summary>
    public int LineOf(int index)
    {
        var (low, high) = (0, lines.Count - 1);
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (lines[middle].FirstPlace <= index) low = middle;
            else high = middle - 1;
        }
        return low;
    }

    /// <summary>The caret's distance from the line's left end.</summary>
    public float XOf(int line, int index)
    {
        var found = Cells(line);
        if (found.Length == 0) return 0;
        if (index >= lines[line].LastPlace) return found[^1].Trailing;
        var cell = Array.FindLastIndex(found, cell => cell.Start <= index);
        return found[Math.Max(cell, 0)].Leading;
    }

    /// <summary>The index whose caret stands nearest.</summary>
    public int IndexAt(int line, float x)
    {
        var nearest = EndOf(line);
        var distance = MathF.Abs(XOf(line, nearest) - x);
        foreach (var cell in Cells(line))
        {
            if (MathF.Abs(cell.Leading - x) >= distance) continue;
            distance = MathF.Abs(cell.Leading - x);
            nearest = cell.Start;
        }
        return nearest;
    }

    /// <summary>The last index whose caret stands in the line.</summary>
    public int EndOf(int line) => lines[line].Wrapped && Cells(line) is { Length: > 0 } found ? found[^1].Start : lines[line].LastPlace;

    /// <summary>Stretches of the line that the characters from start to end cover, in no order.</summary>
    public IEnumerable<(float Left, float Right)> Covered(int line, int start, int end)
    {
        (float Left, float Right)? open = null;
        foreach (var cell in Cells(line))
        {
            if (cell.Start < start || cell.Start >= end) continue;
            var (left, right) = (MathF.Min(cell.Leading, cell.Trailing), MathF.Max(cell.Leading, cell.Trailing));
            if (open is { } before && (Touch(before.Right, left) || Touch(right, before.Left)))
            {
                open = (MathF.Min(before.Left, left), MathF.Max(before.Right, right));
                continue;
            }
            if (open is { } finished) yield return finished;
            open = (left, right);
        }
        if (open is { } last) yield return last;

        static bool Touch(float one, float other) => MathF.Abs(one - other) < TextLayout.Tolerance;
    }

    private Cell[] Cells(int line) => cells[line] ??= [.. Build(lines[line])];

    private List<Cell> Build(TextLine line)
    {
        var built = new List<Cell>();
        foreach (var (run, x) in line.Runs)
        {
            for (var start = run.Start; start < run.End;)
            {
                var end = start + 1;
                while (end < run.End && !line.Paragraph.BeginsLetter(end)) end++;
                AddLetter(built, line, run, x, start, end);
                start = end;
            }
        }
        AddTrailingSpaces(built, line);
        return built;
    }

    /// <summary>Spaces at the end of a wrapped line run out of it at the side where its paragraph ends.</summary>
    private static void AddTrailingSpaces(List<Cell> built, TextLine line)
    {
        for (var space = line.VisibleEnd; space < line.End; space++) built.Add(new Cell(line.Text.Places[space], Edge(space), Edge(space + 1)));

        float Edge(int codePoint)
        {
            var beyond = line.Paragraph.WidthOf(line.VisibleEnd, codePoint);
            return line.Paragraph.RightToLeft ? -beyond : line.Width + beyond;
        }
    }

    /// <summary>A ligature holds several characters: they share its width.</summary>
    private void AddLetter(List<Cell> built, TextLine line, GlyphRun run, float x, int start, int end)
    {
        var (leading, trailing) = (Edge(start), Edge(end));
        var found = line.Text.Places.AsSpan(start, end - start).ToArray().Where(characters.Contains).ToArray();
        if (found.Length == 0 && built.Count > 0) built[^1] = built[^1] with { Trailing = trailing };
        for (var index = 0; index < found.Length; index++)
        {
            var share = (trailing - leading) / found.Length;
            built.Add(new Cell(found[index], leading + share * index, leading + share * (index + 1)));
        }

        float Edge(int codePoint) => x + (run.RightToLeft ? line.Paragraph.WidthOf(codePoint, run.End) : line.Paragraph.WidthOf(run.Start, codePoint));
    }
}
