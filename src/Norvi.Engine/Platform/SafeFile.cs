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

    /// <summary>Copies a file that can't be read to "NAME.damaged", in place of an older copy, before anything new is written over it.</summary>
    /// <returns>Whether the copy was made.</returns>
    public static bool KeepDamaged(string path)
    {
        try
        {
            using var damaged = File.OpenRead(path);
            using var copy = new FileReplacement(path + ".damaged");
            damaged.CopyTo(copy.Stream);
            copy.Commit();
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
