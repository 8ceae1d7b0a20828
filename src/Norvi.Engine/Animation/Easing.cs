namespace Norvi.Engine;

/// <summary>How a value goes from one key of a <see cref="Curve"/> to the next: each takes a share of the time and gives one of the way.</summary>
public static class Easing
{
    public static float Linear(float share) => share;

    /// <summary>Stays where it is and jumps at the end.</summary>
    public static float Hold(float share) => share < 1 ? 0 : 1;

    /// <summary>Starts at full speed and comes to rest.</summary>
    public static float Out(float share) => 1 - MathF.Pow(1 - share, 3);

    /// <summary>Starts slowly and arrives at full speed.</summary>
    public static float In(float share) => share * share * share;

    public static float InOut(float share) => share < 0.5f ? In(share * 2) / 2 : (1 + Out(share * 2 - 1)) / 2;

    /// <summary>Half a wave: for what swings to and fro.</summary>
    public static float Wave(float share) => (1 - MathF.Cos(MathF.PI * share)) / 2;

    /// <summary>Goes a twentieth too far and comes back.</summary>
    public static float Overshoot(float share)
    {
        const float reach = 1.2f;
        var left = share - 1;
        return 1 + (reach + 1) * left * left * left + reach * left * left;
    }
}
