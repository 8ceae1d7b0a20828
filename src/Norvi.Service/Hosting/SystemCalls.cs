namespace Norvi.Service.Hosting;

/// <summary>Calls that concern the service itself: its clock, the versions it works with, and whether it can be reached.</summary>
internal sealed class SystemCalls(HostSettings settings, TimeProvider time)
{
    public void Offer(Api api)
    {
        api.Get("time/get_server_time", ReadTime, Signing.None);
        api.Get("connectionTest/test_connection", () => new ConnectionTestResponse(), Signing.WithoutDate);
        api.Post<VersionCheckRequest, VersionCheckResponse>("versionCheck/check", request => new VersionCheckResponse
        {
            UnsupportedVersion = HostSettings.IsOlder(request.ClientVersion, settings.MinimumVersion),
            UpdateAvailable = HostSettings.IsOlder(request.ClientVersion, settings.LatestVersion),
        });
    }

    /// <summary>One moment for arrival and reply: nothing that takes time lies between them.</summary>
    private ServerTimeResponse ReadTime()
    {
        var now = time.GetUtcNow().UtcTicks;
        return new ServerTimeResponse { ServerTicks = now, ServerT2 = now, ServerT3 = now };
    }
}
