/*
 * Checks that logging survives text it can't encode and outputs that fail. One test reads back the
 * file that a finished run has written, the other lets both the terminal and a listener throw
 * while the run still collects its entries.
 */
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class LogTests
{
    [Fact]
    public void Half_a_character_is_replaced_and_the_log_goes_on()
    {
        using var folder = new TemporaryFolder();
        using (new TestRun())
        {
            Log.OpenFile(folder["norvi.log"]);
            // A lone half of a surrogate pair has no UTF-8 form, so U+FFFD has to stand in its
            // place.
            Log.Message("cut: \uD83D");
            Log.Message("next");
        }
        Assert.Collection(File.ReadAllLines(folder["norvi.log"]), line => Assert.EndsWith("cut: \uFFFD", line), line => Assert.EndsWith("next", line));
    }

    [Fact]
    public void A_terminal_that_takes_nothing_is_no_fault()
    {
        var terminal = Console.Error;
        Console.SetError(new FullDisk());
        try
        {
            using var run = new TestRun();
            Log.Written += _ => throw new InvalidOperationException("This is told on the terminal.");
            Log.Message("one");
            Log.Message("two");
            Assert.Equal(["one", "two"], run.Entries.Select(entry => entry.Message));
        }
        finally
        {
            // Console.Error belongs to the whole process, so later tests would otherwise write to
            // the failing one.
            Console.SetError(terminal);
        }
    }

    private sealed class FullDisk : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException("No space left on device");
    }
}
