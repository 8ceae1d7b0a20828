namespace Norvi.Engine;

/// <summary>The terminal, or whatever stands in its place: it may be closed, or a file on a full disk.</summary>
public static class StandardError
{
    /// <summary>Answers whether the line was taken.</summary>
    public static bool WriteLine(string line)
    {
        try
        {
            Console.Error.WriteLine(line);
            return true;
        }
        catch (Exception fault) when (IsRefusal(fault))
        {
            return false;
        }
    }

    /// <summary>How an output says that it takes no more. A file that has reached the size it may have calls that an argument error.</summary>
    internal static bool IsRefusal(Exception fault) => fault is IOException or UnauthorizedAccessException or ArgumentException;
}
