namespace Norvi.Engine;

/// <summary>
/// Moves its object by a <see cref="StateMachine"/>. A trigger acts inside the call that sets it, or stays set until a state comes
/// that waits for it. Deactivation ends what is playing, events included; the next activation begins at the first state.
/// </summary>
public sealed class Animator : Component
{
    /// <summary>More changes of state at one moment can only be a circle.</summary>
    private const int MostChanges = 16;

    private readonly HashSet<string> triggers = [];
    private readonly Dictionary<string, float> values = [];
    private ClipRun? run;
    private double time;
    private float speed = 1;

    public required StateMachine Machine { get; init; }

    /// <summary>Factor on the speed of all states.</summary>
    public float Speed
    {
        get => speed;
        set
        {
            CatchUp();
            speed = value;
        }
    }

    /// <summary>The present state; null while the object is inactive.</summary>
    public AnimationState? State { get; private set; }

    public void SetTrigger(string name)
    {
        CatchUp();
        triggers.Add(name);
        Decide();
    }

    /// <summary>Takes back a trigger that nothing has waited for yet.</summary>
    public void ResetTrigger(string name) => triggers.Remove(name);

    public void Set(string name, bool value) => Set(name, value ? 1 : 0);

    public void Set(string name, float value)
    {
        if (Get(name) == value) return;
        CatchUp();
        values[name] = value;
        Decide();
    }

    public float Get(string name) => values.GetValueOrDefault(name);

    /// <summary>Takes a value from a running clip, which changes no state.</summary>
    internal void Show(string name, float value) => values[name] = value;

    protected override void OnEnable()
    {
        time = Clock.FrameTime;
        Enter(Machine.States[0]);
        Decide();
    }

    protected override void OnUpdate() => CatchUp();

    protected override void OnDisable()
    {
        Leave();
        State = null;
        triggers.Clear();
    }

    /// <summary>Plays up to the present frame. Before anything is changed too, so that no event is lost that was due earlier.</summary>
    private void CatchUp()
    {
        var seconds = (Clock.FrameTime - time) * speed;
        time = Clock.FrameTime;
        // What is left of a long frame after one state belongs to the next.
        for (var changes = 0; seconds > 0 && run is { Finished: false } current && changes < MostChanges; changes++)
        {
            var pace = State!.Speed;
            seconds = current.Advance(seconds * pace) / pace;
            if (current.Finished) Decide();
        }
    }

    private void Decide()
    {
        for (var changes = 0; changes < MostChanges && State is not null; changes++)
        {
            if (Machine.Transitions.FirstOrDefault(CanTake) is not { } transition) return;
            if (transition.Trigger is { } trigger) triggers.Remove(trigger);
            Enter(Machine.Find(transition.To));
        }
    }

    private bool CanTake(Transition transition)
    {
        if (transition.From is { } from ? from != State!.Name : transition.Trigger is null && transition.To == State!.Name) return false;
        return (transition.Trigger is null || triggers.Contains(transition.Trigger))
            && (transition.When is not { } condition || Get(condition.Name) == condition.Value)
            && (!transition.AtEnd || run is null or { Finished: true });
    }

    private void Enter(AnimationState state)
    {
        Leave();
        State = state;
        run = state.Clip is { } clip ? new ClipRun(clip, Object) : null;
        foreach (var hook in state.Hooks) Guard.Run(() => hook.Entered(this), $"{Object.Name} in state {state.Name}");
    }

    private void Leave()
    {
        if (run is not null) run.Ended = true;
        run = null;
    }
}
