namespace Norvi.util.logging;

/// <summary>
/// Base of whoever listens to the platform's log. Handlers are called on the thread that wrote the line, so several may run at once.
/// </summary>
public abstract class LogHandler
{
    public delegate void LogCallbackHandler(string message, string stackTrace);

    protected LogHandler() => InitialiseCallbacks();

    public LogCallbackHandler? ExceptionMsgHandler { get; set; }
    public LogCallbackHandler? ErrorMsgHandler { get; set; }
    public LogCallbackHandler? AssertMsgHandler { get; set; }
    public LogCallbackHandler? WarningMsgHandler { get; set; }
    public LogCallbackHandler? LogMsgHandler { get; set; }

    public void Enable() => Log.Written += HandleSystemLog;

    public void Disable() => Log.Written -= HandleSystemLog;

    /// <summary>Sets the handlers that a subclass wants.</summary>
    protected virtual void InitialiseCallbacks() { }

    private void HandleSystemLog(LogEntry entry)
    {
        var handler = entry.Kind switch
        {
            LogKind.Exception => ExceptionMsgHandler,
            LogKind.Error => ErrorMsgHandler,
            LogKind.Assertion => AssertMsgHandler,
            LogKind.Warning => WarningMsgHandler,
            LogKind.Message => LogMsgHandler,
            _ => null,
        };
        handler?.Invoke(entry.Message, entry.StackTrace);
    }
}
