using System.Net.NetworkInformation;

namespace Norvi.Engine;

/// <summary>What kind of connection the machine has. A test puts another in its place.</summary>
public static class Network
{
    private static readonly PerRun<Known> State = new();

    /// <summary>True unless every connection that is up is mobile broadband, where data may cost money.</summary>
    public static bool IsLocal
    {
        get => State.Value.IsLocal ?? Ask();
        set => State.Value.IsLocal = value;
    }

    private static bool Ask()
    {
        try
        {
            var connections = NetworkInterface.GetAllNetworkInterfaces().Where(IsConnection).ToList();
            return connections.Count == 0 || !connections.TrueForAll(IsMobile);
        }
        catch (NetworkInformationException)
        {
            return true;
        }
    }

    private static bool IsConnection(NetworkInterface adapter) =>
        adapter is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not (NetworkInterfaceType.Loopback or NetworkInterfaceType.Tunnel) };

    /// <summary>Linux tells a mobile modem only by its name.</summary>
    private static bool IsMobile(NetworkInterface adapter) =>
        adapter.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2 or NetworkInterfaceType.Wman
        || (OperatingSystem.IsLinux() && adapter.Name.StartsWith("ww", StringComparison.Ordinal));

    private sealed class Known
    {
        public bool? IsLocal { get; set; }
    }
}
