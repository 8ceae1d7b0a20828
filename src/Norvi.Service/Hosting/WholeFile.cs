using System.Text;

namespace Norvi.Service.Hosting;

/// <summary>Writes small files so that a reader finds all of the old or all of the new text.</summary>
internal static class WholeFile
{
    /// <param name="path">The file to replace or make; its folder is made too.</param>
    /// <param name="text">The whole new text.</param>
    /// <param name="secret">Nobody but the owner may read it.</param>
    public static void Write(string path, string text, bool secret = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var part = $"{path}.{Guid.NewGuid():N}.part";
        try
        {
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (secret && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (var file = new FileStream(part, options))
            {
                file.Write(Encoding.UTF8.GetBytes(text));
                file.Flush(flushToDisk: true);
            }
            File.Move(part, path, overwrite: true);
        }
        catch
        {
            File.Delete(part);
            throw;
        }
    }
}
