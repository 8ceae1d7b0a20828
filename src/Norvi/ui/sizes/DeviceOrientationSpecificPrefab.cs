using static Norvi.app.ui.ResolutionSettings;

namespace Norvi.app.ui;

/// <summary>Stands for two templates, one for wide windows and one for tall ones.</summary>
public sealed class DeviceOrientationSpecificPrefab : Component
{
    public required string LandscapePath { get; init; }
    public required string PortraitPath { get; init; }

    /// <summary>The path of the template that fits the window now.</summary>
    public string GetPrefab() => DeviceClassManager.CurrentOrientation == SimpleOrientation.Portrait ? PortraitPath : LandscapePath;
}
