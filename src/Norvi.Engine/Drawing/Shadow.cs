namespace Norvi.Engine;

/// <summary>A soft shadow: how far down it lies, over how many units its edge fades, and its colour.</summary>
public sealed record Shadow(float Down, float Blur, Color Color);
