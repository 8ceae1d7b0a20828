/*
 * Checks which title and message LoadingFailure chooses for a fault, depending on the step of
 * loading in which it occurred. Each row of the table names a step, a fault and the two expected
 * text keys. The test passes the fault to the factory method of that step and compares keys, not
 * translated texts.
 */
using System.Net;
using Norvi.app.activities.game;
using Norvi.util.webapi.core;
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.Tests.Games;

/// <summary>Each way in which a topic fails to load has its dialog.</summary>
public sealed class LoadingFailureTests
{
    private static readonly Exception Refused = new ServerException("refused", HttpStatusCode.BadGateway);
    private static readonly Exception Offline = new ClientException("offline");
    private static readonly Exception DiskFull = new ClientException("not written", new IOException("disk full"));
    private static readonly Exception ReadOnly = new ClientException("not written", new UnauthorizedAccessException());
    private static readonly Exception Other = new FormatException();

    /// <summary>
    /// The same fault can mean different things in different steps: a FormatException is a phrase
    /// data error for the topic but a generic one for the preparation. For the database, faults are
    /// told apart only inside an aggregate, where the first recognised one decides: Other, Refused,
    /// DiskFull gives the network dialog, while DiskFull, Refused gives the storage dialog. Refused
    /// on its own gets the general message.
    /// </summary>
    public static TheoryData<string, Exception?, string, string> Failures => new()
    {
        { "topic", Offline, "pk_network_error_title", "pk_network_error_description" },
        { "topic", Several(DiskFull), "pk_network_error_title", "pk_network_error_description" },
        { "topic", Other, "pk_phrase_data_error_title", "pk_phrase_data_error" },
        { "database", null, "pk_error_title", "pk_generic_error_title" },
        { "database", Several(Other, Refused, DiskFull), "pk_network_error_title", "pk_network_error_description" },
        { "database", Several(DiskFull, Refused), "pk_storage_error_title", "pk_storage_error_description" },
        { "database", Several(ReadOnly), "pk_storage_error_title", "pk_storage_error_description" },
        { "database", Several(Offline), "pk_network_error_title", "pk_network_error_description" },
        { "database", Several(Other), "pk_error_title", "pk_problem_processing_request_error" },
        { "database", Refused, "pk_error_title", "pk_problem_processing_request_error" },
        { "preparation", new InvalidOperationException(), "pk_error_title", "pk_generic_error_title" },
        { "preparation", new InvalidDataException(), "pk_phrase_data_error_title", "pk_phrase_data_error" },
        { "preparation", Other, "pk_error_title", "pk_generic_error_title" },
    };

    [Theory]
    [MemberData(nameof(Failures))]
    public void The_learner_is_told_what_is_wrong(string step, Exception? fault, string title, string message)
    {
        // Only a database row has no fault, so the null-forgiving operator in the last case holds
        // as long as no preparation row passes null.
        var failure = step switch
        {
            "topic" => LoadingFailure.OfTopic(fault),
            "database" => LoadingFailure.OfDatabase(fault),
            _ => LoadingFailure.OfPreparation(fault!),
        };
        Assert.Equal((title, message), (failure.Title.key, failure.Message.key));
    }

    /// <summary>
    /// The alias at the top makes this the application's own AggregateException, not the one in
    /// System.
    /// </summary>
    private static AggregateException Several(params Exception[] faults) => new(faults);
}
