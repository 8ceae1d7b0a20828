namespace Norvi.Engine;

/// <summary>A point that a curve passes.</summary>
/// <param name="Ease">How the curve comes here from the key before; in a straight line without one.</param>
public readonly record struct CurveKey(float Time, float Value, Func<float, float>? Ease = null);

/// <summary>A value over time, given by keys. Before the first and after the last key it keeps their values.</summary>
public sealed class Curve
{
    private readonly CurveKey[] keys;

    /// <param name="keys">In the order of their times.</param>
    public Curve(params CurveKey[] keys)
    {
        if (keys.Length == 0) throw new ArgumentException("A curve needs a key.", nameof(keys));
        for (var index = 1; index < keys.Length; index++)
        {
            if (keys[index].Time < keys[index - 1].Time) throw new ArgumentException("The keys of a curve follow each other in time.", nameof(keys));
        }
        this.keys = keys;
    }

    /// <summary>From 0 to 1 in one unit of time: the form for progress of any length.</summary>
    public Curve(Func<float, float> ease) : this(new CurveKey(0, 0), new CurveKey(1, 1, ease)) { }

    /// <summary>Time of the last key.</summary>
    public float Length => keys[^1].Time;

    public float At(float time)
    {
        if (time <= keys[0].Time) return keys[0].Value;
        for (var index = 1; index < keys.Length; index++)
        {
            var (from, to) = (keys[index - 1], keys[index]);
            if (time >= to.Time) continue;
            var share = (time - from.Time) / (to.Time - from.Time);
            return from.Value + (to.Value - from.Value) * (to.Ease?.Invoke(share) ?? share);
        }
        return keys[^1].Value;
    }
}
