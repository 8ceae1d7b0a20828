using System.Numerics;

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

    private static bool Differs<T>(ref T remembered, T present) where T : IEquatable<T>
    {
        if (remembered.Equals(present)) return false;
        remembered = present;
        return true;
    }
}
