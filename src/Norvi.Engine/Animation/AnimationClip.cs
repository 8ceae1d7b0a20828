namespace Norvi.Engine;

/// <summary>Something that happens at a moment of a clip.</summary>
/// <param name="Raise">Gets the animated object.</param>
public sealed record AnimationEvent(float Time, Action<SceneObject> Raise)
{
    /// <summary>Calls a component of the animated object, if it has one of this type.</summary>
    public static AnimationEvent On<T>(float time, Action<T> call) where T : class => new(time, item =>
    {
        if (item.Get<T>() is { } component) call(component);
    });
}

/// <summary>A short motion as data: curves of properties, and events at their times. One clip serves any number of objects.</summary>
public sealed class AnimationClip
{
    private readonly float? length;

    /// <summary>Seconds. Unless given, the time of the last key or event.</summary>
    public float Length
    {
        get => length ?? Math.Max(Tracks.Select(track => track.Curve.Length).DefaultIfEmpty().Max(), Events.Select(moment => moment.Time).DefaultIfEmpty().Max());
        init => length = value;
    }

    /// <summary>Starts again at its end.</summary>
    public bool Loops { get; init; }

    public List<AnimationTrack> Tracks { get; init; } = [];

    public List<AnimationEvent> Events { get; init; } = [];
}
