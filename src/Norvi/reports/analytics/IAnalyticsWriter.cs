namespace Norvi.util.analytics;

/// <summary>What the application asks of an analytics service.</summary>
public interface IAnalyticsWriter
{
    /// <summary>Describes the device in every later event.</summary>
    void Start(string zPlatform, string zDeviceID, string zQuality, bool zbFullScreen, string zResolution);

    /// <param name="zProperties">Those without a value are left out.</param>
    /// <param name="zHighPriority">Without it the event is dropped.</param>
    void TrackCustomEvent(string zEventName, IReadOnlyDictionary<string, string?> zProperties, bool zbFlush, bool zHighPriority);

    void TrackRegistration(
        string zUserEmail, string zUserName, string zRegistrationType, string zCurrentLanguage, string zPlatform, string? zLocaleInformation);

    void TrackAuthentication(string zUserEmail, DateTime zDate, string zLoginType);

    /// <summary>Forgets the learner, and all that is added to events.</summary>
    void TrackLoggedOut();

    /// <summary>Adds a property to every later event.</summary>
    void SetSuperProperty(string zPropertyName, string zValue);

    void FlushQueue();
}
