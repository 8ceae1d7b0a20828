namespace Norvi.Engine;

/// <summary>Fades its object with everything below it, and says whether the pointer gets there.</summary>
public sealed class CanvasGroup : Component
{
    private float alpha = 1;

    /// <summary>From 0, invisible, to 1. Groups within groups multiply.</summary>
    public float Alpha
    {
        get => alpha;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (alpha == value) return;
            alpha = value;
            if (IsActive) Scene.NoteChange();
        }
    }

    /// <summary>Whether controls in the group can be used.</summary>
    public bool TakesInput { get; set; } = true;

    /// <summary>Whether the group's graphics keep the pointer from what lies beneath.</summary>
    public bool BlocksInput { get; set; } = true;
}
