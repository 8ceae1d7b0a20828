namespace Norvi.shared.models;

/// <summary>The platforms that the application runs on, with the codes that the web service knows.</summary>
public enum RuntimePlatform
{
    Unknown = 0,
    MacOS = 1,
    Windows = 2,
    Linux = 100,
}
