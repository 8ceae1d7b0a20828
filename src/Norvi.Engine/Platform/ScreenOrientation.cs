namespace Norvi.Engine;

/// <summary>How a screen is held. A desktop window is as wide or as tall as the person makes it, and never turned.</summary>
public enum ScreenOrientation
{
    Unknown,
    Portrait,
    PortraitUpsideDown,
    LandscapeLeft,
    LandscapeRight,
    AutoRotation,
}
