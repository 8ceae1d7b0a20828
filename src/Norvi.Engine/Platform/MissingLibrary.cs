namespace Norvi.Engine;

/// <summary>Recognises a start that fails for want of a library of the system.</summary>
public static class MissingLibrary
{
    /// <summary>One sentence that names the library, or null when the fault has another cause.</summary>
    public static string? Describe(Exception fault)
    {
        for (var cause = fault; cause is not null; cause = cause.InnerException)
        {
            if (cause is not DllNotFoundException) continue;
            // Advice comes first, then a line for each place that was tried; the first of them knows what is missing.
            var lines = cause.Message.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            return $"A library that the program needs can't be loaded: {lines[Math.Min(1, lines.Length - 1)]}.";
        }
        return null;
    }
}
