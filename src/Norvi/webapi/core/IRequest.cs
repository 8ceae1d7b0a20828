namespace Norvi.util.webapi.core;

/// <summary>What every request tells about its way through the web client.</summary>
public interface IRequest
{
    /// <summary>The caller's own, carried unchanged.</summary>
    object? State { get; }

    /// <summary>When it was sent; the maximum date until then.</summary>
    DateTime RequestStarted { get; }

    AggregateException? Exceptions { get; }

    void AddException(Exception exception);
}
