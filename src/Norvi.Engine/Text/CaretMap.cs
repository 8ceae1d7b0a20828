namespace Norvi.Engine;

/// <summary>Where each character that a reader sees stands, line by line: what carets and selections are placed by.</summary>
internal sealed class CaretMap
{
    private readonly IReadOnlyList<TextLine> lines;
    private readonly Cell[]?[] cells;
    private readonly HashSet<int> starts = [];

    public CaretMap(IReadOnlyList<TextLine> lines)
    {
        this.lines = lines;
        cells = new Cell[]?[lines.Count];
        var text = lines[0].Text.Original;
        for (var index = 0; index < text.Length; index = TextBoundaries.Next(text, index)) starts.Add(index);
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

        static bool Touch(float one, float other) => MathF.Abs(one - other) < 0.01f;
    }

    private Cell[] Cells(int line) => cells[line] ??= Build(lines[line]);

    private Cell[] Build(TextLine line)
    {
        var built = new List<Cell>();
        foreach (var run in line.Runs)
        {
            var clusters = run.Clusters.Distinct().Order().Where(start => !ClingsToTheOneBefore(line.Text, run, start)).ToArray();
            for (var index = 0; index < clusters.Length; index++)
            {
                AddCluster(built, line.Text, run, clusters[index], index + 1 < clusters.Length ? clusters[index + 1] : run.End);
            }
        }
        return [.. built];
    }

    /// <summary>Some ligatures are a wide glyph and an empty one.</summary>
    private static bool ClingsToTheOneBefore(SourceText text, GlyphRun run, int start) =>
        start > run.Start && run.EdgeOf(start) == run.EdgeOf(start + 1) && !Characters.IsInvisible(text.CodePoints[start]);

    /// <summary>A ligature holds several characters: they share its width.</summary>
    private void AddCluster(List<Cell> built, SourceText text, GlyphRun run, int start, int end)
    {
        var leading = run.X + run.EdgeOf(start);
        var trailing = run.X + run.EdgeOf(end);
        var characters = Enumerable.Range(start, end - start)
            .Where(codePoint => text.Places[codePoint] != text.Places[codePoint + 1])
            .Select(codePoint => text.Places[codePoint])
            .Where(starts.Contains).ToArray();
        if (characters.Length == 0 && built.Count > 0) built[^1] = built[^1] with { Trailing = trailing };
        for (var index = 0; index < characters.Length; index++)
        {
            var share = (trailing - leading) / characters.Length;
            built.Add(new Cell(characters[index], leading + share * index, leading + share * (index + 1)));
        }
    }
}
