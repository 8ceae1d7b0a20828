/*
 * Logs errors in a running app and checks which of them arrive at the service, how often and with
 * what content. The constructor starts a new app before each test, so the limits begin afresh.
 * Reports lets two seconds pass and then parses the recorded calls, so it belongs after the
 * logging.
 */
using System.Text.Json.Nodes;
using Norvi.app.activities.browse;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Reports;

[Collection(ApplicationTests.Name)]
public sealed class ErrorReportTests : IDisposable
{
    private const string Endpoint = "errorLog/add_error";

    private readonly ScriptedService service = new()
    {
        Answers =
        {
            ["versionCheck/check"] = () => WebAnswer.Json("{}"),
            ["topic/get_core_data_and_topics"] = () => WebAnswer.Json("""{"ErrorCode":5}"""),
        },
    };

    private readonly TestApp app;

    public ErrorReportTests()
    {
        app = new TestApp(service: service);
        app.UntilShown<BrowseActivity>();
    }

    public void Dispose() => app.Dispose();

    [Fact]
    public void One_error_from_many_threads_is_reported_five_times()
    {
        // Shared by eight threads; the atomic decrement lets exactly 100 of them through in total,
        // of which five may be reported.
        var left = 100;
        var threads = Enumerable.Range(0, 8).Select(_ => new Thread(() =>
        {
            while (Interlocked.Decrement(ref left) >= 0) Log.Error("again");
        })).ToList();
        threads.ForEach(thread => thread.Start());
        threads.ForEach(thread => thread.Join());
        Assert.Equal(Enumerable.Repeat("again", 5), Reports().Select(report => (string?)report["Message"]));
    }

    [Theory]
    [InlineData(200, "{}")]
    [InlineData(500, "")]
    [InlineData(200, "no record")]
    public void Eleven_different_errors_are_reported_whatever_the_service_answers(int status, string answer)
    {
        service.Answers[Endpoint] = () => WebAnswer.Json(answer, status);
        // Thirteen errors: 1 to 12, then 1 again. The total stops at 11, so 12 is dropped, and so
        // is the second 1 although its own limit of five is far off.
        foreach (var number in Enumerable.Range(1, 12).Append(1))
        {
            Log.Error($"{number}");
            // Time for the answer to arrive before the next error, so that a failed or unreadable
            // one could have its effect.
            app.Pass(.2);
        }
        Assert.Equal(Enumerable.Range(1, 11), Reports().Select(report => int.Parse((string)report["Message"]!)));
    }

    [Fact]
    public void A_report_says_what_went_wrong_and_where()
    {
        // Messages and warnings are not reported, so two reports remain. The assertion's 3000
        // characters are cut to 2048.
        Log.Message("fine");
        Log.Warning("nearly fine");
        Log.Assertion(new string('x', 3000));
        Log.Exception(new InvalidOperationException("never thrown"));
        var reports = Reports();
        Assert.Equal(
            [("assert", new string('x', 2048)), ("exception", "InvalidOperationException: never thrown")],
            reports.Select(report => ((string?)report["ErrorType"], (string?)report["Message"])));
        // An exception that was never thrown has no stack of its own, so the trace has to come
        // from the place of logging.
        Assert.All(reports, report => Assert.Contains(nameof(A_report_says_what_went_wrong_and_where), (string?)report["StackTrace"]));
        Assert.All(reports, report => Assert.Equal(Guid.Empty, (Guid)report["UserIdentity"]!));
    }

    private List<JsonNode> Reports()
    {
        app.Pass(2);
        return [.. service.Calls.Where(call => call.Address.AbsolutePath.EndsWith(Endpoint)).Select(call => JsonNode.Parse(call.Text)!)];
    }
}
