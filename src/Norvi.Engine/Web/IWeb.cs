namespace Norvi.Engine;

/// <summary>What carries transfers to their servers and back: the network, or in a test a script.</summary>
public interface IWeb : IDisposable
{
    /// <summary>Whether answers take real time, so that a virtual clock has to wait for them.</summary>
    bool TakesRealTime { get; }

    /// <summary>Sends the request and answers as soon as the reply's headers are there.</summary>
    Task<HttpResponseMessage> Send(HttpRequestMessage request, CancellationToken cancellation);
}
