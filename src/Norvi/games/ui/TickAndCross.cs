namespace Norvi.app.ui;

/// <summary>The two buttons with which the learner marks their own attempt, in the practices and the recall games.</summary>
/// <param name="marked">Gets true for the tick.</param>
internal sealed class TickAndCross(IGameObjectContext widgets, Action<bool> marked)
{
    /// <summary>From left to right.</summary>
    public IconButton[] Buttons { get; } =
    [
        widgets.CreateRoundButton("noButton", "UIElements/Cross", () => marked(false), ButtonTemplates.LargeCirclePath),
        widgets.CreateRoundButton("yesButton", "UIElements/Tick", () => marked(true), ButtonTemplates.LargeCirclePath),
    ];

    public void SetInteractable(bool interactable)
    {
        foreach (var button in Buttons) button.SetInteractable(interactable);
    }
}
