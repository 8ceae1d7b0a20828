/*
 * Finds the top folder of the checkout by climbing from the program's own folder until one holds
 * `Norvi.slnx`, and throws if there is no parent left to try.
 */
namespace Norvi.Walks;

/// <summary>The sources that this program was built from.</summary>
internal static class Checkout
{
    public static string Root { get; } = FindRoot();

    /// <summary>The one command.</summary>
    public static string Run => Path.Combine(Root, "run");

    private static string FindRoot()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder.FullName, "Norvi.slnx")))
            folder = folder.Parent ?? throw new DirectoryNotFoundException("This program runs only inside its checkout.");
        return folder.FullName;
    }
}
