namespace Norvi.app.ui;

/// <summary>Tells a screen whether the window has changed since the screen made its panel.</summary>
public sealed class DeviceClassMonitor
{
    private DeviceInterpolation? PreviousClass;

    public bool IsModified => !ReferenceEquals(PreviousClass, DeviceClassManager.DeviceInterpolation);

    /// <summary>The window has no class yet.</summary>
    public bool IsUnknown => DeviceClassManager.CurrentMode == ResolutionSettings.DeviceClass.Unknown;

    public void UpdateClass() => PreviousClass = DeviceClassManager.DeviceInterpolation;
}
