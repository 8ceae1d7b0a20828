using Norvi.util.webapi.core;
using Norvi.util.webapi.requests;

namespace Norvi.util.webapi.platform;

/// <summary>When in the frame the dispatcher works: with all others, or after them.</summary>
public enum DispatcherPriority
{
    Low = 0,
    Normal = 1,
}

/// <summary>
/// Sends at most one request a frame and hands at most one back. It belongs to the scene that the application starts with; without
/// it not even local files load.
/// </summary>
public sealed class FrameWebRequestDispatcher : Component
{
    public DispatcherPriority Priority { get; set; } = DispatcherPriority.Normal;

    protected override void OnStart() => WebRequestQueue.Instance.ResetDeferredTimeouts();

    protected override void OnUpdate()
    {
        if (Priority == DispatcherPriority.Normal) ProcessRequests();
    }

    protected override void OnLateUpdate()
    {
        if (Priority == DispatcherPriority.Low) ProcessRequests();
    }

    private static void ProcessRequests()
    {
        var queue = WebRequestQueue.Instance;
        if (queue.DequeueRequest() is { } next)
        {
            next.RequestStarted = Clock.UtcNow;
            RootServices.Scheduler.Run(new RequestTransfer(next).Send()).RunWithoutAwait();
        }
        if (queue.DequeueCallback() is { } ended) queue.HandBack(ended).RunWithoutAwait();
    }
}
