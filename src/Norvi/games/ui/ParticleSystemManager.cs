/*
 * Runs celebrations as timed sequences: each Trigger method for a show starts its particles and
 * first sound at once and queues the later sounds and shakes in one shared list of delayed calls,
 * which OnUpdate works off. In the fireworks each shake is queued 0.4 seconds after its explosion.
 * Particles and sounds are optional parts, so a missing one is skipped while the rest goes on.
 * CancelAll empties the list and stops what already runs.
 */
namespace Norvi.app.ui;

/// <summary>Celebrates: confetti or fireworks, with their sounds and a shake of the screen.</summary>
public sealed class ParticleSystemManager : Component
{
    private readonly DelayedCalls calls = new();
    /// <summary>
    /// Filled by GetCameraShakeEffect at the first shake, and looked up anew there once the one it
    /// holds is no longer alive.
    /// </summary>
    private CameraShakeEffects? mCameraShake;

    [Part(Optional = true)] private readonly Particles? m_FireworksShort = null;
    [Part(Optional = true)] private readonly Particles? m_FireworksLong = null;
    [Part(Optional = true)] private readonly Particles? m_Confetti = null;
    [Part(Optional = true)] private readonly AudioSource? m_Rocketsound = null;
    [Part(Optional = true)] private readonly AudioSource? m_Confettisound = null;
    [Part(Optional = true)] private readonly AudioSource? m_FireworkExplosion = null;
    [Part(Optional = true)] private readonly AudioSource? m_FireworkCrackle = null;

    public void TriggerShortFireworks()
    {
        // The 1.2 and 3.2 are also the delays of the two explosions below. Change them together,
        // or picture and sound drift apart.
        m_FireworksShort?.Emit(CelebrationEffects.Fireworks(m_FireworksShort.Rect.Size, 1.2f, 3.2f));
        TriggerRocketSound();
        calls.Add(2, TriggerRocketSound);
        calls.Add(1.2, TriggerFireworkExplosion);
        calls.Add(3.2, TriggerFireworkExplosion);
        calls.Add(1.6, TriggerScreenShakeFireworkSmall);
        calls.Add(3.6, TriggerScreenShakeFireworkMedium);
    }

    public void TriggerLongFireworks()
    {
        // Three rockets start at 0, 3 and 6 seconds. Each explodes 1.4 later, at 1.4, 4.4 and 7.4,
        // and shakes the screen at 1.8, 4.8 and 7.8, from small to large.
        m_FireworksLong?.Emit(CelebrationEffects.Fireworks(m_FireworksLong.Rect.Size, 1.4f, 4.4f, 7.4f));
        TriggerRocketSound();
        calls.Add(3, TriggerRocketSound);
        calls.Add(6, TriggerRocketSound);
        calls.Add(1.4, TriggerFireworkExplosion);
        calls.Add(4.4, TriggerFireworkExplosion);
        calls.Add(7.4, TriggerFireworkExplosion);
        calls.Add(1.8, TriggerScreenShakeFireworkSmall);
        calls.Add(4.8, TriggerScreenShakeFireworkMedium);
        calls.Add(7.8, TriggerScreenShakeFireworkLarge);
    }

    public void TriggerConfetti()
    {
        m_Confetti?.Emit(CelebrationEffects.Confetti(m_Confetti.Rect.Size));
        TriggerConfettiPopSound();
        calls.Add(0.1, TriggerScreenShakeConfetti);
    }

    public void TriggerRocketSound() => m_Rocketsound?.Play(Dice.Between(0.1f, 0.3f), Dice.Between(0.6f, 0.8f));

    public void TriggerConfettiPopSound()
    {
        m_Confettisound?.Play(Dice.Between(0.5f, 1), Dice.Between(0.7f, 1.2f));
        m_FireworkCrackle?.Play(Dice.Between(0.1f, 0.2f), Dice.Between(1.7f, 1.9f), Dice.Between(0.1f, 0.2f));
    }

    public void TriggerFireworkExplosion()
    {
        m_FireworkExplosion?.Play(Dice.Between(0.6f, 1), Dice.Between(0.7f, 1.2f), Dice.Between(0, 0.2f));
        m_FireworkCrackle?.Play(Dice.Between(0.5f, 0.7f), Dice.Between(1.5f, 1.7f), Dice.Between(0.3f, 0.5f));
    }

    public void TriggerScreenShakeFireworkSmall() => Shake(screen => screen.TriggerFireworkSmallShakeEffect());

    public void TriggerScreenShakeFireworkMedium() => Shake(screen => screen.TriggerFireworkMediumShakeEffect());

    public void TriggerScreenShakeFireworkLarge() => Shake(screen => screen.TriggerFireworkLargeShakeEffect());

    public void TriggerScreenShakeConfetti() => Shake(screen => screen.TriggerConfettiShakeEffect());

    /// <summary>Looks for what can be shaken.</summary>
    public bool GetCameraShakeEffect()
    {
        // The pattern fails for null as well as for one that is gone. If the search finds nothing,
        // the field stays null and the next shake searches again.
        if (mCameraShake is not { Alive: true }) mCameraShake = Scene.FindSingle<CameraShakeEffects>();
        return mCameraShake is not null;
    }

    /// <summary>Ends everything at once, also what has not come yet.</summary>
    public void CancelAll()
    {
        calls.Clear();
        // No search here: if none was ever found, this component has shaken nothing that would
        // need to end.
        if (mCameraShake is { Alive: true } screen) screen.CancelShake();
        foreach (var particles in (Particles?[])[m_FireworksShort, m_FireworksLong, m_Confetti]) particles?.Clear();
        foreach (var sound in (AudioSource?[])[m_Rocketsound, m_Confettisound, m_FireworkExplosion, m_FireworkCrackle]) sound?.Stop();
    }

    protected override void OnUpdate() => calls.MakeDue();

    private void Shake(Action<CameraShakeEffects> shake)
    {
        // Without anything to shake, the effect is left out silently. The field is set whenever
        // the check returns true.
        if (GetCameraShakeEffect()) shake(mCameraShake!);
    }
}
