namespace Norvi.app.events.ui;

/// <summary>Shows or hides the loading overlay. Whoever waits for something sends one before and one after.</summary>
public sealed class DisplayLoadingEvent(bool display, bool ignoreIfHelp) : QueuedEvent
{
    public DisplayLoadingEvent() : this(true) { }

    public DisplayLoadingEvent(bool display) : this(display, false) { }

    /// <summary>Whether the request counts for nothing while the help of a game is open, which shows a progress of its own.</summary>
    public bool IgnoreRequestIfOnHelpScreen { get; } = ignoreIfHelp;

    public bool Display { get; } = display;

    public override string ToString() => $"[DisplayLoadingEvent] Display:{Display} Is Help :{IgnoreRequestIfOnHelpScreen}";
}

/// <summary>Shows or hides the loading display of the present dialog.</summary>
public sealed class DisplayLoadingModalEvent(bool display) : QueuedEvent
{
    public bool Display { get; } = display;

    public override string ToString() => $"[DisplayLoadingEvent(Display={Display})]";
}
