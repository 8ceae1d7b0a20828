namespace Norvi.api;

/// <summary>Reads the learner's best results.</summary>
public static class UserScoresCalls
{
    /// <summary>Results that are newer than what this device was last told.</summary>
    public static Task<ReadUserScoresResponse> ReadUserScoresResponse(Guid token, DateTime lastUpdated) =>
        GenericAPI.ApiRequest<ReadUserScoresRequest, ReadUserScoresResponse>(
            new ReadUserScoresRequest { Token = token, last_updated = lastUpdated }, "userScores/read_user_scores");
}

/// <summary>Reads how the learner has answered, an item for each language, activity type and topic.</summary>
public static class UserAnswers
{
    public static Task<ReadUserAnswersResponse[]> ReadUserAnswers(Guid token) =>
        GenericAPI.ApiRequest<ReadUserAnswersRequest, ReadUserAnswersResponse[]>(
            new ReadUserAnswersRequest { Token = token }, "userAnswers/read_user_answers_all");

    public static Task<ReadUserAnswersResponse[]> ReadUserAnswersTimestamp(Guid token, DateTime updateTime) =>
        GenericAPI.ApiRequest<ReadUserAnswersTimeStampRequest, ReadUserAnswersResponse[]>(
            new ReadUserAnswersTimeStampRequest { Token = token, UpdateTime = updateTime }, "userAnswers/read_user_answers_timestamp");
}

/// <summary>Reads the balance of the learner's points.</summary>
public static class UserPoints
{
    public static void ReadUserPointStatus(Guid token)
    {
        var learner = UserDataManager.GetIdentifier();
        GenericAPI.Send<ReadUserPointsStatusRequest, ReadUserPointsStatusResponse>(
            new ReadUserPointsStatusRequest { Token = token },
            "userAchievements/read_user_points_status",
            reply =>
            {
                if (reply is null) EventQueue.SendEvent(new ReadUserPointsErrorEvent());
                else EventQueue.SendEvent(new ReadUserPointsResponseEvent(reply) { Learner = learner });
            });
    }
}
