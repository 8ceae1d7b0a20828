namespace Norvi.shared.models;

/// <summary>Creates many accounts at once.</summary>
public class CreateMultipleUsersRequest
{
    public List<CreateUserRequest>? CreateUserRequests { get; set; }
}

/// <summary>The outcome of creating many accounts, one entry for each.</summary>
public class CreateMultipleUsersReponse
{
    public List<CreateDetailedUserResponse>? CreateDetailedUserResponses { get; set; }
    public CreateMultipleUsersErrorCode ErrorCode { get; set; }

    public enum CreateMultipleUsersErrorCode
    {
        Success = 0,
        BadRequest = 1,
        SystemException = 2,
    }
}

/// <summary>Creates an account on behalf of an institution.</summary>
public class CreateManagedUserRequest
{
    public string? Email { get; set; }
    public string? Password { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string? IssuerEntityID { get; set; }
    public Language Language { get; set; }
}

/// <summary>The outcome of creating one of many accounts.</summary>
public class CreateDetailedUserResponse(long? userID, string? email, CreateUserResponse? createUserResponse)
{
    public long? UserID { get; } = userID;
    public string? Email { get; } = email;
    public CreateUserResponse? CreateUserResponse { get; } = createUserResponse;

    public static CreateDetailedUserResponse FromCode(CreateUserResponse.CreateUserErrorCode errorCode, string? email) =>
        new(null, email, new CreateUserResponse { ErrorCode = errorCode });

    /// <summary>True with the new account's number, else false with -1.</summary>
    public bool IsSuccess(out long userID)
    {
        var created = CreateUserResponse?.ErrorCode == CreateUserResponse.CreateUserErrorCode.Success && UserID.HasValue;
        userID = created ? UserID!.Value : -1;
        return created;
    }
}

/// <summary>An account by its user identifier.</summary>
public class UserInfo
{
    public Guid UserIdentifier { get; set; }
}
