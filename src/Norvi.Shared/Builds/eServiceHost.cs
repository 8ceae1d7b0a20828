namespace Norvi.shared.models;

/// <summary>The environments in which the servers exist.</summary>
public enum eServiceHost
{
    Unknown = 0,
    LocalHost = 1,
    Dev = 2,
    Staging = 3,
    Live = 4,
}
