namespace Norvi.app.user;

/// <summary>How a session was opened.</summary>
public enum LoginType
{
    /// <summary>With e-mail address and password.</summary>
    Email = 0,

    /// <summary>By an institution or another service that vouches for the learner.</summary>
    Federated = 1,
}
