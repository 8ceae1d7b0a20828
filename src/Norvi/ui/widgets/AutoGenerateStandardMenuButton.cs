namespace Norvi.app.ui;

/// <summary>A button of a menu or form that is made when it is first needed.</summary>
public sealed class AutoGenerateStandardMenuButton(IGameObjectContext context, string path, bool manualLoad = false)
    : AutoGeneratePrefab<StandardMenuButton>(context, path, manualLoad);
