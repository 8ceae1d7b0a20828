/*
 * Sends the account's token and turns the reply into an event, as GetConnections itself returns
 * nothing to its caller.
 */
namespace Norvi.api;

/// <summary>Asks to which institutions' Blackboard the account is linked.</summary>
public static class BlackboardCalls
{
    public static void GetConnections() =>
        GenericAPI.Send<GetBlackboardConnectionsRequest, GetBlackboardConnectionsResponse>(
            new GetBlackboardConnectionsRequest { Token = UserDataManager.GetToken() },
            "blackboard/get_connections",
            reply =>
            {
                // A failed call gives null, which fails this pattern just as another status does,
                // so both end in the error event.
                if (reply is { Status: GetBlackboardConnectionsResponse.GetBlackboardConnectionsStatus.Success })
                    EventQueue.SendEvent(new BlackboardConnectionsResponseEvent(reply.Institutions ?? []));
                else EventQueue.SendEvent(new BlackboardConnectionsErrorEvent());
            });
}
