namespace Norvi.Engine;

/// <summary>
/// New content for a file, written to "NAME.tmp" beside it and put in its place as a whole by <see cref="Commit"/>.
/// Without that call the file stays as it was.
/// </summary>
public sealed class FileReplacement : IDisposable
{
    private readonly string path;
    private readonly FileStream stream;
    private bool committed;

    public FileReplacement(string path)
    {
        this.path = path;
        stream = new FileStream(path + ".tmp", FileMode.Create, FileAccess.Write, FileShare.None);
    }

    public Stream Stream => stream;

    public void Commit()
    {
        // On the disk before it gets its name: after a power cut the name never points to an empty file.
        stream.Flush(flushToDisk: true);
        stream.Dispose();
        File.Move(stream.Name, path, overwrite: true);
        committed = true;
    }

    public void Dispose()
    {
        if (committed) return;
        try
        {
            stream.Dispose();
        }
        catch (IOException)
        {
            // A full disk refused what was still buffered; it is thrown away with the file.
        }
        File.Delete(stream.Name);
    }
}
