/*
 * Answers a preset with eight panel sizes, spread from five by Sizes, which repeats the ones for
 * small, medium and large. Menu alone also depends on whether the device is handheld at the moment
 * of the call.
 */
using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Named sizes of panels for each device class.</summary>
public static class DynamicLayoutVectorData
{
    public enum Preset
    {
        None = 0,
        Modal = 1,
        Menu = 2,
        LargePanel = 3,
    }

    /// <summary>
    /// The arms are tried in order, so the plain Menu arm serves only devices that are not
    /// handheld. None falls through to a newly made value without an error.
    /// </summary>
    public static DeviceClassSpecificVector2 GetValue(Preset preset) => preset switch
    {
        Preset.Modal => Sizes(new(250, 450), new(290, 534), new(410, 684), new(384, 560), new(432, 630)),
        Preset.Menu when DeviceClassManager.DeviceSpecifier.IsHandHeld => Sizes(new(1000), new(1000), new(1000), new(1000), new(1000)),
        Preset.Menu => Sizes(new(1000), new(1000), new(384, 560), new(432, 630), new(480, 700)),
        Preset.LargePanel => Sizes(new(540, 680), new(540, 680), new(540, 680), new(410, 684), new(700, 900)),
        _ => new DeviceClassSpecificVector2(),
    };

    private static DeviceClassSpecificVector2 Sizes(Vector2 handheldSmall, Vector2 handheldMedium, Vector2 small, Vector2 medium, Vector2 large) =>
        new(handheldSmall, handheldMedium, small, small, medium, medium, large, large);
}
