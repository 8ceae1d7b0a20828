using System.Text;

namespace Norvi.Engine;

public enum LogKind
{
    Message,
    Warning,
    Error,
    Exception,
    Assertion,
}

/// <summary>One entry of the log, as its listeners get it.</summary>
public sealed record LogEntry(LogKind Kind, string Message, string StackTrace, DateTime Time);

/// <summary>The platform's log: standard error, a file once <see cref="OpenFile"/> has named one, and whoever listens. It never throws.</summary>
public static class Log
{
    private static readonly PerRun<LogState> State = new();

    /// <summary>Raised on the thread that writes, for every entry.</summary>
    public static event Action<LogEntry> Written
    {
        add => State.Value.Add(value);
        remove => State.Value.Remove(value);
    }

    /// <summary>The file that entries go to, or null while there is none.</summary>
    public static string? FilePath => State.Value.FilePath;

    public static void Message(string text) => State.Value.Write(LogKind.Message, text, "");
    public static void Warning(string text) => State.Value.Write(LogKind.Warning, text, "");
    public static void Error(string text) => State.Value.Write(LogKind.Error, text, Environment.StackTrace);
    public static void Assertion(string text) => State.Value.Write(LogKind.Assertion, text, Environment.StackTrace);

    /// <summary>Writes a fault with the place it came from.</summary>
    public static void Exception(Exception fault, string? origin = null) =>
        State.Value.Write(LogKind.Exception, origin is null ? Describe(fault) : $"{origin}: {Describe(fault)}", TraceOf(fault));

    /// <summary>Starts a new file; the one before it is kept beside it as "NAME.old". A folder that cannot be written to is no fault.</summary>
    public static void OpenFile(string path) => State.Value.OpenFile(path);

    private static string Describe(Exception fault)
    {
        var text = $"{fault.GetType().Name}: {fault.Message}";
        return fault.InnerException is { } inner ? $"{text} <- {Describe(inner)}" : text;
    }

    /// <summary>Where the inner faults came from too: the aggregate of a task was never thrown, and has no trace of its own.</summary>
    private static string TraceOf(Exception fault)
    {
        var inner = (fault as AggregateException)?.InnerExceptions ?? Enumerable.Repeat(fault.InnerException, 1);
        var traces = inner.OfType<Exception>().Select(TraceOf).Append(fault.StackTrace);
        return string.Join($"{Environment.NewLine}   ---{Environment.NewLine}", traces.Where(trace => !string.IsNullOrEmpty(trace)));
    }

    private sealed class LogState : IDisposable
    {
        /// <summary>A fault that comes back in every frame must not fill the disk.</summary>
        private const long LongestFile = 20 << 20;

        private readonly Lock gate = new();
        private Action<LogEntry>? listeners;
        private FileStream? file;
        private bool quiet = Environment.GetEnvironmentVariable("NORVI_QUIET") == "1";

        public string? FilePath { get; private set; }

        public void Add(Action<LogEntry> listener)
        {
            lock (gate) listeners += listener;
        }

        public void Remove(Action<LogEntry> listener)
        {
            lock (gate) listeners -= listener;
        }

        public void OpenFile(string path)
        {
            lock (gate)
            {
                CloseFile();
                try
                {
                    Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
                    if (File.Exists(path)) File.Move(path, path + ".old", overwrite: true);
                    file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
                    FilePath = path;
                }
                catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
                {
                    FilePath = null;
                    StandardError.WriteLine($"No log file: {fault.Message}");
                }
            }
        }

        public void Write(LogKind kind, string text, string stackTrace)
        {
            var entry = new LogEntry(kind, text, stackTrace, Clock.UtcNow);
            Action<LogEntry>? toTell;
            lock (gate)
            {
                var line = $"{entry.Time:HH:mm:ss.fff} {Mark(kind)} {text}";
                if (kind == LogKind.Exception && stackTrace.Length > 0) line += Environment.NewLine + stackTrace;
                if (!quiet) quiet = !StandardError.WriteLine(line);
                WriteToFile(line);
                toTell = listeners;
            }
            if (toTell is null) return;
            foreach (var listener in toTell.GetInvocationList().Cast<Action<LogEntry>>())
            {
                try
                {
                    listener(entry);
                }
                catch (Exception fault)
                {
                    StandardError.WriteLine($"A log listener failed: {fault}");
                }
            }
        }

        public void Dispose()
        {
            lock (gate) CloseFile();
        }

        private void WriteToFile(string line)
        {
            try
            {
                if (file?.Position > LongestFile) OpenFile(FilePath!);
                // This encoder replaces what is no character, such as half of an emoji.
                file?.Write(Encoding.UTF8.GetBytes(line + Environment.NewLine));
            }
            catch (Exception fault) when (StandardError.IsRefusal(fault))
            {
                // A full disk must not end the program for want of a log line.
                CloseFile();
            }
        }

        private void CloseFile()
        {
            file?.Dispose();
            file = null;
        }

        private static string Mark(LogKind kind) => kind switch
        {
            LogKind.Message => "   ",
            LogKind.Warning => "(!)",
            _ => "!!!",
        };
    }
}
