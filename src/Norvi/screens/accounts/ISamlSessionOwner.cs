namespace Norvi.app.activities;

/// <summary>The state of a screen on which an institution may vouch for the learner.</summary>
public interface ISamlSessionOwner
{
    SamlClient.IAppSession? SamlLoginSession { get; set; }
}

public static class SamlSessionOwnerUtility
{
    /// <summary>Whether there is a session, and its institution has confirmed who the learner is.</summary>
    public static bool HasSamlIdentity(this ISamlSessionOwner? owner) => owner?.SamlLoginSession?.Identity is not null;
}
