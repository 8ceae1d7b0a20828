using System.Collections;
using Norvi.util.webapi.platform;

namespace Norvi.app.system;

/// <summary>The scene that the application starts with.</summary>
public static class ApplicationScene
{
    public static void Open()
    {
        DeviceClassManager.SetupScreenResolution();
        WidgetTemplates.Register();
        GameTemplates.Register();
        BrowseTemplates.Register();
        DebugTemplates.Register();
        ToolBarDestinations.OpenHome = () => ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(new BrowseLayout(), null).RunWithoutAwait();
        ToolBarDestinations.OpenDebugPanel = DebugPanelActivity.Open;
        ToolBarDestinations.OpenSettings = () => SettingsActivity.Open().RunWithoutAwait();
        var root = new SceneObject("Norvi")
        {
            Components = { new FontManager(), new NorviLanguageImageColorPallette(), new FrameWebRequestDispatcher() },
        };
        Scene.Root.Children.Add(root);
        // The window shows that the program loads before it does.
        LayoutManager.InstallLayout();
        Start(root).RunWithoutAwait();
    }

    private static async Task Start(SceneObject root)
    {
        await Frame.Next;
        root.Add<SystemManager>();
    }

    /// <summary>Starts the application and goes on from its home screen: for scenes that show one of the later screens.</summary>
    public static void Open(Action whenHome)
    {
        Open();
        Routines.Run(Wait());

        IEnumerator Wait()
        {
            while (ActivityManager.CurrentActivity is not BrowseActivity || LayoutManager.IsLoading) yield return null;
            whenHome();
        }
    }
}
