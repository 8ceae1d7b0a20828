/*
 * Wraps the service's calls for scores, answers, achievements and account links, in two styles.
 * Those that return a Task hand the reply to the caller, and a failed call fails the task. Those
 * that return void send an event once the reply is there, and a failed call becomes an error event
 * or an error status. The events about achievement stats also carry the learner who was present
 * when the call was made, since another may be by the time the reply comes.
 */
using Norvi.util.webapi.controllers;

namespace Norvi.api;

/// <summary>Moves results, answers and achievements to the service and back, and changes what the account is linked to.</summary>
public static class SessionCalls
{
    /// <summary>
    /// The sequence is copied into an array before the call is made, so later changes to the
    /// caller's collection do not alter which scores are sent. An empty one is not held back here.
    /// </summary>
    public static Task<WriteUserScoreResponse[]> WriteUserScores(IEnumerable<WriteUserScoreRequest> scores) =>
        GenericAPI.ApiRequest<WriteUserScoreRequest[], WriteUserScoreResponse[]>([.. scores], "userScores/write_user_scores");

    public static Task<SaveUserAnswersResponse> SaveAnswersCall(IEnumerable<SaveUserAnswersRequest> answers) =>
        GenericAPI.ApiRequest<SaveUserAnswersRequest[], SaveUserAnswersResponse>([.. answers], "userAnswers/save_user_answers_multiple");

    /// <summary>
    /// The enum's numeric value is what the service gets as the language code.
    /// </summary>
    public static Task<ReadUserAchievementResponse[]> ReadUserAchievements(Guid token, Language language) =>
        GenericAPI.ApiRequest<ReadUserAchievementRequest, ReadUserAchievementResponse[]>(
            new ReadUserAchievementRequest { Token = token, LanguageEnumCode = (long)language }, "userAchievements/read_user_achievements");

    /// <summary>
    /// Uses the same request type as ReadUserAchievements but leaves the language code unset; the
    /// endpoint is what asks for all languages.
    /// </summary>
    public static Task<ReadAllUserAchievementResponse[]> ReadAllUserAchievements(Guid token) =>
        GenericAPI.ApiRequest<ReadUserAchievementRequest, ReadAllUserAchievementResponse[]>(
            new ReadUserAchievementRequest { Token = token }, "userAchievements/read_all_user_achievements");

    /// <param name="token">Not sent: each of the requests carries its own.</param>
    public static Task<WriteUserAchievementResponse[]> WriteUserAchievements(Guid token, WriteUserAchievementRequest[] requests) =>
        GenericAPI.ApiRequest<WriteUserAchievementRequest[], WriteUserAchievementResponse[]>(
            requests, "userAchievements/write_user_achievements");

    public static void SaveMultipleUserAchievementStats(SaveUserAchievementStatsRequest[] requests)
    {
        // Must be read before sending: inside the handler it would name whoever is present when
        // the reply arrives.
        var learner = UserDataManager.GetIdentifier();
        GenericAPI.Send<SaveUserAchievementStatsRequest[], SaveUserAchievementStatsResponse>(
            requests,
            "userAchievements/save_user_achievement_stats_multiple",
            reply =>
            {
                // Null means that the call itself failed. A reply that reports an error code still
                // goes out as a response event, so listeners must look at the code.
                if (reply is null) EventQueue.SendEvent(new SaveAchievementStatsErrorEvent { Learner = learner });
                else EventQueue.SendEvent(new SaveAchievementStatsResponseEvent(reply.ErrorCode, reply.UpdateTime) { Learner = learner });
            });
    }

    public static void ReadLanguageAchievementStats(Guid token, int languageID)
    {
        // Made before the call, so that it holds the learner and time of asking. The service
        // answers with a single record here, which is wrapped in an array of one to share the
        // handler of the other two reads; null stays null, so that a failure is still told as one.
        var tell = TellAchievementStats();
        GenericAPI.Send<ReadUserAchievementStats_Language_Request, ReadUserAchievementStatsResponse>(
            new ReadUserAchievementStats_Language_Request { Token = token, LanguageEnumCode = languageID },
            "userAchievements/read_user_achievement_stats_language",
            reply => tell(reply is null ? null : [reply]),
            CompressionMode.AcceptCompression);
    }

    public static void ReadAllAchievementStats(Guid token) =>
        GenericAPI.Send<ReadUserAchievementStats_Request, ReadUserAchievementStatsResponse[]>(
            new ReadUserAchievementStats_Request { Token = token },
            "userAchievements/read_user_achievement_stats_all",
            TellAchievementStats(),
            CompressionMode.AcceptCompression);

    /// <summary>
    /// Ends in the same event type as the full read, and the event has no mark of which read it
    /// answers.
    /// </summary>
    public static void ReadAchievementStatsTimeStamp(Guid token, DateTime updateTime) =>
        GenericAPI.Send<ReadUserAchievementStats_TimeStamp_Request, ReadUserAchievementStatsResponse[]>(
            new ReadUserAchievementStats_TimeStamp_Request { Token = token, UpdateTime = updateTime },
            "userAchievements/read_user_achievement_stats_timestamp",
            TellAchievementStats(),
            CompressionMode.AcceptCompression);

    /// <summary>Links the account to an institution's Blackboard.</summary>
    public static void ConnectBbAcount(Guid userToken, string code) =>
        GenericAPI.Send<ConnectBbAccountRequest, ConnectBbAccountResponse>(
            new ConnectBbAccountRequest { Token = userToken, BbCode = code },
            "blackboard/connect_user",
            reply => EventQueue.SendEvent(new ConnectBbAccountResponseEvent(
                reply ?? new ConnectBbAccountResponse { Status = ConnectBbAccountStatus.SystemError })));

    /// <summary>Gives an institution's account a password of its own.</summary>
    public static void ConvertShibbolethAccount(Guid userToken, string password) =>
        GenericAPI.Send<TransitionSamlAccountRequest, TransitionSamlAccountResponse>(
            new TransitionSamlAccountRequest { Token = userToken, Password = password },
            "user/transition_saml_account",
            reply =>
            {
                // Unlike ConnectBbAcount, which reports a failed call as a response with the
                // status SystemError, this one has an event of its own for it.
                if (reply is null) EventQueue.SendEvent(new ConvertShibbolethAccountErrorEvent());
                else EventQueue.SendEvent(new ConvertShibbolethAccountResponseEvent(reply));
            });

    /// <summary>The handler of a read that is asked now, by the present learner.</summary>
    private static Action<ReadUserAchievementStatsResponse[]?> TellAchievementStats()
    {
        // Both values are fixed when this method runs, not when the reply comes. For a read asked
        // at 10:00:00 and answered at 10:00:05, the event's Asked is 10:00:00. Callers must
        // therefore make a new handler for each read.
        var (learner, asked) = (UserDataManager.GetIdentifier(), Clock.UtcNow);
        return reply =>
        {
            // The error event names the learner but not the time of asking.
            if (reply is null) EventQueue.SendEvent(new ReadAchievementStatsErrorEvent { Learner = learner });
            else EventQueue.SendEvent(new ReadAchievementStatsResponseEvent(reply) { Learner = learner, Asked = asked });
        };
    }
}
