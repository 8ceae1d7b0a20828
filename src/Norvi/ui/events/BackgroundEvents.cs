namespace Norvi.app.events.ui;

/// <summary>The background picture of the language to learn has changed.</summary>
public sealed class BackgroundImageUpdatedEvent : QueuedEvent
{
    public override string ToString() => "[BackgroundImageUpdatedEvent]";
}

/// <summary>The background is to be tiled with a language's pattern.</summary>
public sealed class BackroundPatternUpdatedEvent(Language language) : QueuedEvent
{
    /// <summary>Null when the pattern is missing.</summary>
    public Sprite? PatternSprite { get; } = LanguagePatternLoader.GetBackgroundPattern(language);

    public override string ToString() => "[BackroundPatternUpdatedEvent]";
}

/// <summary>Whether the screen wants the language's picture behind it.</summary>
public sealed class EnableBackgroundImageEvent(bool display) : QueuedEvent
{
    public bool Display { get; } = display;

    public override string ToString() => $"[EnableBackgroundImageEvent] Display:{Display}";
}

/// <summary>Whether the screen wants the pattern behind it.</summary>
public sealed class EnableBackgroundPatternEvent(bool display) : QueuedEvent
{
    public bool Display { get; } = display;

    public override string ToString() => $"[EnableBackgroundPatternEvent] Display:{Display}";
}
