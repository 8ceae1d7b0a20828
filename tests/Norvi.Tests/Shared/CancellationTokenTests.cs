/*
 * Checks that cancelling a token calls its handlers once, even when handlers fail, cancel again,
 * or several threads cancel together.
 */
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.Tests.Shared;

public class CancellationTokenTests
{
    [Fact]
    public void Every_handler_is_called_once_whatever_the_others_do()
    {
        var token = CancellationToken.None;
        var calls = new List<string>();
        token.TokenCancelledEvent += () => throw new InvalidOperationException();
        // This handler cancels from within the cancelling, which must neither start a second round
        // nor loop.
        token.TokenCancelledEvent += token.Cancel;
        token.TokenCancelledEvent += () => calls.Add($"cancelled: {token.Cancelled}");

        token.Cancel();
        token.Cancel();

        // Handlers run before the token reports itself as cancelled, hence "False".
        Assert.Equal(["cancelled: False"], calls);
        Assert.True(token.Cancelled);
        Assert.False(CancellationToken.None.Cancelled);
    }

    [Fact]
    public void Threads_that_cancel_together_cancel_once()
    {
        // A race may not show in one attempt, so it is repeated 200 times.
        for (var round = 0; round < 200; round++)
        {
            var token = new CancellationToken();
            var calls = 0;
            token.TokenCancelledEvent += () => Interlocked.Increment(ref calls);
            Parallel.For(0, 8, _ => token.Cancel());
            Assert.Equal((1, true), (calls, token.Cancelled));
        }
    }
}
