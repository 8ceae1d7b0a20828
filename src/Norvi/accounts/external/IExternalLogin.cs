using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.accounts;

/// <summary>One way to get a token from an outside party: a web view, a browser window, or what the device brings.</summary>
public interface IExternalLogin
{
    Task<LoginResult> LogIn(IUrlRetriever urlRetriever, CancellationToken token);
}
