namespace Norvi.app.ui;

/// <summary>The panel of a dialog. So far there are no dialogs.</summary>
public sealed class ModalPanel : Component
{
    public bool IsLoading => false;

    public Button? CloseButton => null;

    public void ShowLoadingOverlay(bool enabled) => Log.Error($"There is no loading overlay to switch {(enabled ? "on" : "off")}.");
}
