using System.Text.Json.Serialization;

namespace Norvi.shared.models;

/// <summary>Reply of "time/get_server_time", in units of 100 ns since the year 1, UTC.</summary>
public class ServerTimeResponse
{
    public long ServerTicks { get; set; }

    /// <summary>When the request arrived.</summary>
    public long ServerT2 { get; set; }

    /// <summary>When the reply was sent.</summary>
    public long ServerT3 { get; set; }

    [JsonIgnore]
    public DateTime ServerDateTime => new(Math.Clamp(ServerTicks, 0, DateTime.MaxValue.Ticks), DateTimeKind.Utc);
}
