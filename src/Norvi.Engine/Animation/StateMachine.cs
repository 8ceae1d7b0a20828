namespace Norvi.Engine;

/// <summary>Called when a state machine enters the state that carries it.</summary>
public interface IStateHook
{
    void Entered(Animator animator);
}

/// <summary>What an <see cref="Animator"/> plays while it is in this state.</summary>
public sealed record AnimationState(string Name, AnimationClip? Clip = null)
{
    public float Speed { get; init; } = 1;

    public IReadOnlyList<IStateHook> Hooks { get; init; } = [];
}

/// <summary>A way to another state, taken as soon as everything that it asks for is true.</summary>
public sealed record Transition(string To)
{
    /// <summary>The state that it leaves; null for any.</summary>
    public string? From { get; init; }

    /// <summary>Waits for this trigger, and uses it up.</summary>
    public string? Trigger { get; init; }

    /// <summary>Waits until a value, 0 at first, is this one. True is 1.</summary>
    public (string Name, float Value)? When { get; init; }

    /// <summary>Waits until the state's clip has ended.</summary>
    public bool AtEnd { get; init; }
}

/// <summary>States and the ways between them, as data. One machine serves any number of animators.</summary>
public sealed class StateMachine
{
    /// <summary>The first one is where an animator starts.</summary>
    public required IReadOnlyList<AnimationState> States { get; init; }

    /// <summary>The first one that can be taken is.</summary>
    public IReadOnlyList<Transition> Transitions { get; init; } = [];

    internal AnimationState Find(string name) =>
        States.FirstOrDefault(state => state.Name == name) ?? throw new KeyNotFoundException($"There is no state \"{name}\".");
}
