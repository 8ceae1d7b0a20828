namespace Norvi.app.ui;

/// <summary>A button with a text that is made when it is first needed.</summary>
public sealed class AutoGenerateMenuButton(IGameObjectContext context, string path, bool manualLoad = false)
    : AutoGeneratePrefab<MenuButton>(context, path, manualLoad);
