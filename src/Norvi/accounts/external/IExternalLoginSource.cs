using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.accounts;

/// <summary>An outside party that vouches for learners with a token.</summary>
public interface IExternalLoginSource
{
    /// <summary>The issuer that its accounts carry, and its entry in the list of identity providers.</summary>
    string EntityProviderID { get; }

    /// <summary>What the learner knows this way to sign in as.</summary>
    ITranslatable Title { get; }

    Task<LoginResult> LogIn(CancellationToken token);
}
