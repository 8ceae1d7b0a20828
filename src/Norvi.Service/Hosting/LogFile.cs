using System.Text;

namespace Norvi.Service.Hosting;

/// <summary>A log that never grows beyond two files of a fixed size: when NAME is full it becomes "NAME.old".</summary>
internal sealed class LogFile(string path, long longest = 1 << 20) : IDisposable
{
    private readonly Lock gate = new();
    private FileStream? file;

    /// <summary>A line that can't be written is lost.</summary>
    public void Write(string line)
    {
        lock (gate)
        {
            try
            {
                if (file?.Length > longest)
                {
                    Dispose();
                    File.Move(path, path + ".old", overwrite: true);
                }
                file ??= new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
                file.Write(Encoding.UTF8.GetBytes($"{DateTime.Now:s} {line}\n"));
            }
            catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
            {
                Dispose();
            }
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            file?.Dispose();
            file = null;
        }
    }
}
