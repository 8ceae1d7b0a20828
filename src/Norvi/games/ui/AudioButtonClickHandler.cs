namespace Norvi.app.ui.components;

/// <summary>Works the record button: the pointer holds it down, and of the keys one press begins a recording and the next ends it.</summary>
public sealed class AudioButtonClickHandler : Component, IPointerDown, IPointerUp, ISubmit
{
    private AudioButton? audioButton;

    public void OnPointerDown(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary) audioButton?.OnPointerDown();
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary) audioButton?.OnPointerUp();
    }

    public void OnSubmit()
    {
        if (audioButton is { IsRecording: true }) audioButton.OnPointerUp();
        else audioButton?.OnPointerDown();
    }

    protected override void OnCreate() => audioButton = Object.FindUp<AudioButton>();
}
