namespace Norvi.app.ui;

/// <summary>A round button that is made when it is first needed.</summary>
public sealed class AutoGenerateIconButton(IGameObjectContext context, string path, bool manualLoad = false)
    : AutoGeneratePrefab<IconButton>(context, path, manualLoad);
