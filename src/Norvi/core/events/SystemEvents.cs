namespace Norvi.app.events.system;

/// <summary>The system's back key was released.</summary>
public sealed class SystemBackButtonEvent : QueuedEvent
{
    public override string ToString() => "[SystemBackButton]";
}

/// <summary>Something that a screen needed from the web could not be had.</summary>
public sealed class WebApiExceptionEvent(WebApiExceptionEvent.eError error) : QueuedEvent
{
    public enum eError
    {
        ResponseDataNull = 0,
        Other = 1,
    }

    public WebApiExceptionEvent() : this(eError.Other) { }

    public eError Error { get; } = error;

    public override string ToString() => "[WebApiExceptionEvent]";
}
