namespace Norvi.app.ui;

/// <summary>Sounds that belong to a widget, which plays them at changing speed and volume.</summary>
internal static class WidgetSounds
{
    /// <summary>A source for one of the interface's sounds.</summary>
    public static AudioSource Source(string name)
    {
        var mixer = Resources.Load<AudioMixer>(AudioPlaybackController.MixerPath);
        return new AudioSource
        {
            Name = name,
            Clip = Resources.Load<AudioClip>($"Audio/SoundEffects/{name}"),
            Output = mixer?.Groups.FirstOrDefault(group => group.Name == AudioPlaybackController.GeneralOutputMixerGroupName),
        };
    }

    /// <summary>Plays from the beginning, unless the learner wants no sounds of the interface.</summary>
    public static void Play(this AudioSource source, float volume, float pitch, float delay = 0)
    {
        if (!AudioPlaybackController.UISoundsEnabled) return;
        (source.Volume, source.Pitch) = (volume, pitch);
        source.PlayDelayed(delay);
    }
}
