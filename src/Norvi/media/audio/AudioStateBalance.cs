namespace Norvi.app.audio;

/// <summary>Counts how much of one kind of activity goes on.</summary>
public sealed class AudioStateBalance
{
    private int balance;

    public AudioStateBalance(IAudioActive active)
    {
        active.Start += status => CheckValue(status, 1);
        active.End += status => CheckValue(status, -1);
    }

    /// <summary>The count has changed.</summary>
    public event AudioEvent? AudioStateEvent;

    /// <summary>Everything that began has ended.</summary>
    public bool IsBalanced => balance == 0;

    private Task CheckValue(AudioEventStatus status, int increment)
    {
        balance += increment;
        return AudioStateEvent?.Invoke(status) ?? Task.CompletedTask;
    }
}
