namespace Norvi.Engine;

/// <summary>The one way to write files that a person would miss: whoever reads one finds all of the old or all of the new content.</summary>
public static class SafeFile
{
    /// <summary>Replaces the file, or makes it. When that fails, the old file is as it was.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        using var replacement = new FileReplacement(path);
        replacement.Stream.Write(content);
        replacement.Commit();
    }

    /// <summary>
    /// Copies a file that can't be used to "NAME.damaged", in place of an older copy, before anything new is written over it. What
    /// can't be copied, for want of room or of the right to read it, gets that name itself: its owner may be about to delete it.
    /// </summary>
    /// <returns>Whether "NAME.damaged" holds the file.</returns>
    public static bool KeepDamaged(string path) => TryCopy(path, path + ".damaged") || TryMove(path, path + ".damaged");

    private static bool TryCopy(string path, string target)
    {
        try
        {
            using var damaged = File.OpenRead(path);
            using var copy = new FileReplacement(target);
            damaged.CopyTo(copy.Stream);
            copy.Commit();
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private static bool TryMove(string path, string target)
    {
        try
        {
            File.Move(path, target, overwrite: true);
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
