using static Norvi.app.events.modals.OKCancelButtonEvent;

namespace Norvi.app.ui;

/// <summary>The standard dialog. Any of its buttons but the link ends it, and then calls back.</summary>
public sealed class OKCancelModal : Modal
{
    private readonly OKCancelModalRequest associatedRequest;
    private readonly IDisposableEventRegister eventRegistry;

    public OKCancelModal(OKCancelModalRequest request)
    {
        associatedRequest = request;
        var ui = new OKCancelModalUI(request);
        ModalUI = ui;
        try
        {
            ui.LoadAllPrefabs();
            ui.LayoutPrefabs();
        }
        catch
        {
            ui.Remove();
            throw;
        }
        eventRegistry = EventQueue.CreateEventRegistry();
        eventRegistry.RegisterEventHandler<OKCancelButtonEvent>(OKCancelButtonEventHandler);
    }

    public override void Remove()
    {
        eventRegistry.Dispose();
        ModalUI.Remove();
    }

    private void OKCancelButtonEventHandler(OKCancelButtonEvent pressed)
    {
        ModalDismissCallback? callback;
        switch (pressed.ButtonID)
        {
            case eButtonID.OK: callback = associatedRequest.OKCallback; break;
            case eButtonID.Cancel: callback = associatedRequest.CancelCallback; break;
            case eButtonID.ThirdButton when associatedRequest.ShowLinkbutton: return;
            case eButtonID.ThirdButton: callback = associatedRequest.ThirdButtonCallback; break;
            case eButtonID.FourthButton: callback = associatedRequest.FourthButtonCallback; break;
            default:
                Log.Error("Unhandled buttonID in OKCancelMNodal.OKCancelButtonEventHandler");
                return;
        }
        ModalManager.Answer(callback);
    }
}
