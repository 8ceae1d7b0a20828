namespace Norvi.app.analytics;

/// <summary>The classes of messages that the service has switched on and off, as this device keeps them.</summary>
public sealed class AnalyticsOptions
{
    public List<MessageClass> Classes { get; set => field = value ?? []; } = [];
}
