using static Norvi.shared.models.ReadUserAnswersResponse;

namespace Norvi.app.user;

/// <summary>The service was reached, and did not give the learner's answers.</summary>
public sealed class AnswersRefusedException(ReadUserAnswersErrorCode errorCode) : InvalidOperationException("User answers returned error.")
{
    public ReadUserAnswersErrorCode ErrorCode { get; } = errorCode;
}
