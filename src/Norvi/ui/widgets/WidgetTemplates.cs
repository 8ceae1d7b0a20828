namespace Norvi.app.ui;

/// <summary>All templates of the interface's own parts.</summary>
public static class WidgetTemplates
{
    /// <summary>To be called once, before the first widget is made.</summary>
    public static void Register()
    {
        FrameTemplates.Register();
        ButtonTemplates.Register();
        MenuTemplates.Register();
        ListTemplates.Register();
        DialogTemplates.Register();
    }
}
