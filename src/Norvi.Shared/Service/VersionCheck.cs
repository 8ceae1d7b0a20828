namespace Norvi.shared.models;

/// <summary>Body of "versionCheck/check".</summary>
public class VersionCheckRequest(string? clientVersion)
{
    public VersionCheckRequest() : this(null)
    {
    }

    public string? ClientVersion { get; set; } = clientVersion;
}

/// <summary>Reply of "versionCheck/check".</summary>
public class VersionCheckResponse
{
    /// <summary>The service no longer talks to this version.</summary>
    public bool UnsupportedVersion { get; set; }

    public bool UpdateAvailable { get; set; }
}
