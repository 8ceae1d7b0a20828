/*
 * Links the account behind a session token to the institution that a code in the settings stands
 * for, and lists an account's links. Connecting writes rows of account and institution to
 * blackboard_links, and the listing reads them back. Both find the account through the sessions
 * and answer with a status when there is none.
 */
using Norvi.Service.Accounts;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;
using static Norvi.shared.models.GetBlackboardConnectionsResponse;

namespace Norvi.Service.Partners;

/// <summary>Connects accounts with institutions by the codes of the settings.</summary>
internal sealed class BlackboardCalls(HostSettings settings, Database database, Sessions sessions)
{
    public void Offer(Api api)
    {
        api.Post<ConnectBbAccountRequest, ConnectBbAccountResponse>(
            "blackboard/connect_user", request => new ConnectBbAccountResponse { Status = Connect(request) });
        api.Post<GetBlackboardConnectionsRequest, GetBlackboardConnectionsResponse>("blackboard/get_connections", Read);
    }

    /// <summary>
    /// The first failing test decides the status: an empty code, then the session, then the code
    /// itself. A caller without a session thus gets InvalidUser even for an unknown code.
    /// </summary>
    private ConnectBbAccountStatus Connect(ConnectBbAccountRequest request)
    {
        if (string.IsNullOrWhiteSpace(request.BbCode)) return ConnectBbAccountStatus.BadRequest;
        if (sessions.Find(request.Token) is not { } account) return ConnectBbAccountStatus.InvalidUser;
        // Trimmed because a code may be typed or pasted with spaces around it; " abc " is looked
        // up as "abc".
        if (!settings.BlackboardCodes.TryGetValue(request.BbCode.Trim(), out var institution)) return ConnectBbAccountStatus.InvalidCode;
        // OR IGNORE skips a row that the table's uniqueness rules reject, so repeating a code ends
        // in Success too.
        database.Execute($"INSERT OR IGNORE INTO blackboard_links VALUES({account}, {institution})");
        return ConnectBbAccountStatus.Success;
    }

    /// <summary>
    /// Without a session the list is empty but not null, and the status tells it apart from an
    /// account that has no links.
    /// </summary>
    private GetBlackboardConnectionsResponse Read(GetBlackboardConnectionsRequest request) =>
        sessions.Find(request.Token) is { } account
        ? new GetBlackboardConnectionsResponse
        {
            Institutions = [.. database.Select($"SELECT institution FROM blackboard_links WHERE account = {account}", row => row.Text(0))],
        }
        : new GetBlackboardConnectionsResponse { Institutions = [], Status = GetBlackboardConnectionsStatus.BadRequest };
}
