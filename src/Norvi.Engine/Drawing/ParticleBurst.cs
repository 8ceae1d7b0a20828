using System.Numerics;

namespace Norvi.Engine;

public enum ParticleShape
{
    Disc,

    /// <summary>A small sheet that turns over while it flies.</summary>
    Paper,

    /// <summary>A spark: a line in the direction of its flight, the longer the faster it is.</summary>
    Streak,
}

/// <summary>
/// A number of particles that start together. Lengths are units, angles degrees anticlockwise from the right; of two numbers each
/// particle gets one in between.
/// </summary>
public sealed record ParticleBurst
{
    public required int Count { get; init; }

    /// <summary>Where they start, seen from the lower left corner of the object.</summary>
    public Vector2 From { get; init; }

    /// <summary>They start anywhere in a rectangle of this size, which has its lower left corner at <see cref="From"/>.</summary>
    public Vector2 Area { get; init; }

    /// <summary>Seconds until the first one starts.</summary>
    public float Delay { get; init; }

    /// <summary>Seconds from the first start to the last.</summary>
    public float Duration { get; init; }

    public float Direction { get; init; } = 90;

    /// <summary>They spread over this angle, half of it on each side of the direction.</summary>
    public float Fan { get; init; } = 360;

    /// <summary>Units a second at the start.</summary>
    public (float Least, float Most) Speed { get; init; }

    /// <summary>Units a second that a particle falls faster with each second.</summary>
    public float Gravity { get; init; }

    /// <summary>How quickly the air brakes a particle: after a second e to the power of minus this is left of its speed.</summary>
    public float Drag { get; init; }

    /// <summary>Seconds.</summary>
    public (float Least, float Most) Life { get; init; } = (1, 1);

    /// <summary>Length of a paper, width of anything else.</summary>
    public (float Least, float Most) Size { get; init; } = (8, 8);

    /// <summary>Most turns a second, of papers.</summary>
    public float Turns { get; init; }

    /// <summary>Units that a particle swings to both sides.</summary>
    public float Sway { get; init; }

    /// <summary>The share of its life after which a particle fades.</summary>
    public float FadeAfter { get; init; } = .8f;

    public IReadOnlyList<ParticleShape> Shapes { get; init; } = [ParticleShape.Disc];

    public IReadOnlyList<Color> Colors { get; init; } = [Color.White];
}
