namespace Norvi.Engine;

/// <summary>The one way in which the engine calls code that may throw: a fault becomes a log entry, and the frame goes on.</summary>
public static class Guard
{
    /// <summary>Runs the action; answers false when it threw.</summary>
    public static bool Run(Action action, string origin)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception fault)
        {
            Log.Exception(fault, origin);
            return false;
        }
    }

    /// <summary>Calls every handler of an event. One that throws stops nobody else; components that have died are not called.</summary>
    public static void Tell<T>(T? handlers, Action<T> call, string origin) where T : Delegate
    {
        if (handlers is null) return;
        foreach (var handler in handlers.GetInvocationList())
        {
            if (handler.Target is not Component { Alive: false }) Run(() => call((T)handler), origin);
        }
    }
}
