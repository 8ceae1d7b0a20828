namespace Norvi.Engine;

/// <summary>
/// How far a scroll view has gone along one axis, in units from its start, and how it moves on. Knows nothing of objects.
/// A step of any length ends where many short ones would.
/// </summary>
internal sealed class ScrollAxis
{
    /// <summary>Slower than this, in units a second, counts as standing.</summary>
    private const float RestSpeed = 5;
    private const float RestDistance = 0.5f;

    /// <summary>Seconds in which the way to a goal shrinks to a third.</summary>
    private const float GlideTime = 0.06f;

    private float? goal;
    private float pulled;
    private float tracked;
    private float speed;

    /// <summary>Units from the start.</summary>
    public float At { get; private set; }

    /// <summary>Whether the axis scrolls at all.</summary>
    public bool Enabled { get; set; }

    /// <summary>The length of the view.</summary>
    public float View { get; private set; }

    /// <summary>The lowest and highest <see cref="At"/> at rest; equal when the contents fit.</summary>
    public float Low { get; private set; }
    public float High { get; private set; }

    public bool IsHeld { get; private set; }
    public bool IsMoving => speed != 0 || goal is not null || Beyond != 0;

    /// <summary>How far outside its range the contents are; negative before the start.</summary>
    private float Beyond
    {
        get
        {
            var beyond = At - Math.Clamp(At, Low, High);
            // The place is read back from the contents, not quite to the last digit.
            return Math.Abs(beyond) < 0.01f ? 0 : beyond;
        }
    }

    /// <summary>Takes the lengths over, and where the contents lie now.</summary>
    /// <param name="fitShare">Where contents shorter than the view lie: 0 at its start, 1 at its end.</param>
    public void Measure(float view, float contents, float at, float fitShare)
    {
        View = view;
        At = at;
        if (!Enabled)
        {
            // Where the contents lie along this axis is not the view's business.
            Low = High = at;
            return;
        }
        // A view that was made as long as its contents may differ from them by rounding.
        var fits = contents <= view + 0.01f;
        Low = fits ? (contents - view) * fitShare : 0;
        High = fits ? Low : contents - view;
    }

    public void Stop()
    {
        speed = 0;
        goal = null;
    }

    public void Set(float at)
    {
        Stop();
        At = Math.Clamp(at, Low, High);
    }

    /// <summary>Moves smoothly to where the contents were, or were already heading, plus a distance.</summary>
    public void Glide(float distance) => GlideTo((goal ?? At) + distance);

    public void GlideTo(float target)
    {
        speed = 0;
        goal = Math.Clamp(target, Low, High);
    }

    /// <summary>Is at once where it was gliding to.</summary>
    public void Arrive()
    {
        if (goal is { } target) Set(target);
    }

    public void Hold()
    {
        Stop();
        IsHeld = true;
        tracked = At;
        // From where the hand would be without the resistance beyond the ends.
        var beyond = Beyond;
        pulled = At - beyond + MathF.CopySign(Unresisted(Math.Abs(beyond)), beyond);
    }

    public void Pull(float distance, bool elastic)
    {
        pulled += distance;
        At = Math.Clamp(pulled, Low, High);
        if (elastic) At += MathF.CopySign(Resisted(Math.Abs(pulled - At)), pulled - At);
    }

    /// <summary>Keeps track of the speed while held.</summary>
    public void Track(float seconds)
    {
        if (seconds > 0) speed = float.Lerp(speed, (At - tracked) / seconds, Math.Min(1, 10 * seconds));
        tracked = At;
    }

    public void LetGo(bool inertia)
    {
        IsHeld = false;
        if (!inertia || Math.Abs(speed) < RestSpeed) speed = 0;
    }

    /// <summary>Moves on by itself.</summary>
    public void Step(float seconds, ScrollPhysics physics)
    {
        if (goal is { } target)
        {
            At = target + (At - target) * MathF.Exp(-seconds / GlideTime);
            if (Math.Abs(At - target) > RestDistance) return;
            At = target;
            goal = null;
        }
        else if (Beyond != 0)
        {
            SpringBack(seconds, physics);
        }
        else if (speed != 0)
        {
            Coast(seconds, physics);
        }
    }

    /// <summary>A spring that does not swing over.</summary>
    private void SpringBack(float seconds, ScrollPhysics physics)
    {
        var edge = Math.Clamp(At, Low, High);
        if (physics.Elastic && physics.Elasticity > 0)
        {
            var stiffness = 2 / physics.Elasticity;
            var way = At - edge;
            var push = (speed + stiffness * way) * seconds;
            var fade = MathF.Exp(-stiffness * seconds);
            speed = (speed - stiffness * push) * fade;
            At = edge + (way + push) * fade;
            if (Math.Abs(At - edge) > RestDistance || Math.Abs(speed) > RestSpeed * 10) return;
        }
        At = edge;
        speed = 0;
    }

    private void Coast(float seconds, ScrollPhysics physics)
    {
        var kept = MathF.Pow(physics.Deceleration, seconds);
        var way = physics.Deceleration is > 0 and < 1 ? speed * (kept - 1) / MathF.Log(physics.Deceleration) : 0;
        speed *= kept;
        At += way;
        if (!physics.Elastic && Beyond != 0)
        {
            At = Math.Clamp(At, Low, High);
            speed = 0;
        }
        if (Math.Abs(speed) < RestSpeed) speed = 0;
    }

    /// <summary>Beyond the ends the contents follow ever more slowly, never further than the view is long.</summary>
    private float Resisted(float pull) => View <= 0 ? 0 : (1 - 1 / (pull * 0.55f / View + 1)) * View;

    private float Unresisted(float shown) => View <= 0 || shown >= View ? 0 : (1 / (1 - shown / View) - 1) * View / 0.55f;
}

/// <summary>How contents move on their own.</summary>
/// <param name="Elastic">Whether they may be pulled beyond their ends.</param>
/// <param name="Elasticity">Seconds, roughly, that they need to come back.</param>
/// <param name="Deceleration">The share of their speed that is left after a second.</param>
internal readonly record struct ScrollPhysics(bool Elastic, float Elasticity, float Deceleration);
