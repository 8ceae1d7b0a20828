/*
 * Checks that one application runs per data folder and that later starts hand it their links.
 * Claim returns an instance to whoever may run and null to a start that has handed over and should
 * end. It can block while it waits for the first instance, so Start runs it on another thread and
 * Outcome waits for it through the run.
 */
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class SingleInstanceTests : IDisposable
{
    private readonly TestRun run = new(320, 200);
    private readonly TemporaryFolder folder = new();

    public void Dispose()
    {
        run.Dispose();
        folder.Dispose();
    }

    private Task<SingleInstance?> Start(string? link) => Task.Run(() => SingleInstance.Claim(folder.Path, link));

    private SingleInstance? Outcome(Task<SingleInstance?> start)
    {
        // The wait is for real work on another thread, so the clock is told that something is busy
        // until the result is there.
        using var busy = Clock.Busy();
        return run.Await(start);
    }

    [Fact]
    public void A_second_start_hands_its_link_over_and_ends()
    {
        using var first = SingleInstance.Claim(folder.Path, "norvi://its-own");
        Assert.NotNull(first);
        Assert.Null(Outcome(Start("norvi://topic?name=ชื่อ\n&a=1")));
        Assert.Null(Outcome(Start(null)));

        // The application may listen only once it has started.
        var links = new List<string>();
        App.LinkReceived += links.Add;
        run.NextFrame();
        // The line break is taken out of the link on its way. The start without a link raises no
        // event, and the first instance's own link does not come through here either.
        Assert.Equal(["norvi://topic?name=ชื่อ&a=1"], links);
    }

    /// <summary>
    /// The limit counts characters, not bytes: 32,768 times é takes 65,536 bytes in UTF-8 and still
    /// arrives. One more is dropped with a warning, and the sender ends in both cases.
    /// </summary>
    [Theory]
    [InlineData(32_768, true)]
    [InlineData(32_769, false)]
    [InlineData(4_000_000, false)]
    public void A_link_that_is_too_long_is_dropped_and_its_start_ends(int length, bool arrives)
    {
        var lengths = new List<int>();
        App.LinkReceived += link => lengths.Add(link.Length);
        using var first = SingleInstance.Claim(folder.Path, null);
        Assert.Null(Outcome(Start(new string('é', length))));
        Assert.Equal(arrives ? [length] : [], lengths);
        Assert.Equal(!arrives, run.Entries.Any(entry => entry.Kind == LogKind.Warning));
    }

    [Fact]
    public void A_channel_that_cannot_be_opened_costs_the_links_and_says_so()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Its channels are no files.");
        var obstacle = Directory.CreateDirectory(SingleInstance.ChannelOf(folder.Path));
        try
        {
            var warned = new TaskCompletionSource<string>();
            // The message may come from another thread and more may follow, so TrySetResult keeps
            // the first and ignores the rest.
            Log.Written += entry => warned.TrySetResult(entry.Message);
            using var first = SingleInstance.Claim(folder.Path, null);
            Assert.NotNull(first);
            using var busy = Clock.Busy();
            Assert.StartsWith("Later starts can't hand their links over", run.Await(warned.Task));
        }
        finally
        {
            obstacle.Delete();
        }
    }

    [Fact]
    public void Who_comes_while_the_first_one_ends_takes_its_place()
    {
        App.LinkReceived += _ => Assert.Fail("The ending application can do nothing with a link.");
        var first = SingleInstance.Claim(folder.Path, null)!;
        // From here on the first instance is still there but ending, so the second start must
        // neither hand over its link nor give up.
        App.Quit();
        var second = Start("norvi://topic");
        // At least 200 ms of real time pass, enough for a start that wrongly doesn't wait to show
        // itself.
        for (var frame = 0; frame < 20; frame++)
        {
            run.NextFrame();
            Thread.Sleep(10);
        }
        Assert.False(second.IsCompleted);
        first.Dispose();
        using var taken = Outcome(second);
        Assert.NotNull(taken);
    }

    [Fact]
    public void A_folder_that_cannot_be_written_to_keeps_nobody_from_starting()
    {
        File.WriteAllText(folder["file"], "");
        using var first = SingleInstance.Claim(folder["file"], null);
        using var second = SingleInstance.Claim(folder["file"], null);
        // Without a usable folder the two can't find out about each other, and running twice is
        // preferred to not running.
        Assert.NotNull(second);
    }
}
