namespace Norvi.util.aicc;

/// <summary>What a <see cref="Client"/> knows of its session.</summary>
public enum ClientStatus
{
    /// <summary>Not begun, or over.</summary>
    Uninitialized = 0,
    Initializing = 1,
    Initialized = 2,
    Failed = 3,
}
