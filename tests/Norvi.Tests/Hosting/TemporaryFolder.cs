namespace Norvi.Tests.Hosting;

/// <summary>An empty folder that is gone after the test.</summary>
public sealed class TemporaryFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("norvi-test-").FullName;

    public string this[string name] => System.IO.Path.Combine(Path, name);

    /// <summary>Names of the files in it, in alphabetical order.</summary>
    public string[] Files => [.. Directory.GetFiles(Path).Select(file => System.IO.Path.GetFileName(file)).Order(StringComparer.Ordinal)];

    /// <summary>Makes this a likeness of another folder, without what begins with a name.</summary>
    public void LinkTo(string folder, string except)
    {
        foreach (var entry in new DirectoryInfo(folder).EnumerateFileSystemInfos().Where(entry => !entry.Name.StartsWith(except)))
        {
            if (entry is DirectoryInfo) Directory.CreateSymbolicLink(this[entry.Name], entry.FullName);
            else File.CreateSymbolicLink(this[entry.Name], entry.FullName);
        }
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
