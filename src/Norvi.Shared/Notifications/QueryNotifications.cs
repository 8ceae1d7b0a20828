namespace Norvi.shared.models;

/// <summary>Body of "notification/query_notifications".</summary>
public class QueryNotificationsRequest
{
    public Guid? Token { get; set; }

    /// <summary>The interface language, in which the texts are wanted.</summary>
    public long LanguageEnumCode { get; set; }
}

/// <summary>Reply of "notification/query_notifications".</summary>
public class QueryNotificationsResponse
{
    /// <summary>Empty when the reply lacks it: nothing new.</summary>
    public QueryNotificationsItem[] Notifications { get; set; } = [];

    public QueryNotificationsErrorCode ErrorCode { get; set; }

    public enum QueryNotificationsErrorCode
    {
        Success = 0,
        InvalidLanguage = 1,
        TokenNotFound = 2,
        TokenExpired = 3,
        NoneFound = 5,
        BadRequest = 6,
        SystemException = 7,
    }
}

/// <summary>One message to the learner, in the learner's language.</summary>
public class QueryNotificationsItem
{
    public string? Name { get; set; }
    public bool IsProcedural { get; set; }

    /// <summary>The message has a link button.</summary>
    public bool IsActionURL { get; set; }

    public string? MessageTitleText { get; set; }
    public string? MessageText { get; set; }
    public string? URLLinkText { get; set; }
    public long DisplayStyleEnum { get; set; }
    public long IconEnum { get; set; }
    public string? ActionURL { get; set; }
    public long Priority { get; set; }
    public DateTime? ExpiryDate { get; set; }
    public DateTime? AddedDate { get; set; }
    public string? MetaData { get; set; }
}
