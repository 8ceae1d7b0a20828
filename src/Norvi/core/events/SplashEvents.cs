namespace Norvi.app.events.splash;

public sealed class FontCacheExtractedEvent : QueuedEvent;

/// <summary>The texts of the interface language that was asked for are there.</summary>
public sealed class LocalizationDBLoadedEvent : QueuedEvent;

/// <summary>The start-up screen shall try again.</summary>
public sealed class SplashRetryButtonEvent : QueuedEvent
{
    public override string ToString() => "[RetryAfterFailureEvent]";
}
