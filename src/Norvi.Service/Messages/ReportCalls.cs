/*
 * Stores error reports and chosen search results in the database, and answers two analytics calls
 * without touching it. Both storing calls check that the needed fields are filled before they
 * write, and refuse with a code of their own otherwise. Error reports are trimmed with each
 * insert, so that table stays bounded. The message classes come straight from the settings.
 */
using Norvi.Service.Hosting;
using Norvi.Service.Storage;
using Norvi.util.webapi.platform;
using static Norvi.shared.models.ErrorLogResponse;

namespace Norvi.Service.Messages;

/// <summary>Takes what applications report of themselves, and says which reports are wanted.</summary>
internal sealed class ReportCalls(HostSettings settings, Database database, TimeProvider time)
{
    /// <summary>
    /// Measured in ids, not in counted rows, so gaps in the ids leave fewer reports.
    /// </summary>
    private const int KeptErrors = 10_000;

    public void Offer(Api api)
    {
        api.Post<ErrorLog, ErrorLogResponse>("errorLog/add_error", AddError);
        api.Post<AnalyticsMessageClassesRequest, AnalyticsMessageClassesResponse>(
            "analytics/get_analytics_message_class",
            _ => new AnalyticsMessageClassesResponse { MessageClasses = settings.AnalyticsClasses });
        // Nobody here has a use for advertisements.
        api.Post<LogSearchAdAttributionRequest, LogSearchAdAttributionResponse>(
            "analytics/log_attribution",
            _ => new LogSearchAdAttributionResponse { StatusCode = LogSearchAdAttributionResponse.eStatusCode.BadRequest });
        api.Post<LogPhraseSearchUserSelectionRequest, LogPhraseSearchUserSelectionResponse>(
            "phrases/log_phrase_search_user_selection", AddSelection);
    }

    /// <summary>
    /// Only the message is required; the other fields are stored as they come. The moment is the
    /// one the report names, not the service's clock.
    /// </summary>
    private ErrorLogResponse AddError(ErrorLog error)
    {
        if (string.IsNullOrEmpty(error.Message))
            return new ErrorLogResponse { ErrorCode = ErrorLogErrorCode.BadRequest, Error = "There is no message." };
        // The build information becomes one text for a single column. This happens before the
        // transaction, so a failure here leaves the table untouched.
        var build = new JsonSerializer().Serialize(error.BuildInfo);
        database.InTransaction(() =>
        {
            database.Execute($"""
                INSERT INTO error_reports(moment, device, identifier, build, kind, message, stack_trace, user_events)
                VALUES({error.ErrorDateTime.AsUtc()}, {error.DeviceUniqueId}, {error.UserIdentity}, {build},
                    {error.ErrorType}, {error.Message}, {error.StackTrace}, {error.UserEventData})
                """);
            // Runs after the insert, so the new report counts. With 10250 as the highest id, ids
            // up to 250 go and 251 to 10250 stay. Sharing the transaction means a report is never
            // added without the trimming.
            database.Execute($"DELETE FROM error_reports WHERE id <= (SELECT max(id) FROM error_reports) - {KeptErrors}");
        });
        return new ErrorLogResponse { ErrorCode = ErrorLogErrorCode.SuccessLogAdded };
    }

    /// <summary>
    /// Unlike an error report, a selection gets the service's own time.
    /// </summary>
    private LogPhraseSearchUserSelectionResponse AddSelection(LogPhraseSearchUserSelectionRequest selection)
    {
        // Null and empty both fail the length patterns. The user identifier and the two languages
        // are not tested, so a selection without them is still logged.
        if (selection is not { QueryPhrase.Length: > 0, PhraseCode.Length: > 0, TopicCode.Length: > 0, ActivityType.Length: > 0 })
            return new LogPhraseSearchUserSelectionResponse { ErrorCode = SearchPhrasesErrorCode.BadRequest };
        database.Execute($"""
            INSERT INTO search_log(identifier, query, phrase, topic, activity, source, target, moment)
            VALUES({selection.UserIdentifier}, {selection.QueryPhrase}, {selection.PhraseCode}, {selection.TopicCode},
                {selection.ActivityType}, {selection.SourceLang}, {selection.TargetLang}, {time.GetUtcNow().UtcDateTime})
            """);
        return new LogPhraseSearchUserSelectionResponse();
    }
}
