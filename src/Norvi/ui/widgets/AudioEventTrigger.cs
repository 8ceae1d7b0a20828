namespace Norvi.app.ui;

/// <summary>Has the button on its object sound as soon as it is pressed.</summary>
public sealed class AudioEventTrigger : Component, IPointerDown, ISubmit
{
    private readonly ButtonThrottleToken throttle = new();

    /// <summary>Name of a sound of the interface.</summary>
    public string? mAudioResource { get; set; }

    public void SetAudioResource(string resource) => mAudioResource = resource;

    public void OnPointerDown(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary) Play();
    }

    /// <summary>The button was pressed by a key.</summary>
    public void OnSubmit() => Play();

    private void Play()
    {
        if (!throttle.Ready()) return;
        if (string.IsNullOrEmpty(mAudioResource))
            Log.Warning($"Attempting to play sound on button tap [{Object.Name}] but no audio resource is specified");
        else
            AudioManager.PlayInterfaceSound(mAudioResource);
    }
}
