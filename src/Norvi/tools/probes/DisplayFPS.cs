namespace Norvi.util.diagnostics;

/// <summary>Marks the place of a frame counter. It shows nothing: the benchmarks measure frames.</summary>
public sealed class DisplayFPS : Component;
