using System.Globalization;

namespace Norvi.shared.models;

/// <summary>
/// The port that the built-in service had last: the service notes it in its folder, and the application opens it again. Addresses
/// that the service gave out, in letters and lists of downloads, hold only while it keeps its port.
/// </summary>
public static class RememberedPort
{
    public static string FileIn(string folder) => Path.Combine(folder, "port");

    /// <summary>0, which stands for any free port, when none is noted.</summary>
    public static int Read(string folder)
    {
        try
        {
            return ushort.TryParse(File.ReadAllText(FileIn(folder)), CultureInfo.InvariantCulture, out var port) ? port : 0;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return 0;
        }
    }
}
