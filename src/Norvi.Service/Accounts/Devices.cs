/*
 * Stores what a device reports about itself, together with the learner's identifier. IsUnknown
 * tells whether a device has still to be asked, and turns false once Describe has written its row.
 * Describe refuses empty or unmatched identifiers before it writes.
 */
using Norvi.Service.Hosting;
using Norvi.Service.Storage;
using Norvi.util.webapi.platform;
using static Norvi.shared.models.DeviceDiagnosticsResponse;

namespace Norvi.Service.Accounts;

/// <summary>Keeps how the learners' devices describe themselves. Each is asked at its sign-ins until it has done so.</summary>
internal sealed class Devices(Database database, AccountStore accounts, TimeProvider time)
{
    public void Offer(Api api) =>
        api.Post<DeviceDiagnosticsRequest, DeviceDiagnosticsResponse>("user/device_diagnostics", Describe);

    /// <summary>
    /// An empty Guid gives false without a query; Describe would refuse its report anyway.
    /// </summary>
    public bool IsUnknown(Guid device) => device != Guid.Empty && !database.Any($"SELECT 1 FROM devices WHERE device = {device}");

    private DeviceDiagnosticsResponse Describe(DeviceDiagnosticsRequest request)
    {
        if (request.DeviceUniqueId == Guid.Empty || request.UserIdentifer == Guid.Empty)
            return new DeviceDiagnosticsResponse { ErrorCode = DeviceDiagnosticsCode.BadRequest };
        if (accounts.FindByIdentifier(request.UserIdentifer) is null)
            return new DeviceDiagnosticsResponse { ErrorCode = DeviceDiagnosticsCode.NoMatchingUserIdentifer };

        var json = new JsonSerializer();
        // The values go in by position, so they must follow the order of the table's columns. The
        // second is the account's Guid, by which AccountStore.DeleteUnchanged finds the row.
        database.Execute($"""
            INSERT OR REPLACE INTO devices VALUES({request.DeviceUniqueId}, {request.UserIdentifer}, {request.DeviceModelName},
                {json.Serialize(request.BuildInfo)}, {json.Serialize(request.DeviceDiagnostics)}, {time.GetUtcNow().UtcDateTime})
            """);
        return new DeviceDiagnosticsResponse();
    }
}
