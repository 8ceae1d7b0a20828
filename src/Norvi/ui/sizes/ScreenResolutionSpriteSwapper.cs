/*
 * Picks one of two sprites for the image on its object by the screen's DPI, at creation and again
 * after each completed activity change.
 */
namespace Norvi.app.ui;

/// <summary>Shows a finer picture on dense screens.</summary>
public sealed class ScreenResolutionSpriteSwapper : Component
{
    private const float DenseScreen = 1.5f;

    public Sprite? m_BaseResolutionSprite { get; set; }
    public Sprite? m_DoubleResolutionSprite { get; set; }

    protected override void OnCreate()
    {
        ActivityManager.OnActivityChangeComplete += Swap;
        Swap();
    }

    protected override void OnDestroy() => ActivityManager.OnActivityChangeComplete -= Swap;

    private void Swap()
    {
        // With a reference of 96, a screen is dense above 144 DPI; exactly 144 still gets the base
        // sprite.
        var isDense = DeviceClassManager.DeviceSpecifier.DPI / ResolutionSettings.REFERENCE_DPI > DenseScreen;
        if (Get<Image>() is { } image) image.Sprite = isDense ? m_DoubleResolutionSprite : m_BaseResolutionSprite;
    }
}
