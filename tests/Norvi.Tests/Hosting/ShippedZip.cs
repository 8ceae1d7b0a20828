namespace Norvi.Tests.Hosting;

/// <summary>The bundles that the application is shipped with, by names such as "va-animals-common". The version behind it rises with the content.</summary>
public static class ShippedZip
{
    /// <summary>The bundle's whole name.</summary>
    public static string Key(string name) => System.IO.Path.GetFileNameWithoutExtension(Path(name));

    public static string Path(string name) =>
        Directory.GetFiles(System.IO.Path.Combine(AppContext.BaseDirectory, "content", "Content"), name + "-*.zip").Single();
}
