namespace Norvi.app.ui;

/// <summary>Lets a press through only when some time has passed since the last one that it let through. Buttons may share one.</summary>
/// <param name="maxRate">Seconds that have to pass.</param>
public sealed class ButtonThrottleToken(float maxRate = ButtonThrottleToken.DefaultClickRate)
{
    public const float DefaultClickRate = 0.5f;

    private double lastClick;

    /// <summary>Whether a press counts now. If so, the time begins anew.</summary>
    public bool Ready()
    {
        if (Clock.Now <= lastClick + maxRate) return false;
        lastClick = Clock.Now;
        return true;
    }
}
