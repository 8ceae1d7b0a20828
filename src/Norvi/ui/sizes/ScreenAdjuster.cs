using System.Numerics;
using static Norvi.app.ui.ResolutionSettings;

namespace Norvi.app.ui;

/// <summary>Notices changes of the screen since it was last asked, and keeps the window within sensible sizes.</summary>
public sealed class ScreenAdjuster
{
    private Vector2 size;
    private float dpi;

    /// <summary>True the first time too.</summary>
    public bool ScreenSizeChanged => Differs(ref size, App.Host.PixelSize);

    /// <summary>True the first time too.</summary>
    public bool ScreenDPIChanged => Differs(ref dpi, App.Host.Dpi);

    /// <summary>Brings the window to a size that the interface is made for, and lets nobody make it smaller than that.</summary>
    /// <param name="scaleFactor">Pixels for each pixel of a reference screen.</param>
    public static void SetupScreenResolution(float scaleFactor)
    {
        var least = Bound(MinimumScreenPixelWidth, MinimumScreenPixelHeight);
        var size = Vector2.Clamp(App.Host.PixelSize, least, Bound(MaximumScreenPixelWidth, MaximumScreenPixelHeight));
        App.Host.SetMinimumSize(least);
        if (size != App.Host.PixelSize) App.Host.SetSize(size);

        Vector2 Bound(int width, int height) => new(MathF.Round(width * scaleFactor), MathF.Round(height * scaleFactor));
    }

    private static bool Differs<T>(ref T remembered, T present) where T : IEquatable<T>
    {
        if (remembered.Equals(present)) return false;
        remembered = present;
        return true;
    }
}
