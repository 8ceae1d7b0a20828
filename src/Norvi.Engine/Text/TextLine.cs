namespace Norvi.Engine;

/// <summary>One line of a laid-out text.</summary>
/// <param name="Runs">In the order in which they are read.</param>
/// <param name="Width">Without the spaces at the end of a wrapped line.</param>
/// <param name="Start">The first code point.</param>
/// <param name="End">The code point after the last one, line end not counted.</param>
/// <param name="RightToLeft">The direction of its paragraph.</param>
/// <param name="Wrapped">Whether its paragraph goes on in the next line.</param>
internal sealed record TextLine(IReadOnlyList<GlyphRun> Runs, float Width, int Start, int End, bool RightToLeft, bool Wrapped);
