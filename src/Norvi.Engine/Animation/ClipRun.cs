namespace Norvi.Engine;

/// <summary>
/// One run of a clip on one object. However time is cut into frames, the run passes the same moments in the same order,
/// and raises each event once, or once a lap when the clip loops.
/// </summary>
internal sealed class ClipRun
{
    private readonly AnimationClip clip;
    private readonly SceneObject target;
    private readonly SceneObject?[] parts;
    private readonly float[] shown;
    private readonly AnimationEvent[] events;
    private readonly double length;
    private int nextEvent;
    private double position;

    public ClipRun(AnimationClip clip, SceneObject target)
    {
        this.clip = clip;
        this.target = target;
        length = clip.Length;
        events = [.. clip.Events.OrderBy(moment => moment.Time)];
        parts = [.. clip.Tracks.Select(track => Find(track.Part))];
        shown = new float[parts.Length];
        Array.Fill(shown, float.NaN);
        Show();
    }

    /// <summary>At the end of a clip that does not loop.</summary>
    public bool Finished { get; private set; }

    /// <summary>Set by whoever starts another run instead: nothing more happens in this one.</summary>
    public bool Ended { get; set; }

    /// <summary>Goes on to the end of the time, of the clip or of the run. Gives the seconds that are left over.</summary>
    public double Advance(double seconds)
    {
        while (!Finished && !Ended)
        {
            var next = nextEvent < events.Length ? Math.Min(events[nextEvent].Time, length) : length;
            if (position + seconds < next)
            {
                position += seconds;
                Show();
                return 0;
            }
            seconds -= next - position;
            position = next;
            Show();
            if (nextEvent < events.Length) Raise(events[nextEvent++]);
            else if (!clip.Loops || length <= 0) Finished = true;
            else (position, nextEvent) = (0, 0);
        }
        return seconds;
    }

    private void Raise(AnimationEvent moment) => Guard.Run(() => moment.Raise(target), $"an animation of {target.Name}");

    private void Show()
    {
        for (var index = 0; index < parts.Length; index++)
        {
            if (parts[index] is not { Alive: true } part) continue;
            var value = clip.Tracks[index].Curve.At((float)position);
            if (value == shown[index]) continue;
            shown[index] = value;
            clip.Tracks[index].Set(part, value);
        }
    }

    private SceneObject? Find(string name)
    {
        var part = name.Length == 0 ? target : target.FindChild(name);
        if (part is null) Log.Warning($"{target.Name} has no part \"{name}\" to animate.");
        return part;
    }
}
