/*
 * Tells listeners of onDown and onUp when its button is pressed and released, and lets callers set
 * the label or trigger an animation. Both pointer handlers do nothing while Button is disabled.
 */
namespace Norvi.app.ui;

/// <summary>A button with a text that can be animated like an <see cref="IconButton"/>.</summary>
public sealed class TextButton : Component, IPointerDown, IPointerUp
{
    public const string BUTTON_ANIM_IDLE = "Idle";

    [Part] private readonly Label text = null!;

    public event Action? onDown;
    public event Action? onUp;

    public Button Button => Get<Button>()!;

    public bool m_ButtonTapAudio { get; set; }

    public void SetText(string newText) => text.Text = newText;

    public void PlayAnimation(string animationName) => Get<Animator>()?.SetTrigger(animationName);

    public void OnPointerDown(PointerEvent e)
    {
        if (!Button.Enabled) return;
        Guard.Tell(onDown, handler => handler(), Origin(nameof(onDown)));
        if (m_ButtonTapAudio) AudioManager.PlayInterfaceSound(AudioPlaybackController.ButtonTap);
    }

    /// <summary>
    /// Enabled is asked anew on release: a button disabled during the press tells onDown but not
    /// onUp, so listeners cannot count on pairs.
    /// </summary>
    public void OnPointerUp(PointerEvent e)
    {
        if (Button.Enabled) Guard.Tell(onUp, handler => handler(), Origin(nameof(onUp)));
    }
}
