namespace Norvi.app.ui;

/// <summary>A text field that tells when it is clicked.</summary>
public sealed class FocusedInputFieldTMP : InputField
{
    /// <summary>Raised before the field opens for typing.</summary>
    public event Action? OnClick;

    public override void OnPointerClick(PointerEvent e)
    {
        Guard.Tell(OnClick, handler => handler(), Origin(nameof(OnClick)));
        base.OnPointerClick(e);
    }
}
