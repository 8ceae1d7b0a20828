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
}
