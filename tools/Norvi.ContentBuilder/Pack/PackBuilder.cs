using System.Diagnostics;

namespace Norvi.ContentBuilder.Pack;

/// <summary>Makes the pieces that changed and puts them into the pack, all or none.</summary>
public sealed class PackBuilder(Workplace place, IReadOnlyList<PackPiece> pieces)
{
    private const long Limit = 40_000_000;

    public async Task Build()
    {
        var ledger = PackLedger.Read(place.Ledger);
        var staging = Directory.CreateTempSubdirectory("norvi-content-").FullName;
        try
        {
            var names = new HashSet<string>();
            foreach (var piece in pieces)
            {
                var version = await Update(piece, ledger, staging);
                names.UnionWith(piece.Files(version));
            }

            Publish(staging, names);
            ledger.Write(place.Ledger);
        }
        finally
        {
            Directory.Delete(staging, recursive: true);
        }
    }

    private async Task<int> Update(PackPiece piece, PackLedger ledger, string staging)
    {
        var inputs = PackLedger.HashInputs(piece);
        var last = ledger[piece.Name];
        if (last?.Inputs == inputs && PackLedger.HashFiles(piece, last.Version, place.Pack) == last.Output)
            return last.Version;

        var version = last is null ? 1 : last.Inputs == inputs ? last.Version : last.Version + 1;
        var time = Stopwatch.StartNew();
        await piece.Make(version, staging);
        ledger[piece.Name] = new PackLedger.Entry(version, inputs, PackLedger.HashFiles(piece, version, staging)
            ?? throw new ContentFault($"{piece.Name} lacks a file that it names"));
        Console.WriteLine($"{piece.Name}, version {version}: {time.Elapsed.TotalSeconds:F1} s");
        return version;
    }

    private void Publish(string staging, HashSet<string> names)
    {
        var size = names.Select(name => new[] { staging, place.Pack }.Select(folder => new FileInfo(Path.Combine(folder, name))).First(file => file.Exists).Length).Sum();
        if (size > Limit)
            throw new ContentFault($"the pack has {size / 1e6:F1} MB, {Limit / 1e6:F0} are allowed");

        foreach (var name in names.Where(name => File.Exists(Path.Combine(staging, name))))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(place.Pack, name))!);
            File.Copy(Path.Combine(staging, name), Path.Combine(place.Pack, name), overwrite: true);
        }

        foreach (var file in Directory.EnumerateFiles(place.Pack, "*", SearchOption.AllDirectories).ToList())
        {
            if (!names.Contains(Path.GetRelativePath(place.Pack, file).Replace('\\', '/')))
                File.Delete(file);
        }

        Console.WriteLine($"{names.Count} files, {size / 1e6:F1} MB");
    }
}
