namespace Norvi.util.logging;

/// <summary>The application's way to the platform's log. Messages begin with the name of the class that writes them.</summary>
public static class PlatformDebug
{
    /// <summary>How loud a line is meant to be in production. It does not change how the line is written.</summary>
    public enum ProductionLogLevel
    {
        LOG = 0,
        WARNING = 1,
        ERROR = 2,
    }

    public static void VerboseLog(string message) => LogAtLevel(message, ProductionLogLevel.LOG);
    public static void VerboseWarning(string message) => LogAtLevel(message, ProductionLogLevel.WARNING);
    public static void VerboseError(string message) => LogAtLevel(message, ProductionLogLevel.ERROR);

    public static void StrippedLog(string message) => LogAtLevel(message, ProductionLogLevel.LOG);
    public static void StrippedWarning(string message) => LogAtLevel(message, ProductionLogLevel.WARNING);
    public static void StrippedError(string message) => LogAtLevel(message, ProductionLogLevel.ERROR);

#pragma warning disable IDE0060 // The level tells readers of the code what production builds make of the line.
    public static void Log(string message, ProductionLogLevel level) => LogAtLevel(message, ProductionLogLevel.LOG);
    public static void LogWarning(string message, ProductionLogLevel level) => LogAtLevel(message, ProductionLogLevel.WARNING);
    public static void LogError(string message, ProductionLogLevel level) => LogAtLevel(message, ProductionLogLevel.ERROR);
#pragma warning restore IDE0060

    /// <summary>Writes a fault as an exception entry.</summary>
    public static void LogException(Exception fault) => Norvi.Engine.Log.Exception(fault);

    private static void LogAtLevel(string message, ProductionLogLevel level)
    {
        switch (level)
        {
            case ProductionLogLevel.LOG: Norvi.Engine.Log.Message(message); break;
            case ProductionLogLevel.WARNING: Norvi.Engine.Log.Warning(message); break;
            case ProductionLogLevel.ERROR: Norvi.Engine.Log.Error(message); break;
        }
    }
}

public static class DebugConsole
{
    public static void Log(string message) => Norvi.Engine.Log.Message(message);
}

public static class DebugLogger
{
    public static void LogWarning(object? value) => Norvi.Engine.Log.Warning(value?.ToString() ?? "");
}
