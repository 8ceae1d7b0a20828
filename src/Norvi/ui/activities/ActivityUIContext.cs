using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.activities;

/// <summary>One building of a screen: its state, its widgets, and whether it still counts.</summary>
public sealed class ActivityUIContext<T>(T? layout) : IActivityUIContext<T>, IDisposable
{
    /// <summary>The screen sets it before its widgets ask.</summary>
    public T Layout { get; internal set; } = layout!;

    public IGameObjectContext GameObjectContext { get; } = GameObjectUtils.CreateContext();

    public CancellationToken CancellationToken { get; } = new();

    public void Dispose()
    {
        CancellationToken.Cancel();
        GameObjectContext.Dispose();
    }
}
