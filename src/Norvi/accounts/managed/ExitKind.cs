namespace Norvi.util.aicc;

/// <summary>Why a managed session ends.</summary>
public enum ExitKind
{
    /// <summary>The learner has finished.</summary>
    OK = 0,

    /// <summary>The launch could not be used.</summary>
    Error = 1,
    ApplicationQuit = 2,
}
