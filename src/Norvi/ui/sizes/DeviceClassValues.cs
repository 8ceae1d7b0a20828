/*
 * Holds sizes per device class and blends them for a screen that lies between two classes. Each
 * GetValue or GetSize without a device takes the current DeviceInterpolation, looks up the values
 * of its primary and secondary class through the indexer, and mixes them by the interpolation
 * value. Whole numbers are rounded up by DeviceClassMix, while vectors stay fractional. As long as
 * there is no interpolation, the Handheld_Small value is used.
 */
using System.Numerics;
using static Norvi.app.ui.ResolutionSettings;

namespace Norvi.app.ui;

/// <summary>A whole number for each device class.</summary>
public readonly record struct DeviceClassSpecificInt(
    int Handheld_Small, int Handheld_Medium, int Small_Portrait, int Small_Landscape,
    int Medium_Portrait, int Medium_Landscape, int Large_Portrait, int Large_Landscape)
{
    /// <summary>
    /// Unknown has no arm here, so it is logged as an error and gets the Handheld_Small value.
    /// </summary>
    public int this[DeviceClass deviceClass] => deviceClass switch
    {
        DeviceClass.Handheld_Small => Handheld_Small,
        DeviceClass.Handheld_Medium => Handheld_Medium,
        DeviceClass.Medium_Portrait => Medium_Portrait,
        DeviceClass.Medium_Landscape => Medium_Landscape,
        DeviceClass.Large_Portrait => Large_Portrait,
        DeviceClass.Large_Landscape => Large_Landscape,
        DeviceClass.Small_Portrait => Small_Portrait,
        DeviceClass.Small_Landscape => Small_Landscape,
        _ => DeviceClassMix.Unhandled(deviceClass, Handheld_Small),
    };

    /// <summary>The value for the present device; that of the smallest class until the device is known.</summary>
    public int GetValue() => GetValue(DeviceClassManager.DeviceInterpolation);

    public int GetValue(DeviceInterpolation? device) =>
        device is null ? Handheld_Small : DeviceClassMix.RoundUp(this[device.Primary], this[device.Secondary], device);
}

/// <summary>The size of a text for each kind of device; how the device is held makes no difference.</summary>
public readonly record struct DeviceClassSpecificTextSize(int Handheld_Small, int Handheld_Medium, int Small, int Medium, int Large)
{
    /// <summary>
    /// Unlike in DeviceClassSpecificInt, Unknown is an expected case here and logs nothing.
    /// </summary>
    public int this[DeviceClass deviceClass] => deviceClass switch
    {
        DeviceClass.Unknown or DeviceClass.Handheld_Small => Handheld_Small,
        DeviceClass.Handheld_Medium => Handheld_Medium,
        DeviceClass.Medium_Portrait or DeviceClass.Medium_Landscape => Medium,
        DeviceClass.Large_Portrait or DeviceClass.Large_Landscape => Large,
        DeviceClass.Small_Portrait or DeviceClass.Small_Landscape => Small,
        _ => DeviceClassMix.Unhandled(deviceClass, Handheld_Small),
    };

    /// <summary>Every size made larger by the same step.</summary>
    public static DeviceClassSpecificTextSize operator +(DeviceClassSpecificTextSize sizes, int step) =>
        new(sizes.Handheld_Small + step, sizes.Handheld_Medium + step, sizes.Small + step, sizes.Medium + step, sizes.Large + step);

    public int GetSize() => GetSize(DeviceClassManager.DeviceInterpolation);

    public int GetSize(DeviceInterpolation? device) =>
        device is null ? Handheld_Small : DeviceClassMix.RoundUp(this[device.Primary], this[device.Secondary], device);

    /// <summary>The size for the present device in a face whose letters look smaller or larger than others.</summary>
    public int GetSize(FontFace face) => GetSize() + TextFonts.Find(face).mFontSizeModifier;
}

/// <summary>Width and height for each device class.</summary>
public sealed record DeviceClassSpecificVector2(
    Vector2 Handheld_Small = default, Vector2 Handheld_Medium = default, Vector2 Small_Portrait = default, Vector2 Small_Landscape = default,
    Vector2 Medium_Portrait = default, Vector2 Medium_Landscape = default, Vector2 Large_Portrait = default, Vector2 Large_Landscape = default)
{
    /// <summary>
    /// Unknown and any unlisted class get Handheld_Small without a log entry.
    /// </summary>
    public Vector2 this[DeviceClass deviceClass] => deviceClass switch
    {
        DeviceClass.Handheld_Medium => Handheld_Medium,
        DeviceClass.Medium_Portrait => Medium_Portrait,
        DeviceClass.Medium_Landscape => Medium_Landscape,
        DeviceClass.Large_Portrait => Large_Portrait,
        DeviceClass.Large_Landscape => Large_Landscape,
        DeviceClass.Small_Portrait => Small_Portrait,
        DeviceClass.Small_Landscape => Small_Landscape,
        _ => Handheld_Small,
    };

    public Vector2 GetValue() => GetValue(DeviceClassManager.DeviceInterpolation);

    /// <summary>
    /// The weight is clamped, so the result never leaves the span between the two vectors. Widths
    /// of 100 and 200 with a weight of 0.25 give 125.
    /// </summary>
    public Vector2 GetValue(DeviceInterpolation? device) =>
        device is null ? Handheld_Small : Vector2.Lerp(this[device.Primary], this[device.Secondary], Math.Clamp(device.InterpolationValue, 0, 1));
}

/// <summary>The arithmetic between two device classes.</summary>
internal static class DeviceClassMix
{
    /// <summary>
    /// Rounds towards the larger number whichever class is nearer: 10 and 13 at 0.5 make 11.5 and
    /// give 12, while 14 and 12 at 0.25 make 13.5 and give 14. A weight outside 0 to 1 counts as
    /// the nearest end, so 1.5 gives the secondary value.
    /// </summary>
    public static int RoundUp(int primary, int secondary, DeviceInterpolation device) =>
        (int)MathF.Ceiling(primary + (secondary - primary) * Math.Clamp(device.InterpolationValue, 0, 1));

    /// <summary>
    /// Lets a switch expression log and still yield a value, so an unexpected class costs a fitting
    /// size but does not stop the layout.
    /// </summary>
    public static int Unhandled(DeviceClass deviceClass, int value)
    {
        Log.Error($"Unhandled case {deviceClass}");
        return value;
    }
}
