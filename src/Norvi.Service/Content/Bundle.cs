using System.Collections.Frozen;
using System.Globalization;
using System.IO.Compression;
using System.Text.RegularExpressions;

namespace Norvi.Service.Content;

/// <summary>
/// A zip with the media of a topic: the common one has pictures and phrases, that of a language has recordings or videos. Its key is
/// its name, which tells what it is.
/// </summary>
internal sealed partial class Bundle
{
    private readonly Lazy<string> digest;

    private Bundle(string path, Match name)
    {
        Path = path;
        Key = name.Value;
        Activity = name.Groups["activity"].Value;
        Topic = name.Groups["topic"].Value;
        Language = name.Groups["language"] is { Success: true } language ? int.Parse(language.Value, CultureInfo.InvariantCulture) : null;
        Format = Language is null ? "common" : name.Groups["format"].Value;
        Version = int.Parse(name.Groups["version"].Value, CultureInfo.InvariantCulture);
        Size = new FileInfo(path).Length;
        digest = new Lazy<string>(ComputeDigest);
        using var zip = ZipFile.OpenRead(path);
        Files = zip.Entries.Select(entry => entry.FullName).ToFrozenSet(StringComparer.Ordinal);
    }

    public string Path { get; }
    public string Key { get; }
    public string Activity { get; }
    public string Topic { get; }

    /// <summary>Null for the common bundle.</summary>
    public long? Language { get; }

    public string Format { get; }
    public int Version { get; }
    public long Size { get; }

    /// <summary>Names of the files inside, which lie in a folder named like the bundle.</summary>
    public FrozenSet<string> Files { get; }

    /// <summary>SHA-1 of the zip in hex. Worked out at the first question: it takes a while for all.</summary>
    public string Digest => digest.Value;

    /// <summary>Null when the file's name is none of a bundle.</summary>
    /// <exception cref="InvalidDataException">The file is no zip.</exception>
    public static Bundle? Open(string path) =>
        NameRegex().Match(System.IO.Path.GetFileNameWithoutExtension(path)) is { Success: true } name ? new Bundle(path, name) : null;

    public bool Has(string file) => Files.Contains($"{Key}/{file}");

    public byte[] Read(string file)
    {
        using var zip = ZipFile.OpenRead(Path);
        using var content = zip.GetEntry($"{Key}/{file}")!.Open();
        using var copy = new MemoryStream();
        content.CopyTo(copy);
        return copy.ToArray();
    }

    private string ComputeDigest()
    {
        using var file = File.OpenRead(Path);
        return Convert.ToHexStringLower(System.Security.Cryptography.SHA1.HashData(file));
    }

    [GeneratedRegex(@"^(?<activity>va|pa|vpa|oo)-(?<topic>[^/\\]+?)-"
        + "(common|(?<language>[0-9]{3})-(?<format>[a-z0-9]+))-(?<version>[0-9]{1,9})$")]
    private static partial Regex NameRegex();
}
