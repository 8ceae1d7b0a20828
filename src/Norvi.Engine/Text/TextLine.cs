namespace Norvi.Engine;

/// <summary>One line of a laid-out text.</summary>
/// <param name="Text">What the code points count in.</param>
/// <param name="Runs">In the order in which they are read.</param>
/// <param name="Width">Without the spaces at the end of a wrapped line.</param>
/// <param name="Start">The first code point.</param>
/// <param name="End">The code point after the last one, line end not counted.</param>
/// <param name="Wrapped">Whether its paragraph goes on in the next line.</param>
internal sealed record TextLine(SourceText Text, IReadOnlyList<GlyphRun> Runs, float Width, int Start, int End, bool Wrapped)
{
    /// <summary>The last code point, beginning a cluster, before which the line's beginning is no wider than this.</summary>
    public int EndWithin(float width)
    {
        var end = Start;
        var before = 0f;
        foreach (var run in Runs)
        {
            foreach (var cluster in run.Clusters.Order())
            {
                if (before + run.Advance(cluster) > width) return end;
                end = cluster;
            }
            before += run.Width;
        }
        return before <= width ? End : end;
    }

    /// <summary>The place in the original text where the line begins.</summary>
    public int FirstPlace => Text.Places[Start];

    /// <summary>The place in the original text that follows the line.</summary>
    public int LastPlace => Text.Places[End];
}
