namespace Norvi.app.ui;

/// <summary>Turns keys into the application's events, once a frame. So far no key does anything.</summary>
public sealed class InputManager
{
    public void Update() { }
}
