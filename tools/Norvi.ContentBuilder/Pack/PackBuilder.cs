/*
 * Brings the pack up to date with its sources. Build has Update make each changed piece in a
 * temporary folder, writes the manifest from the versions now in the ledger, and lets Publish copy
 * the result into the pack and clear out old files. The ledger remembers version, inputs and
 * output of each piece between runs, and is saved only after publishing.
 */
using System.Diagnostics;
using System.Text.Json.Nodes;

namespace Norvi.ContentBuilder.Pack;

/// <summary>Makes the pieces that changed and puts them into the pack, all or none.</summary>
/// <param name="report">Takes lines about what was made.</param>
public sealed class PackBuilder(Workplace place, IReadOnlyList<PackPiece> pieces, Action<string> report)
{
    public const string ManifestFile = "Content/manifest.json";

    /// <summary>How many bytes the pack may have: every learner downloads them, and every clone.</summary>
    public long Limit { get; init; } = 120_000_000;

    public async Task Build()
    {
        var ledger = PackLedger.Read(place.Ledger);
        // An unseen piece stops the build before anything is made.
        if (pieces.Select(ledger.Unseen).FirstOrDefault(fault => fault is not null) is { } unseen)
            throw new ContentFault(unseen);
        var staging = Directory.CreateTempSubdirectory("norvi-content-").FullName;
        try
        {
            // Pieces are made side by side, so the ledger and the report are used from several
            // threads at once. Afterwards each piece has an entry, which the manifest and the list
            // of names below depend on.
            await Parallel.ForEachAsync(pieces, async (piece, _) => await Update(piece, ledger, staging));
            PackPiece.Write(staging, ManifestFile, Manifest(ledger, staging));
            Publish(staging, [.. pieces.SelectMany(piece => piece.Files(ledger[piece.Name]!.Version)), ManifestFile]);
            ledger.Write(place.Ledger);
            foreach (var bundle in pieces.OfType<BundlePiece>().Where(bundle => bundle.Unrecorded.Any()))
                report($"{bundle.Name}: the speech program speaks {string.Join(", ", bundle.Unrecorded)}");
        }
        finally
        {
            Directory.Delete(staging, recursive: true);
        }
    }

    /// <summary>
    /// Files that no piece names, in folders that the pieces fill. Beside these folders people may lay files by hand,
    /// and the builder leaves them alone.
    /// </summary>
    public static List<string> Strangers(string pack, IReadOnlySet<string> names) =>
    [
        .. from folder in names.Select(name => Path.GetDirectoryName(name)!).Distinct()
           where folder is not ("" or "Resources") && Directory.Exists(Path.Combine(pack, folder))
           from file in Directory.EnumerateFiles(Path.Combine(pack, folder))
           let name = $"{folder}/{Path.GetFileName(file)}"
           where !names.Contains(name)
           select name,
    ];

    private async Task Update(PackPiece piece, PackLedger ledger, string staging)
    {
        var inputs = PackLedger.HashInputs(piece);
        var last = ledger[piece.Name];
        // A piece is kept only if its inputs are the same and its files in the pack still have the
        // recorded hash. A new release alone does not remake it; just the entry changes.
        if (last?.Inputs == inputs && PackLedger.HashFiles(piece, last.Version, place.Pack) == last.Output)
        {
            ledger[piece.Name] = last with { Release = piece.Release };
            return;
        }

        // A new piece starts at 1. Changed inputs raise version 4 to 5, while files that were
        // merely lost or altered are made again as version 4, since their sources are the same.
        var version = last is null ? 1 : last.Inputs == inputs ? last.Version : last.Version + 1;
        var time = Stopwatch.StartNew();
        await piece.Make(version, staging);
        // The hash is taken from the temporary folder, so the piece must have written there all
        // files that it names for this version.
        ledger[piece.Name] = new PackLedger.Entry(version, inputs, PackLedger.HashFiles(piece, version, staging)
            ?? throw new ContentFault($"{piece.Name} lacks a file that it names"), piece.Release);
        report($"{piece.Name}, version {version}: {time.Elapsed.TotalSeconds:F1} s");
    }

    /// <summary>The index of the bundles, which the application reads first.</summary>
    private byte[] Manifest(PackLedger ledger, string staging) => JsonText.Bytes(new JsonObject
    {
        ["items"] = new JsonArray([.. pieces.OfType<BundlePiece>().Select(bundle =>
        {
            // The version must be the one Update has just settled, as it is part of the zip's
            // name. A bundle that was not remade is measured in the pack.
            var version = ledger[bundle.Name]!.Version;
            return bundle.ManifestItem(version, Find(staging, bundle.Files(version).Single()).Length);
        })]),
    });

    /// <summary>A file of the new pack: just made, or kept.</summary>
    private FileInfo Find(string staging, string name) =>
        new(File.Exists(Path.Combine(staging, name)) ? Path.Combine(staging, name) : Path.Combine(place.Pack, name));

    private void Publish(string staging, HashSet<string> names)
    {
        // The size covers new and kept files alike and is tested before the first copy, so a pack
        // over the limit leaves the existing one untouched.
        var size = names.Sum(name => Find(staging, name).Length);
        if (size > Limit)
            throw new ContentFault($"the pack has {size / 1e6:F1} MB, {Limit / 1e6:F0} are allowed");

        foreach (var name in names)
        {
            var (made, kept) = (Path.Combine(staging, name), Path.Combine(place.Pack, name));
            // A file that is not in the temporary folder belongs to a kept piece. One with the
            // same bytes is not written again.
            if (!File.Exists(made) || (File.Exists(kept) && File.ReadAllBytes(made).SequenceEqual(File.ReadAllBytes(kept))))
                continue;
            Directory.CreateDirectory(Path.GetDirectoryName(kept)!);
            File.Copy(made, kept, overwrite: true);
        }

        // Names contain the version, so once version 5 of a bundle is in place, the zip of version
        // 4 is a stranger and goes. This comes after the copying, so a failed copy removes
        // nothing.
        foreach (var stale in Strangers(place.Pack, names))
            File.Delete(Path.Combine(place.Pack, stale));

        report($"{names.Count} files, {size / 1e6:F1} MB");
    }
}
