namespace Norvi.app.ui;

/// <summary>Shows one dialog at a time. So far there are none.</summary>
public static class ModalManager
{
    public static bool IsDisplayingModal => false;

    public static bool CurrentModalHasCloseButton() => false;

    public static void CurrentModalDismiss() { }

    public static void ClearAll() { }
}
