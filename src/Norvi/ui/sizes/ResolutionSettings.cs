using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Tells the device class from the screen's size in inches, and how many units the canvas has for each class.</summary>
public static class ResolutionSettings
{
    public const float REFERENCE_DPI = 96;
    public const int MaximumScreenPixelWidth = 1920;
    public const int MaximumScreenPixelHeight = 1200;
    public const int MinimumScreenPixelWidth = 700;
    public const int MinimumScreenPixelHeight = 500;
    public const int MinimumDisplayPixelWidth = 300;
    public const int MinimumDisplayPixelHeight = 460;

    /// <summary>Units that every screen can count on in a window that is wider than high.</summary>
    private static readonly Vector2 LeastWideCanvas = new(1000, 700);

    /// <summary>Likewise in any other window.</summary>
    private static readonly Vector2 LeastTallCanvas = new(720, 1080);

    /// <summary>The order decides between equal distances.</summary>
    private static readonly ResolutionClass[] deviceProfiles =
    [
        .. ClassesFromDimensions(DeviceClass.Large_Landscape, DeviceClass.Large_Portrait, 20, 12.5),
        .. ClassesFromDimensions(DeviceClass.Medium_Landscape, DeviceClass.Medium_Portrait, 15, 10),
        .. ClassesFromDimensions(DeviceClass.Small_Landscape, DeviceClass.Small_Portrait, 10, 5),
        .. ClassesFromDimensions(DeviceClass.Handheld_Medium, DeviceClass.Handheld_Medium, 6, 3),
        new(DeviceClass.Handheld_Small, 2.25, 2.25),
    ];

    private static readonly Dictionary<DeviceClass, Vector2> ReferenceSizes = new()
    {
        [DeviceClass.Unknown] = new(1700, 1062.5f),
        [DeviceClass.Handheld_Small] = new(576, 360),
        [DeviceClass.Handheld_Medium] = new(720, 450),
        [DeviceClass.Medium_Portrait] = new(812.5f, 1300),
        [DeviceClass.Medium_Landscape] = new(1300, 812.5f),
        [DeviceClass.Large_Portrait] = new(1062.5f, 1700),
        [DeviceClass.Large_Landscape] = new(1700, 1062.5f),
        [DeviceClass.Small_Portrait] = new(687.5f, 1100),
        [DeviceClass.Small_Landscape] = new(1100, 687.5f),
    };

    /// <summary>The numbers are stored and compared.</summary>
    public enum DeviceClass
    {
        Unknown = 0,
        Handheld_Small = 1,
        Handheld_Medium = 2,
        Medium_Portrait = 3,
        Medium_Landscape = 4,
        Large_Portrait = 5,
        Large_Landscape = 6,
        Small_Portrait = 7,
        Small_Landscape = 8,
    }

    public enum SimpleOrientation
    {
        Unknown = 0,
        Portrait = 1,
        Landscape = 2,
    }

    /// <summary>Whether the screen is large enough to use the application on.</summary>
    public static bool AcceptableScreenResolution =>
        App.Host.PixelSize is { X: >= MinimumDisplayPixelWidth, Y: >= MinimumDisplayPixelHeight };

    public static bool AllowLandscape => AcceptableScreenResolution;

    /// <summary>Units of the reference screen for each pixel: below 1 on screens with small pixels.</summary>
    public static float CanvasScaleFactor => REFERENCE_DPI / DeviceClassManager.DeviceSpecifier.DPI;

    /// <summary>Finds the two classes that are nearest in inches, and where the screen lies on the line between them.</summary>
    public static DeviceInterpolation GetDeviceClass(IDeviceSpecifier device)
    {
        var (width, height) = device.ScreenSize;
        var (x, y) = ((double)(width / device.DPI), (double)(height / device.DPI));
        var nearest = deviceProfiles.OrderBy(profile => Length(profile.WidthInches - x, profile.HeightInches - y)).ToArray();
        var (first, second) = (nearest[0], nearest[1]);
        var (dx, dy) = (second.WidthInches - first.WidthInches, second.HeightInches - first.HeightInches);
        var along = ((x - first.WidthInches) * dx + (y - first.HeightInches) * dy) / (dx * dx + dy * dy);
        return new DeviceInterpolation(first.DeviceClass, second.DeviceClass, (float)Math.Clamp(along, 0, 1));
    }

    /// <summary>The canvas, in units, whose area the screen of this class has.</summary>
    public static Vector2 ClassToReferenceSize(DeviceClass deviceClass) =>
        ReferenceSizes.TryGetValue(deviceClass, out var size) ? size : throw new ArgumentOutOfRangeException(nameof(deviceClass));

    /// <summary>Gives the root canvas as many units as the screen's class has, and more where screens would not fit into those.</summary>
    public static void SetupCanvasScale()
    {
        Canvas.ReferenceSize = ClassToReferenceSize(GetDeviceClass(DeviceClassManager.DeviceSpecifier).Primary);
        Canvas.LeastSize = App.Host.PixelSize.X > App.Host.PixelSize.Y ? LeastWideCanvas : LeastTallCanvas;
    }

    private static ResolutionClass[] ClassesFromDimensions(DeviceClass landscape, DeviceClass portrait, double width, double height) =>
        [new(landscape, width, height), new(portrait, height, width)];

    private static double Length(double x, double y) => Math.Sqrt(x * x + y * y);

    private sealed record ResolutionClass(DeviceClass DeviceClass, double WidthInches, double HeightInches);
}
