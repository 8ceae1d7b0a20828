/*
 * Translates the application's analytics calls into messages and remembered properties of its own
 * AnalyticsClient. Start, SetSuperProperty and TrackAuthentication queue nothing themselves and
 * only change what later messages carry, while TrackRegistration and TrackCustomEvent queue
 * messages. Queuing and flushing are separate steps, so a message waits in the client until a call
 * asks for a flush.
 */
namespace Norvi.util.analytics;

/// <summary>The only one who talks to the <see cref="AnalyticsClient"/>.</summary>
public sealed class MixedPanelAnalyticsWriter : IAnalyticsWriter
{
    private readonly AnalyticsClient client = new();

    public void Start(string zPlatform, string zDeviceID, string zQuality, bool zbFullScreen, string zResolution)
    {
        client.Register("platform", zPlatform);
        client.Register("deviceid", zDeviceID);
        client.Register("quality", zQuality);
        client.Register("fullscreen", zbFullScreen);
        client.Register("resolution", zResolution);
        client.Flush();
    }

    public void TrackCustomEvent(string zEventName, IReadOnlyDictionary<string, string?> zProperties, bool zbFlush, bool zHighPriority)
    {
        if (!zHighPriority) return;
        client.Track(zEventName, zProperties.Where(property => !string.IsNullOrEmpty(property.Value)));
        if (zbFlush) client.Flush();
    }

    public void TrackRegistration(
        string zUserEmail, string zUserName, string zRegistrationType, string zCurrentLanguage, string zPlatform, string? zLocaleInformation)
    {
        // Alias must come before Identify: its message still carries the earlier identity and
        // names the email, which ties the two together. The profile and the Registration event,
        // made after Identify, carry the email.
        client.Alias(zUserEmail);
        client.Identify(zUserEmail);
        client.SetProfile(new Dictionary<string, string?>
        {
            ["User Name"] = zUserName,
            ["Type"] = zRegistrationType,
            ["Language"] = zCurrentLanguage,
            ["Platform"] = zPlatform,
            ["Locale"] = zLocaleInformation,
        });
        TrackCustomEvent("Registration", new Dictionary<string, string?> { ["Registration Type"] = zRegistrationType }, zbFlush: true, zHighPriority: true);
    }

    public void TrackAuthentication(string zUserEmail, DateTime zDate, string zLoginType)
    {
        client.Identify(zUserEmail);
        SetSuperProperty("Login Type", zLoginType);
    }

    /// <summary>
    /// Messages already waiting keep the identity they were made with and are still posted.
    /// </summary>
    public void TrackLoggedOut() => client.Reset();

    public void SetSuperProperty(string zPropertyName, string zValue) => client.Register(zPropertyName, zValue);

    public void FlushQueue() => client.Flush();
}
