/*
 * Attaches a trigger to each button's own object, so that an action runs on pointer down instead
 * of waiting for the release. Mouse and keyboard paths meet in the trigger's submit method, which
 * checks the button's state at that moment.
 */
namespace Norvi.app.ui;

/// <summary>Two links side by side. They act as soon as they are pressed.</summary>
public sealed class DoubleSmallTextOnlyButton : Component
{
    [Part] private readonly MenuButton m_ButtonA = null!;
    [Part] private readonly MenuButton m_ButtonB = null!;

    public void SetButtonText(string textA, string textB) => (m_ButtonA.Text, m_ButtonB.Text) = (textA, textB);

    public void SetButtonInteractable(bool interactable) => m_ButtonA.Button.Interactable = m_ButtonB.Button.Interactable = interactable;

    /// <summary>
    /// Adds triggers and replaces none: after a second call, one press runs the actions of both
    /// calls.
    /// </summary>
    public void SetOnClickListener(Action onClickA, Action onClickB)
    {
        m_ButtonA.Button.Object.Components.Add(new PressTrigger(onClickA));
        m_ButtonB.Button.Object.Components.Add(new PressTrigger(onClickB));
    }

    protected override void OnStart()
    {
        foreach (var button in (MenuButton[])[m_ButtonA, m_ButtonB])
            button.Button.Get<AudioEventTrigger>()?.SetAudioResource(AudioPlaybackController.ButtonTap);
    }

    private sealed class PressTrigger(Action pressed) : Component, IPointerDown, ISubmit
    {
        public void OnPointerDown(PointerEvent e)
        {
            if (e.Button == PointerButton.Primary) OnSubmit();
        }

        public void OnSubmit()
        {
            // Looks the button up on the trigger's own object at each press, so
            // SetButtonInteractable takes effect without attaching anything again.
            if (Get<Button>() is { Interactable: true }) pressed();
        }
    }
}
