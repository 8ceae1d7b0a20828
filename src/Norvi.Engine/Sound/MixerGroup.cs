namespace Norvi.Engine;

/// <summary>Sources that share a volume.</summary>
public sealed class MixerGroup(string name, float volume = 1)
{
    private float volume = Level.Clean(volume);

    public string Name { get; } = name;

    /// <summary>From 0 to 1. A change is heard at once.</summary>
    public float Volume { get => volume; set => volume = Level.Clean(value); }
}
