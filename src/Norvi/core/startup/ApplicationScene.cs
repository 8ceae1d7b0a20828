/*
 * Registers the frame templates, then adds one object to the scene root that carries the font, web
 * request and system components.
 */
using Norvi.app.ui;
using Norvi.util.fonts;
using Norvi.util.webapi.platform;

namespace Norvi.app.system;

/// <summary>The scene that the application starts with.</summary>
public static class ApplicationScene
{
    public static void Open()
    {
        FrameTemplates.Register();
        Scene.Root.Children.Add(new SceneObject("Norvi")
        {
            Components = { new FontManager(), new FrameWebRequestDispatcher(), new SystemManager() },
        });
    }
}
