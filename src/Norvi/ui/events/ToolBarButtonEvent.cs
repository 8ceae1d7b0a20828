namespace Norvi.app.events.ui;

/// <summary>A button of the navigation bar was pressed. A handler that deals with it keeps the bar from doing so itself.</summary>
public sealed class ToolBarButtonEvent(ToolBarButtonEvent.eButtonID buttonID) : QueuedEvent
{
    public ToolBarButtonEvent() : this(eButtonID.Home) { }

    public enum eButtonID
    {
        Home = 0,
        GoToProfile = 1,
        GoToSupport = 3,
        GoToSettings = 4,
        Back = 5,
        GoToLanguages = 6,
        GoToLearn = 7,
    }

    public eButtonID ButtonID { get; } = buttonID;

    public bool DefaultPrevented { get; private set; }

    public void PreventDefault() => DefaultPrevented = true;

    public override string ToString() => $"[ToolBarButtonEvent]{ButtonID}";
}
