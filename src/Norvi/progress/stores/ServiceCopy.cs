using System.Text.Json.Serialization;

namespace Norvi.app.user;

/// <summary>
/// What a device knows of the service's copy of one record. Both times are the service's, so no device's clock matters. They tell
/// whether somebody who has replaced the copy had seen what this device had sent before.
/// </summary>
/// <param name="Sent">When this device's own copy arrived there, if that is the last one it knows of.</param>
/// <param name="Seen">What other devices had sent by then is contained in the record here.</param>
public readonly record struct ServiceCopy(DateTime Sent, DateTime Seen)
{
    [JsonIgnore]
    public bool IsUnknown => this == default;

    /// <summary>Whether a copy that arrived at that time is the one that this device has sent, or was merged here before.</summary>
    public bool Is(DateTime arrived) => arrived > DateTime.MinValue && (arrived == Sent || arrived == Seen);

    /// <summary>Whether a copy contains what this device had sent.</summary>
    public bool IsContainedIn(ServiceCopy other) => other.Seen >= Sent;
}
