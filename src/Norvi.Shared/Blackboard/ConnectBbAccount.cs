namespace Norvi.shared.models;

/// <summary>Body of "blackboard/connect_user": links the account to an institution's Blackboard.</summary>
public class ConnectBbAccountRequest
{
    public Guid Token { get; set; }

    /// <summary>The connection code that the learner entered.</summary>
    public string? BbCode { get; set; }
}

/// <summary>Reply of "blackboard/connect_user".</summary>
public class ConnectBbAccountResponse
{
    public ConnectBbAccountStatus Status { get; set; }
}

/// <summary>How linking an account to Blackboard ended.</summary>
public enum ConnectBbAccountStatus
{
    Success = 0,
    InvalidUser = 1,
    InvalidCode = 2,
    BadRequest = 3,
    SystemError = 4,
}
