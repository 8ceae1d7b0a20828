namespace Norvi.app.ui;

/// <summary>A pack of cards that is shuffled, shown while the real ones are hidden.</summary>
public sealed class ShuffleAnimator : Component
{
    public const string ShuffleStartKey = "ShuffleStart";

    /// <summary>The clip has come to its end, or is not shown.</summary>
    public bool IsDone { get; private set; } = true;

    /// <summary>Whether it is shown.</summary>
    public bool IsShown => Group.TakesInput;

    private CanvasGroup Group => Get<CanvasGroup>()!;

    public void Play()
    {
        (Group.Alpha, Group.TakesInput) = (1, true);
        // A run that was hidden may come to its end in here.
        Get<Animator>()?.SetTrigger(ShuffleStartKey);
        IsDone = false;
    }

    public void Hide()
    {
        (Group.Alpha, Group.TakesInput, IsDone) = (0, false, true);
        Get<Animator>()?.ResetTrigger(ShuffleStartKey);
    }

    /// <summary>Called by the last frame of the clip.</summary>
    public void TriggerDone() => IsDone = true;
}
