namespace Norvi.shared.models;

/// <summary>Body of "blackboard/get_connections".</summary>
public class GetBlackboardConnectionsRequest
{
    public Guid Token { get; set; }
}

/// <summary>Reply of "blackboard/get_connections": the institutions to which the account is linked.</summary>
public class GetBlackboardConnectionsResponse
{
    public GetBlackboardConnectionsStatus Status { get; set; }
    public string[]? Institutions { get; set; }

    public enum GetBlackboardConnectionsStatus
    {
        Success = 0,
        BadRequest = 1,
        SystemError = 2,
    }
}
