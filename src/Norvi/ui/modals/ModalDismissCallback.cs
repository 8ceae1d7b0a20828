namespace Norvi.app.ui;

/// <summary>Called when a dialog has been answered.</summary>
public delegate void ModalDismissCallback();
