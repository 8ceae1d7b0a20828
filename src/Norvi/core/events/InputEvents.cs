namespace Norvi.app.events.input;

/// <summary>A key asks for the next item of a list that the screen walks through.</summary>
public sealed class NextItemEvent : QueuedEvent
{
    public override string ToString() => "[NextItemEvent]";
}

/// <summary>A key asks for the previous item.</summary>
public sealed class PreviousItemEvent : QueuedEvent
{
    public override string ToString() => "[PreviousItemEvent]";
}

/// <summary>Return was pressed in a form.</summary>
public sealed class SubmitFormEvent : QueuedEvent
{
    public override string ToString() => "[SubmitFormEvent]";
}
