namespace Norvi.util;

/// <summary>Gives one holder at a time the right to switch the environments.</summary>
public interface IServiceHostContextRetriever
{
    Task<IServiceHostContext> GetContext();
}

/// <summary>Disposing it brings the environments back that were set before.</summary>
public interface IServiceHostContext : IDisposable
{
    void OverrideHost(eServiceHost api, eServiceHost services);
}

/// <summary>A host whose environments development tools can switch for a while.</summary>
public sealed class EditorServiceHost : ServiceHost, IServiceHostContextRetriever
{
    private static readonly PerRun<EditorServiceHost> State = new(() => new EditorServiceHost());

    private readonly SemaphoreSlim semaphoreSlim = new(1, 1);
    private eServiceHost api = eServiceHost.Live;
    private eServiceHost services = eServiceHost.Live;

    private EditorServiceHost() { }

    public override eServiceHost API => api;
    public override eServiceHost Services => services;

    public static IServiceHostContextRetriever GetServiceHostContextRetriever() => State.Value;

    /// <summary>Waits until the context before is disposed.</summary>
    public async Task<IServiceHostContext> GetContext()
    {
        await semaphoreSlim.WaitAsync();
        return new ServiceHostContext(this);
    }

    private sealed class ServiceHostContext(EditorServiceHost host) : IServiceHostContext
    {
        private readonly eServiceHost api = host.api;
        private readonly eServiceHost services = host.services;
        private bool disposed;

        public void OverrideHost(eServiceHost newApi, eServiceHost newServices)
        {
            ObjectDisposedException.ThrowIf(disposed, this);
            host.api = newApi;
            host.services = newServices;
        }

        public void Dispose()
        {
            if (disposed) return;
            OverrideHost(api, services);
            disposed = true;
            host.semaphoreSlim.Release();
        }
    }
}
