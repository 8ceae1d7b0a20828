using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Norvi.util.logging;

/// <summary>
/// Brings the trace lines of the library that the application shares with the web service, which has no log of
/// its own, into the application's log.
/// </summary>
internal sealed class SharedLog : TraceListener
{
    [ModuleInitializer]
    internal static void Listen() => Trace.Listeners.Add(new SharedLog());

    public override void TraceEvent(TraceEventCache? eventCache, string source, TraceEventType eventType, int id, string? message)
    {
        var text = message ?? "";
        switch (eventType)
        {
            case TraceEventType.Critical or TraceEventType.Error: Log.Error(text); break;
            case TraceEventType.Warning: Log.Warning(text); break;
            default: Log.Message(text); break;
        }
    }

    public override void Write(string? message) => WriteLine(message);

    public override void WriteLine(string? message) => Log.Message(message ?? "");
}
