/*
 * Enables the image on its object if the present device class is listed and disables it otherwise,
 * once at creation and again after each completed activity change.
 */
using static Norvi.app.ui.ResolutionSettings;

namespace Norvi.app.ui;

/// <summary>Shows the picture on its object on some devices only.</summary>
public sealed class EnableImageBasedOnDeviceClass : Component
{
    /// <summary>
    /// Left empty, it matches no class, so the image stays hidden.
    /// </summary>
    public DeviceClass[] m_ActiveModes { get; set; } = [];

    protected override void OnCreate()
    {
        ActivityManager.OnActivityChangeComplete += UpdateVisibility;
        UpdateVisibility();
    }

    protected override void OnDestroy() => ActivityManager.OnActivityChangeComplete -= UpdateVisibility;

    private void UpdateVisibility()
    {
        if (Get<Image>() is { } image) image.Enabled = m_ActiveModes.Contains(DeviceClassManager.CurrentMode);
    }
}
