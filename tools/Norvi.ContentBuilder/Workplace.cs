using System.Xml.Linq;

namespace Norvi.ContentBuilder;

/// <summary>The folders that the builder reads and writes.</summary>
public sealed record Workplace(string Repository)
{
    /// <summary>What people write: phrases, texts, drawings.</summary>
    public string Sources => Path.Combine(Tool, "sources");

    /// <summary>The icon packages, as npm lays them.</summary>
    public string Icons => Path.Combine(Tool, "node_modules", "@iconify-json");

    /// <summary>The finished pack.</summary>
    public string Pack => Path.Combine(Repository, "content");

    /// <summary>Version and hashes of each piece of the pack.</summary>
    public string Ledger => Path.Combine(Tool, "pack.tsv");

    /// <summary>The code with the keys of the interface texts.</summary>
    public string KeyConstants => Path.Combine(Repository, "src", "Norvi", "localisation", "Generated", "GUIDictionaryKeys.cs");

    /// <summary>The version of the application.</summary>
    public string Release => XDocument.Load(Path.Combine(Repository, "Directory.Build.props")).Descendants("Version").Single().Value;

    public string Tool => Path.Combine(Repository, "tools", "Norvi.ContentBuilder");

    public string Source(params string[] path) => Path.Combine([Sources, .. path]);

    /// <summary>The repository around the program, wherever it was started.</summary>
    public static Workplace Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            if (File.Exists(Path.Combine(folder.FullName, "Norvi.slnx")))
                return new Workplace(folder.FullName);
        }

        throw new ContentFault("the builder runs inside its repository only");
    }
}
