namespace Norvi.app.ui;

/// <summary>A record button that is made when it is first needed.</summary>
public sealed class AutoGenerateAudioButton(IGameObjectContext context, string path, bool manualLoad = false)
    : AutoGeneratePrefab<AudioButton>(context, path, manualLoad);
