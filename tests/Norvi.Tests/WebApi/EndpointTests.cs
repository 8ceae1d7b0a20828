/*
 * Plays the listed calls against a scripted service and compares what was sent and what the
 * application was told. The constructor watches the events in question and writes each as a short
 * text into a shared list; Outcome clears that list, sets the answer, starts the call, lets the
 * run pass some time and joins the texts. One test plays each entry four times and then checks the
 * recorded requests, while the other removes the service's settings and expects every entry to
 * fail with nothing sent. Both rely on a fresh ServiceRun, which xUnit provides by creating the
 * class anew for each case.
 */
using System.Text.Json.Nodes;
using Norvi.app.events.api;
using Norvi.app.events.game;
using Norvi.app.events.login;
using Norvi.app.events.register;
using Norvi.app.events.settings;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util;
using Norvi.util.eventsystem;

namespace Norvi.Tests.WebApi;

/// <summary>
/// Every call against a service that a script plays: what reaches the service, and what the application is told when the service
/// agrees, refuses, breaks down and can't be reached. The calls stand in the files beside this one.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed partial class EndpointTests : IDisposable
{
    private readonly ServiceRun run = new();
    /// <summary>
    /// Filled by the event handlers and by Start inside Outcome, in the order in which things
    /// happen, so the expected texts fix that order too.
    /// </summary>
    private readonly List<string> told = [];

    /// <summary>
    /// A test case for each entry. A list added in another part of the class has to be named here
    /// and in the test without a service, or its calls are never played.
    /// </summary>
    public static TheoryData<Endpoint> Endpoints => new((Endpoint[])[.. Accounts, .. Progress, .. ContentAndReports]);

    public EndpointTests()
    {
        // The run has been started by its field initializer before this line. An event type that
        // isn't watched below leaves no trace in the outcomes.
        var events = EventQueue.CreateEventRegistry();
        Watch<RegisterResponseEvent>();
        Watch<RegisterErrorEvent>();
        Watch<LoginResponseEvent>();
        Watch<LoginErrorEvent>();
        Watch<SendDeviceDiagnosticsEvent>();
        Watch<ReSendUserVerificationResponseEvent>();
        Watch<ChangePasswordResponseEvent>();
        Watch<ChangePasswordErrorEvent>();
        Watch<ForgotPasswordResponseEvent>();
        Watch<ForgotPasswordErrorEvent>();
        Watch<LogoutResponseEvent>();
        Watch<LogoutErrorEvent>();
        Watch<ChangeEmailResponseEvent>();
        Watch<LoadProfileResponseEvent>();
        Watch<SaveProfileResponseEvent>();
        Watch<SaveProfileErrorEvent>();
        Watch<SaveAchievementStatsResponseEvent>();
        Watch<SaveAchievementStatsErrorEvent>();
        Watch<ReadAchievementStatsResponseEvent>();
        Watch<ReadAchievementStatsErrorEvent>();
        Watch<ReadUserPointsResponseEvent>();
        Watch<ReadUserPointsErrorEvent>();
        Watch<NotificationReceivedEvent>();
        Watch<AllNotificationsReceivedEvent>();
        Watch<ConnectBbAccountResponseEvent>();
        Watch<BlackboardConnectionsResponseEvent>();
        Watch<BlackboardConnectionsErrorEvent>();
        Watch<ConvertShibbolethAccountResponseEvent>();
        Watch<ConvertShibbolethAccountErrorEvent>();

        void Watch<T>() where T : QueuedEvent => events.RegisterEventHandler<T>(sent => told.Add(Describe(sent)));
    }

    public void Dispose() => run.Dispose();

    [Theory]
    [MemberData(nameof(Endpoints))]
    public void A_call_says_what_the_service_expects_and_tells_how_it_ended(Endpoint endpoint)
    {
        // The order matters for the checks below: the requests are read from one record that grows
        // over all four plays.
        Assert.Equal(endpoint.WhenDone, Outcome(endpoint, WebAnswer.Json(endpoint.Reply)));
        Assert.Equal(endpoint.WhenRefused, Outcome(endpoint, WebAnswer.Json(endpoint.Refusal)));
        Assert.Equal(endpoint.WhenFailed, Outcome(endpoint, WebAnswer.Json("{}", 500)));
        // A lost connection has to be told in the same way as a status of 500.
        Assert.Equal(endpoint.WhenFailed, Outcome(endpoint, WebAnswer.NoConnection));

        // The first request of the run asks for the server's time. It is sent unsigned, as the
        // signatures of the later requests depend on that time.
        var clock = run.Calls[0];
        Assert.Equal(("GET", "/time/get_server_time", false), (clock.Method, clock.Address.AbsolutePath, clock.Headers.ContainsKey("Authorization")));
        // One request for the time and four plays make five. So the time is asked only once, and
        // no call is repeated after a failure.
        Assert.Equal(5, run.Calls.Count);
        foreach (var call in run.Calls.Skip(1))
        {
            Assert.Equal('/' + endpoint.Path, call.Address.AbsolutePath);
            Assert.Equal(endpoint.Body is null ? "GET" : "POST", call.Method);
            // Both sides are parsed and written again, which removes differences in spacing but
            // keeps the order of properties. An entry must therefore list them in the order in
            // which they are sent.
            Assert.Equal(endpoint.Body is null ? null : JsonNode.Parse(endpoint.Body)!.ToJsonString(), BodyOf(call));
            Assert.True(call.Headers.ContainsKey("Authorization"));
            Assert.Equal(endpoint.TakesGzip, call.Headers.ContainsKey("Accept-Encoding"));
        }
    }

    [Fact]
    public void Without_a_configured_service_every_call_fails_at_once()
    {
        File.Delete(run.Folder[ServiceSettings.FileName]);
        Endpoint[] endpoints = [.. Accounts, .. Progress, .. ContentAndReports];
        // The answer given here is never used, since nothing reaches the service. The expected
        // text is the one for a breakdown, so callers need no separate case for missing settings.
        Assert.All(endpoints, endpoint => Assert.Equal(endpoint.WhenFailed, Outcome(endpoint, WebAnswer.NoConnection)));
        Assert.Empty(run.Calls);
    }

    /// <summary>
    /// Returns what was told during one play, joined by commas, for example "LoginResponse Success,
    /// SendDeviceDiagnostics"; it is empty if nothing was told.
    /// </summary>
    private string Outcome(Endpoint endpoint, WebAnswer answer)
    {
        told.Clear();
        run.Answers[endpoint.Path] = () => answer;
        Start();
        // Waits for a fixed span and not for a signal, because some calls tell nothing and an
        // event too many should be caught as well.
        run.Pass(0.5);
        return string.Join(", ", told);

        // Runs on its own while Outcome drives the run, since waiting here for the task would keep
        // it from ever being completed. Nobody can observe an exception from an async void method,
        // so all of them are caught and noted.
        async void Start()
        {
            try
            {
                // Calls wrapped in Event return null and leave here, so "done" is noted only for
                // those that return a task. An exception thrown by either kind ends in "failed".
                if (endpoint.Call() is not Task task) return;
                await task;
                told.Add("done");
            }
            catch (Exception)
            {
                told.Add("failed");
            }
        }
    }

    /// <summary>The body without what differs from one machine to the next.</summary>
    private static string? BodyOf(WebCall call)
    {
        // No body gives null, which matches an entry without Body and its GET request.
        if (call.Body.Length == 0) return null;
        var body = JsonNode.Parse(call.Text)!;
        // Lists are compared whole; only objects carry the properties about the device.
        if (body is not JsonObject record) return body.ToJsonString();
        // Remove is true only if the property was there, and a request with BuildInfo must also
        // name the device by an id that isn't empty. This has to be checked before the id itself
        // is removed.
        if (record.Remove("BuildInfo")) Assert.NotEqual(Guid.Empty, record["DeviceUniqueId"]!.GetValue<Guid>());
        record.Remove("DeviceUniqueId");
        record.Remove("DeviceModelName");
        record.Remove("DeviceDiagnostics");
        // A profile holds the time at which it was made.
        if (record["SerializedJSON"]?.GetValue<string>().StartsWith('{') == true) record["SerializedJSON"] = "{}";
        return record.ToJsonString();
    }

    /// <summary>An event's name with the code that it carries.</summary>
    private static string Describe(QueuedEvent sent)
    {
        // Prefers a code on the event itself and otherwise looks into its Response, if it has one.
        // A LoginResponseEvent with code 4 becomes "LoginResponse PasswordMisMatch".
        var code = CodeOf(sent) ?? CodeOf(sent.GetType().GetProperty("Response")?.GetValue(sent));
        var name = sent.GetType().Name.Replace("Event", "");
        return code is null ? name : $"{name} {code}";
    }

    /// <summary>
    /// Reads by reflection, as the events share no type for their codes. ErrorCode goes before
    /// Status, and a missing carrier or property gives null.
    /// </summary>
    private static object? CodeOf(object? carrier) =>
        (carrier?.GetType().GetProperty("ErrorCode") ?? carrier?.GetType().GetProperty("Status"))?.GetValue(carrier);

    /// <summary>One call with the replies that the script gives, and what the application is told each time.</summary>
    public sealed record Endpoint(string Path, Func<object?> Call)
    {
        /// <summary>
        /// Null means that the call is a GET without a body; any text means a POST.
        /// </summary>
        public string? Body { get; init; }
        public bool TakesGzip { get; init; }
        public string Reply { get; init; } = """{"ErrorCode":0}""";
        public string Refusal { get; init; } = """{"ErrorCode":1}""";
        public string WhenDone { get; init; } = "done";
        public string WhenRefused { get; init; } = "done";
        public string WhenFailed { get; init; } = "failed";

        /// <summary>
        /// Keeps the name of a test case short; entries for the same path look alike in it.
        /// </summary>
        public override string ToString() => Path;
    }

    /// <summary>
    /// The same id as in Id below, which has it as quoted JSON text. The two must be changed
    /// together, or no expected body will match.
    /// </summary>
    private static readonly Guid Token = new("0a1b2c3d-4e5f-6071-8293-a4b5c6d7e8f9");
    private const string Id = "\"0a1b2c3d-4e5f-6071-8293-a4b5c6d7e8f9\"";
    private const string NoId = "\"00000000-0000-0000-0000-000000000000\"";
    /// <summary>
    /// The properties that make a login or registration count as a success, without the braces, so
    /// that an entry puts them around it.
    /// </summary>
    private const string Session = $$"""
        "ErrorCode":0,"Token":{{Id}},"Identifier":{{Id}},"ExpiryTime":"2027-01-02T03:04:05Z","SendDeviceDiagnostics":true
        """;

    /// <summary>For calls that answer by events alone.</summary>
    private static Func<object?> Event(Action call) => () =>
    {
        // The null tells Start that there is no task to wait for.
        call();
        return null;
    };
}
