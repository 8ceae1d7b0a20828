/*
 * Fades the symbol of each network to full strength or to a tenth within 0.2 seconds, so that an
 * unused one stays faintly visible; the cellular symbol appears only on hand-held devices.
 */
namespace Norvi.app.ui;

/// <summary>Tells over which kind of network a download runs.</summary>
public sealed class ConnectionIcons : Component
{
    private const float DimmedAlpha = 0.1f;
    private const float FadeSeconds = 0.2f;

    [Part] private readonly AlphaAnimation m_Wifi = null!;
    [Part] private readonly AlphaAnimation m_Cellular = null!;

    public void ShowConnectionIcons(bool showWiFi, bool showCellular)
    {
        m_Cellular.Object.ActiveSelf = DeviceClassManager.DeviceSpecifier.IsHandHeld;
        m_Wifi.AnimateAlpha(showWiFi ? 1 : DimmedAlpha, FadeSeconds);
        m_Cellular.AnimateAlpha(showCellular ? 1 : DimmedAlpha, FadeSeconds);
    }
}
