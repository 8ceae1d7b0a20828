namespace Norvi.shared.models;

/// <summary>
/// The media kind of a topic. Keys, files and JSON carry the member's name as it stands here, in lower case.
/// </summary>
public enum eActivityType
{
    unknown = 0,

    /// <summary>Audio and pictures.</summary>
    va = 1,

    pa = 2,

    /// <summary>Video.</summary>
    vpa = 3,

    oo = 4,
}
