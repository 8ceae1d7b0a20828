using System.Numerics;
using CountdownEvent = Norvi.app.events.game.CountdownEvent;

namespace Norvi.app.ui;

/// <summary>The strip below a game: its controls, and on the upper edge the time that is left, where a game has a limit.</summary>
public sealed class FooterBar : Component
{
    private const float WarningTime = 2;

    private float mCountdownTimer;
    private float m_FillAmount;
    private bool mCountdown;
    private bool mCountdownAudio;
    private bool mCountdownAudioPlaying;
    private bool isHoldingSounds;

    /// <summary>The bar that shows the time; hidden in games without a limit.</summary>
    [Part] private readonly SceneObject countdown = null!;
    [Part] private readonly RectTransform m_ToolbarFill = null!;

    [Part] public SceneObject m_ButtonPanelSmall { get; private set; } = null!;

    [Part] public SceneObject m_ButtonPanelLarge { get; private set; } = null!;

    /// <summary>Seconds of the present countdown from beginning to end.</summary>
    public float CountdownTime { get; set; }

    /// <summary>The share of the time that was left when it was last looked at.</summary>
    public float FillAmount => m_FillAmount;

    /// <summary>Begins to count. A <see cref="CountdownEvent"/> tells the end. Without any time that is in the next frame.</summary>
    public void PlayCountdown(float zCountdownTime)
    {
        // A warning that was held belongs to the count before, and would go on with the next pause's end.
        if (isHoldingSounds)
        {
            StopCountdown();
            PauseCountdown(false);
        }
        CountdownTime = mCountdownTimer = Math.Max(0, zCountdownTime);
        (mCountdown, mCountdownAudio, mCountdownAudioPlaying) = (true, false, false);
        countdown.ActiveSelf = true;
    }

    /// <summary>Has the present countdown sound in its last two seconds.</summary>
    public void AddCountdownTimer() => mCountdownAudio = true;

    /// <summary>Holds the count together with its sound, or lets both go on.</summary>
    public void PauseCountdown(bool zPaused)
    {
        mCountdown = !zPaused;
        isHoldingSounds = zPaused;
        AudioManager.Instance.PlaybackController.PauseGeneralAudioSources(zPaused);
    }

    /// <summary>Ends the sound. The count itself goes on.</summary>
    public void StopCountdown() => AudioManager.Instance.PlaybackController.StopGeneralPlayback();

    public void ClearToolbarFill() => UpdateToolbarFill(0);

    public void UpdateToolbarFill(float amount)
    {
        amount = Math.Clamp(amount, 0, 1);
        m_ToolbarFill.AnchorMax = m_ToolbarFill.AnchorMax with { X = amount };
        m_ToolbarFill.Object.ActiveSelf = amount > 0;
    }

    protected override void OnUpdate()
    {
        if (!mCountdown) return;
        mCountdownTimer = Math.Max(0, mCountdownTimer - Clock.Delta);
        m_FillAmount = CountdownTime > 0 ? mCountdownTimer / CountdownTime : 0;
        UpdateToolbarFill(m_FillAmount);
        if (mCountdownAudio && !mCountdownAudioPlaying && mCountdownTimer < WarningTime)
        {
            mCountdownAudioPlaying = true;
            AudioManager.PlayInterfaceSound(AudioPlaybackController.HardGameTimer);
        }
        if (mCountdownTimer > 0) return;
        mCountdown = false;
        EventQueue.SendEvent(new CountdownEvent());
    }

    /// <summary>A game that is left takes its warning with it, and must not keep the other sounds of the interface waiting.</summary>
    protected override void OnDestroy()
    {
        if (mCountdownAudioPlaying) AudioManager.Instance.PlaybackController.StopAudioFromResources(AudioPlaybackController.HardGameTimer);
        if (isHoldingSounds) PauseCountdown(false);
    }
}

/// <summary>Keeps the game clear of the lower edge on devices that need it.</summary>
public sealed class GameAreaPadding : Component
{
    private const float BottomPadding = 30;

    protected override void OnCreate() =>
        Rect.OffsetMin = new Vector2(0, DeviceClassManager.DeviceSpecifier.RequiresBottomPadding ? BottomPadding : 0);
}
