namespace Norvi.app.ui;

/// <summary>A picture card that is made when it is first needed.</summary>
public sealed class AutoGenerateImageBox(IGameObjectContext context, string path, bool manualLoad = false)
    : AutoGeneratePrefab<ImageBox>(context, path, manualLoad);
