using static Norvi.shared.models.SaveUserAnswersResponse;

namespace Norvi.shared.models;

/// <summary>One topic in the array that is the body of "userAnswers/save_user_answers_multiple".</summary>
public class SaveUserAnswersRequest
{
    public Guid? Token { get; set; }
    public string? TopicCode { get; set; }
    public string? ActivityType { get; set; }
    public long LanguageEnumCode { get; set; }

    /// <summary>The topic's answers: Base64 of their binary record, whatever the name says.</summary>
    public string? SerializedJSON { get; set; }
}

/// <summary>Reply of "userAnswers/save_user_answers_multiple", one for the whole array.</summary>
public class SaveUserAnswersResponse
{
    public DateTime UpdateTime { get; set; }
    public SaveUserAnswersErrorCode ErrorCode { get; set; }

    public enum SaveUserAnswersErrorCode
    {
        SuccessAdded = 0,
        SuccessUpdated = 1,
        BadRequest = 2,
        UnrecognisedToken = 3,
        TokenExpired = 4,
        SystemException = 5,
    }
}

/// <summary>Judges the result code of saving answers: added and updated are both successes.</summary>
public static class SaveUserAnswersResponseUtility
{
    public static bool IsSuccess(this SaveUserAnswersErrorCode code) =>
        code is SaveUserAnswersErrorCode.SuccessAdded or SaveUserAnswersErrorCode.SuccessUpdated;
}
