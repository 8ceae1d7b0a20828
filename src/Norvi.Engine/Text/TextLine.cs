namespace Norvi.Engine;

/// <summary>One line of a laid-out text.</summary>
/// <param name="Paragraph">What it is cut from.</param>
/// <param name="Start">The first code point.</param>
/// <param name="End">The code point after the last one, line end not counted.</param>
/// <param name="VisibleEnd">The same without the spaces at the end of a wrapped line: they take no room.</param>
/// <param name="Wrapped">Whether its paragraph goes on in the next line.</param>
/// <param name="Torn">Whether it ends where no line should, for want of room.</param>
internal sealed record TextLine(Paragraph Paragraph, int Start, int End, int VisibleEnd, bool Wrapped, bool Torn)
{
    private IReadOnlyList<(GlyphRun Run, float X)>? runs;

    public float Width { get; } = Paragraph.WidthOf(Start, VisibleEnd);

    public SourceText Text => Paragraph.Text;

    /// <summary>In the order in which they are read, each with its distance from the line's left end.</summary>
    public IReadOnlyList<(GlyphRun Run, float X)> Runs => runs ??= Paragraph.Place(Start, VisibleEnd);

    /// <summary>The place in the original text where the line begins.</summary>
    public int FirstPlace => Text.Places[Start];

    /// <summary>The place in the original text that follows the line.</summary>
    public int LastPlace => Text.Places[End];
}
