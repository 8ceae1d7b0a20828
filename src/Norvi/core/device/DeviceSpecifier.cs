/*
 * Works out what the layout asks about a device: whether it is handheld, which paddings it needs,
 * and its resolution. The shorter constructors fill in the running device's values and end in the
 * last one, which decides everything that depends on model or platform once. Screen size is read
 * from the host at each call, and so is the estimate that DPI falls back to when no resolution is
 * known.
 */
using System.Text.RegularExpressions;

namespace Norvi.util.device;

public enum DeviceType
{
    Unknown,
    Handheld,
    Console,
    Desktop,
}

/// <summary>What the layout needs to know about the device.</summary>
public interface IDeviceSpecifier
{
    bool IsHandHeld { get; }
    bool RequiresBottomPadding { get; }
    bool RequiresExtraPadding { get; }

    /// <summary>The platform tells no resolution, and <see cref="DPI"/> is an estimate.</summary>
    bool DPIIsFalsified { get; }

    float DPI { get; }
    float TargetDPI { get; }
    float ReferencePixelsPerUnit { get; }
    float DefaultSpriteDPI { get; }
    (int Width, int Height) ScreenSize { get; }
}

/// <summary>Tells devices with rounded screens and wrong resolutions from their model names.</summary>
public sealed partial class DeviceSpecifier : IDeviceSpecifier
{
    private const float SmallestDPI = 96;

    private readonly float CorrectedDPI;

    public DeviceSpecifier() : this(Device.Facts.Model) { }

    /// <summary>Takes what is not given from the running device.</summary>
    public DeviceSpecifier(string deviceModel, DeviceType deviceType = DeviceType.Desktop, float? screenDPI = null)
        : this(deviceModel, deviceType, new BuildInfo(eServiceHost.Unknown).RuntimePlatform, screenDPI ?? App.Host.Dpi) { }

    public DeviceSpecifier(string deviceModel, DeviceType deviceType, RuntimePlatform platform, float screenDPI)
    {
        CorrectedDPI = screenDPI;
        if (PhoneModel().Match(deviceModel) is { Success: true } phone)
        {
            // The digits before the comma count: "iPhone12,1" gives 12 and gets both paddings,
            // "iPhone14,5" gives 14 and also the fixed 458. Generation 10 is not above the limit,
            // so its two padded models are named.
            var generation = int.Parse(phone.Groups[1].ValueSpan);
            RequiresBottomPadding = RequiresExtraPadding = generation > 10 || deviceModel is "iPhone10,3" or "iPhone10,6";
            // These report the resolution of another model.
            if (generation > 13) CorrectedDPI = 458;
        }
        else
        {
            // The comma ends the number, so "iPad81,1" does not match. Extra padding stays false
            // here.
            RequiresBottomPadding = deviceModel.StartsWith("iPad8,", StringComparison.OrdinalIgnoreCase);
        }
        // The other constructors assume Desktop unless told otherwise, so on a phone it is the
        // platform that makes this true.
        IsHandHeld = deviceType == DeviceType.Handheld
            || platform is not (RuntimePlatform.MacOS or RuntimePlatform.Windows or RuntimePlatform.Linux);
    }

    public bool IsHandHeld { get; }
    public bool RequiresBottomPadding { get; }
    public bool RequiresExtraPadding { get; }
    /// <summary>
    /// The margin is a few of the smallest float steps, so in practice only a resolution of zero
    /// counts as missing.
    /// </summary>
    public bool DPIIsFalsified => Math.Abs(CorrectedDPI) < 8 * float.Epsilon;
    public float DPI => DPIIsFalsified ? EstimateDPI() : CorrectedDPI;
    public float TargetDPI => 160;
    public float ReferencePixelsPerUnit => 100;
    public float DefaultSpriteDPI => 96;
    public (int Width, int Height) ScreenSize => ((int)App.Host.PixelSize.X, (int)App.Host.PixelSize.Y);

    private float EstimateDPI()
    {
        var (width, height) = ScreenSize;
        // Averages the sides in whole pixels and divides by an assumed size in inches: 1920 x 1080
        // on a desktop gives 1500 / 16 = 93.75, raised to 96; 1170 x 2532 handheld gives 1851 / 4
        // = 462.75.
        return Math.Max(SmallestDPI, (width + height) / 2 / (IsHandHeld ? 4f : 16f));
    }

    [GeneratedRegex(@"iPhone(\d+)")]
    private static partial Regex PhoneModel();
}

public static class DeviceSpecifierExtensions
{
    public const int SMALL_SCREEN_AREA = 138000;

    /// <summary>
    /// The limit itself counts as small: 480 x 287 = 137760 is small, 480 x 288 = 138240 is not.
    /// </summary>
    public static bool ScreenSizeIsSmall(this IDeviceSpecifier device) =>
        device.ScreenSize.Width * device.ScreenSize.Height <= SMALL_SCREEN_AREA;
}
