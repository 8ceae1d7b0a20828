/*
 * Tells handlers on the event queue which of the dialog's four buttons was pressed, by an
 * identifier fixed when the event is made.
 */
namespace Norvi.app.events.modals;

/// <summary>A button of the standard dialog was pressed.</summary>
public sealed class OKCancelButtonEvent(OKCancelButtonEvent.eButtonID buttonID) : QueuedEvent
{
    public enum eButtonID
    {
        OK = 0,
        Cancel = 1,
        ThirdButton = 2,
        FourthButton = 3,
    }

    public eButtonID ButtonID { get; } = buttonID;

    public override string ToString() => $"[OKCancelButtonEvent]{ButtonID}";
}
