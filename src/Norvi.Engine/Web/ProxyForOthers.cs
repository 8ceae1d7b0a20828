using System.Net;

namespace Norvi.Engine;

/// <summary>
/// The system's proxy, but not for calls to this machine: a proxy elsewhere could not reach it, and would read what is meant for it.
/// </summary>
internal sealed class ProxyForOthers(IWebProxy proxy) : IWebProxy
{
    public ICredentials? Credentials
    {
        get => proxy.Credentials;
        set => proxy.Credentials = value;
    }

    public Uri? GetProxy(Uri destination) => IsBypassed(destination) ? null : proxy.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || proxy.IsBypassed(host);
}
