/*
 * Checks the exchange with an AICC learning system from the text format up: INI reads and writes
 * the key and value lines, Command sends one request and turns the reply into fields and an error,
 * and Client keeps a status over its commands. Replies come from a ScriptedWeb put into
 * HttpTransfer.Web. xUnit makes a new instance for each case, so each has a fresh run, which
 * Dispose ends.
 */
using System.Text;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.aicc;

namespace Norvi.Tests.Accounts;

[Collection(ApplicationTests.Name)]
public sealed class AiccProtocolTests : IDisposable
{
    private const string Session = "s3cret";

    private readonly TestRun run = new(320, 200);

    public void Dispose() => run.Dispose();

    /// <summary>
    /// Blanks are cut at the ends of a line but kept around the equals sign, so "  b = 2 " gives
    /// the key "b " and the value " 2". A section line with a note after it counts as a key.
    /// </summary>
    [Theory]
    [InlineData("a=1\r[Core]\r\n  b = 2 \n[]\nb=3", "a:1", "Core.b : 2", ".b:3")]
    [InlineData("aicc_data=[Core]\nx=1", "aicc_data:[Core]", "x:1")]
    [InlineData("[A]\n[Core] ;note\nx=1;note", "A.[Core] :", "A.x:1")]
    [InlineData("key=a=b\nflag\nflag\n \n;all of it\n[", "key:a=b", "flag:", "flag:", "[:")]
    public void Text_is_read_line_by_line(string text, params string[] pairs) =>
        Assert.Equal(pairs, run.Await(INI.Deserialize(text)).Select(pair => $"{pair.Key}:{pair.Value}"));

    [Theory]
    [InlineData(DevicePlatform.Linux, "\n")]
    [InlineData(DevicePlatform.Windows, "\r\n")]
    public void Pairs_are_written_section_by_section(DevicePlatform platform, string lineEnd)
    {
        Device.Facts = Device.Facts with { Platform = platform };
        // Pairs without a section have to come first, or they would be read as part of one.
        // Sections keep the order of their first pair, and only the first dot divides: core.a.b is
        // a.b in [core].
        KeyValuePair<string, string>[] pairs = [new("z.x", ""), new("core.a.b", "é;\n"), new("a", "1"), new("z.y", "a b")];
        Assert.Equal("a=1|[z]|x|y=a+b|[core]|a.b=%c3%a9%3b%0a|".Replace("|", lineEnd), run.Await(INI.Serialize(pairs)));
    }

    /// <summary>
    /// Names are lowered and a later duplicate wins, so A=1 gives way to a. The error fields are
    /// dropped on success and kept on failure.
    /// </summary>
    [Theory]
    [InlineData("error=0\nerror_text=Successful\n[Core_Vendor]\ndest=abc|va|45", null, "core_vendor.dest:abc|va|45")]
    [InlineData("\uFEFFERROR=0\nError_Text=fine\nA=1\na=%C3%A9+%zz%", null, "a:é %zz%")]
    [InlineData("a=1", "missing error field in AICC response", "a:1")]
    [InlineData("error=1", "unknown", "error:1")]
    [InlineData("error=x", "invalid numeric error code value: x", "error:x")]
    [InlineData("error=3\nerror_text=No+s3cret", "No s3cret", "error:3", "error_text:No s3cret")]
    public void A_reply_has_fields_and_perhaps_an_error(string reply, string? error, params string[] fields)
    {
        var command = Answered(WebAnswer.Json(reply));
        Assert.Equal(error, command.Error);
        Assert.Equal(fields, command.Fields.Select(field => $"{field.Key}:{field.Value}"));
        Assert.DoesNotContain(run.Entries, entry => entry.Message.Contains(Session));
    }

    /// <summary>
    /// The name is sent as one Latin-1 byte, which is not valid UTF-8. The replacement character
    /// therefore shows that UTF-8 was used.
    /// </summary>
    [Theory]
    [InlineData("text/plain; charset=\"windows-1252\"", "é")]
    [InlineData("text/plain; charset=ISO-8859-1", "é")]
    [InlineData("text/plain; charset=utf-7", "\uFFFD")]
    [InlineData("text/plain; charset=nonsense", "\uFFFD")]
    [InlineData(";;;", "\uFFFD")]
    public void A_reply_is_read_in_its_character_set_or_else_as_utf8(string type, string name)
    {
        var command = Answered(new WebAnswer(200, Encoding.Latin1.GetBytes("error=0\nname=é")) { Headers = new() { ["Content-Type"] = type } });
        Assert.True(command.TryGetField("NAME", out var read));
        Assert.Equal(name, read);
    }

    [Theory]
    [InlineData(500, 0, 0)]
    [InlineData(0, 0, 0)]
    [InlineData(200, 1 << 20, 0)]
    [InlineData(200, 0, 21)]
    public void A_reply_that_is_refused_too_long_or_too_late_has_no_fields(int status, int padding, int seconds)
    {
        var command = Answered(WebAnswer.Json("error=0\na=1" + new string(' ', padding), status) with { AfterSeconds = seconds });
        Assert.NotNull(command.Error);
        Assert.Empty(command.Fields);
    }

    [Fact]
    public void A_client_that_cannot_even_ask_has_failed()
    {
        var client = new Client("file:///lms", null, Session);
        Assert.Throws<UriFormatException>(() => run.Await(client.Initialize()));
        Assert.Equal(ClientStatus.Failed, client.Status);
    }

    private Command Answered(WebAnswer answer)
    {
        // Set before the command is created, so that its request meets this answer.
        HttpTransfer.Web = new ScriptedWeb { Script = _ => answer };
        return run.Await(Command.Create("http://lms.test/", null, Session, "GetParam"));
    }
}
