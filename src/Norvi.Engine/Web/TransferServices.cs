namespace Norvi.Engine;

/// <summary>What the transfers of one run share. Those still under way when it ends are ended too.</summary>
internal sealed class TransferServices : IDisposable
{
    private readonly CancellationTokenSource endOfRun = new();
    private IWeb? web;

    public CancellationToken EndOfRun => endOfRun.Token;

    public IWeb Files { get; } = new FileWeb();

    public IWeb Web
    {
        get => web ??= new NetworkWeb(HttpClient.DefaultProxy);
        set
        {
            web?.Dispose();
            web = value;
        }
    }

    public void Dispose()
    {
        endOfRun.Cancel();
        web?.Dispose();
    }
}
