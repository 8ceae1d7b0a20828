namespace Norvi.app.audio;

/// <summary>The sound that an achievement is announced with.</summary>
public sealed class AchievementSounds(IEnumerable<AchievementSounds.AchievementSound> sounds)
{
    public sealed record AchievementSound(AchievementType Type, AudioClip? Audio);

    private readonly Lazy<Dictionary<AchievementType, AudioClip?>> cachedClips =
        new(() => sounds.ToDictionary(sound => sound.Type, sound => sound.Audio));

    /// <summary>The clip for this achievement, or null.</summary>
    public AudioClip? this[AchievementType type] => cachedClips.Value.GetValueOrDefault(type);

    /// <summary>The table that is shipped: one sound for all achievements.</summary>
    public static AchievementSounds Load()
    {
        var earned = Resources.Load<AudioClip>("Audio/SoundEffects/Achievement-Earned");
        return new AchievementSounds(Enum.GetValues<AchievementType>().Select(type => new AchievementSound(type, earned)));
    }
}
