using System.Numerics;

namespace Norvi.Engine;

/// <summary>What is known about the screen that the window is on. Sizes are pixels.</summary>
/// <param name="Modes">The sizes that the screen can be set to.</param>
/// <param name="Drawing">What draws the window: "OpenGL" or "Software".</param>
public sealed record DisplayFacts(Vector2 Size, IReadOnlyList<Vector2> Modes, bool IsFullScreen, string Drawing);
