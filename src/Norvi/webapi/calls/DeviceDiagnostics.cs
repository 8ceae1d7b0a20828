/*
 * Sends a user's build, device model, device identifier and device properties to the service, and
 * ignores the reply.
 */
namespace Norvi.api;

/// <summary>Describes the learner's device to the service when it asks for that.</summary>
public static class DeviceDiagnostics
{
    /// <summary>
    /// ToDictionary throws on a repeated key, so GetProperties must give each key once. Values go
    /// out as text, whatever their type was.
    /// </summary>
    public static void SendDeviceDiagnostics(Guid userIdentifer) =>
        GenericAPI.Send<DeviceDiagnosticsRequest, DeviceDiagnosticsResponse>(
            new DeviceDiagnosticsRequest
            {
                UserIdentifer = userIdentifer,
                BuildInfo = Factory.GetProduct<BuildInfoFactory, BuildInfo>(),
                DeviceUniqueId = Diagnostics.GetDeviceUniqueId(),
                DeviceModelName = Diagnostics.DeviceModelName,
                DeviceDiagnostics = Diagnostics.GetProperties().ToDictionary(
                    property => property.Key, property => Diagnostics.ToText(property.Value)),
            },
            "user/device_diagnostics",
            static _ => { });
}
