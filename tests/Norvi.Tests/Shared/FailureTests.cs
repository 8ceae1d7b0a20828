/*
 * Checks the report that the project's own AggregateException builds from the failures it holds,
 * and the stack trace of a failure that was never thrown. Refused makes a server failure with the
 * status, address and reply in its Data, from which the report takes its lines.
 */
using System.Net;
using System.Text;
using Norvi.util.webapi.core;
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.Tests.Shared;

public class FailureTests
{
    /// <summary>
    /// The reply is stored as UTF-8 bytes, so the report has to decode it before it can show it.
    /// The exception is returned, not thrown.
    /// </summary>
    private static ServerException Refused(string url, string reply) => new("refused", HttpStatusCode.NotFound)
    {
        Data = { ["StatusCode"] = 404, ["Url"] = url, ["Response"] = Encoding.UTF8.GetBytes(reply) },
    };

    [Fact]
    public void The_message_of_a_failed_call_reports_everything_that_went_wrong()
    {
        var failures = new AggregateException("outer");
        Assert.Equal("Norvi.util.webapi.core.AggregateException: outer", failures.Message);

        failures.Add(Refused("http://host/topic/x", "né"));
        failures.Add(new ClientException("late", new IOException("gone")));
        // A nested aggregate adds only its own heading: its inner "hidden" does not appear in the
        // expected text, whereas the IOException inside the ClientException does.
        failures.Add(new AggregateException("nested", new ClientException("hidden")));

        var expected = """
            Norvi.util.webapi.core.AggregateException: outer
               Norvi.util.webapi.core.ServerException: refused
               Exception Data:
                  StatusCode: 404
                  Url: http://host/topic/x
                  Response: né
               Norvi.util.webapi.core.ClientException: late
                  System.IO.IOException: gone
               Norvi.util.webapi.core.AggregateException: nested
            """;
        Assert.Equal(expected.ReplaceLineEndings("\n"), failures.Message.ReplaceLineEndings("\n"));
    }

    [Fact]
    public void Replies_are_shown_in_part_and_those_about_accounts_not_at_all()
    {
        var longReply = new AggregateException("", Refused("http://host/topic/x", new string('ß', 9999)));

        // The limit counts characters, not bytes: of 9999 characters 1024 remain, which are 2048
        // bytes in UTF-8.
        Assert.Equal(1024, longReply.Message.Count(character => character == 'ß'));
        // Only the path differs in kind: a reply from under "user/" is withheld, while one from
        // "topic/" is shown.
        Assert.DoesNotContain("secret", new AggregateException("", Refused("http://host/user/x", "secret")).Message);
    }

    [Fact]
    public void All_failures_are_visited_parents_first()
    {
        var visited = new List<string>();
        var nested = new AggregateException("second", new ClientException("child"));

        // BaseMessage is recorded for aggregates because their Message also contains the text of
        // their children. "second" comes before its own "child", but after its sibling "first".
        AggregateException.ForInnerExceptions(
            new AggregateException("outer", [new ClientException("first"), nested]),
            exception => visited.Add(exception is AggregateException aggregate ? aggregate.BaseMessage : exception.Message));

        Assert.Equal(["outer", "first", "second", "child"], visited);
    }

    [Fact]
    public void A_failure_that_was_never_thrown_tells_where_it_was_made()
    {
        // .NET gives an exception no stack trace until it is thrown. Here the trace must begin at
        // the method that created it, without the frames of the constructors.
        Assert.StartsWith($"at {typeof(FailureTests).FullName}.Refused(", Refused("", "").StackTrace!.Trim());
    }
}
