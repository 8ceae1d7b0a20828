namespace Norvi.Service.Hosting;

/// <summary>What a call's signature must stand up to.</summary>
internal enum Signing
{
    Required,

    /// <summary>A call without one passes, a wrong one does not.</summary>
    Optional,

    /// <summary>The caller may not know the time yet.</summary>
    WithoutDate,

    None,
}
