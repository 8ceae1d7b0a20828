namespace Norvi.Tests.Hosting;

/// <summary>
/// The shipped content without its bundles. An application that starts with it has the whole catalogue, and must download every topic.
/// </summary>
public static class BareContent
{
    private static readonly Lazy<string> Made = new(Make);

    /// <summary>One folder for all tests: nobody may change it.</summary>
    public static string Folder => Made.Value;

    private static string Make()
    {
        var folder = new TemporaryFolder();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => folder.Dispose();
        var shipped = Path.Combine(AppContext.BaseDirectory, "content");
        var resources = Directory.EnumerateFiles(Path.Combine(shipped, "Resources"), "*", SearchOption.AllDirectories);
        foreach (var file in resources.Append(Path.Combine(shipped, "GUILocalization.sqlite")))
        {
            var copy = folder[Path.GetRelativePath(shipped, file)];
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        Directory.CreateDirectory(folder["Content"]);
        File.WriteAllText(folder["Content/manifest.json"], """{"items":[]}""");
        return folder.Path;
    }
}
