/*
 * Compares the finished pack with the ledger and the sources and returns one line for each
 * problem, or nothing. Problems begins with Pieces, and only if every piece is up to date does it
 * go on to the manifest, the bundles of each topic, the interface texts and the pictures. The
 * ledger tells which version of a piece to look for, and thereby the names of its files.
 */
using System.Text.Json.Nodes;
using Norvi.ContentBuilder.Pack;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Check;

/// <summary>Looks through the finished pack, with none of the outside tools, and tells what is wrong with it.</summary>
public sealed class PackCheck(Workplace place, SourceTables tables)
{
    private readonly List<PackPiece> pieces = Recipe.Pieces(place, tables);
    private readonly PackLedger ledger = PackLedger.Read(place.Ledger);

    public IEnumerable<string> Problems()
    {
        // What was made of other sources can't be held against these.
        var stale = Pieces().ToList();
        return stale.Count > 0 ? stale :
        [
            .. Manifest(), .. tables.Topics.SelectMany(CheckTopic),
            .. new TextCheck(place, tables.Texts).Problems(), .. new PictureCheck(place, tables.Sprites).Problems(),
        ];
    }

    /// <summary>The pack is what the builder made of the sources as they are.</summary>
    private IEnumerable<string> Pieces()
    {
        // The manifest is written by the builder itself and named by no piece, so it has to be
        // added here.
        var known = new HashSet<string> { PackBuilder.ManifestFile };
        foreach (var piece in pieces)
        {
            var made = ledger[piece.Name];
            // The first case that fits is the only one told. Inputs are compared before the
            // output, so a piece with changed sources is called old even if its files were altered
            // as well.
            if (made is null)
                yield return $"{piece.Name} was never made: run the builder";
            else if (ledger.Unseen(piece) is { } unseen)
                yield return unseen;
            else if (made.Release != piece.Release || made.Inputs != PackLedger.HashInputs(piece))
                yield return $"{piece.Name} is older than its sources: run the builder";
            else if (made.Output != PackLedger.HashFiles(piece, made.Version, place.Pack))
                yield return $"{piece.Name} is not what the builder made";
            // A piece that was never made counts as version 1, so that files it would have are not
            // reported as strangers too. The set must be complete before Strangers is asked.
            known.UnionWith(piece.Files(made?.Version ?? 1));
        }

        foreach (var file in PackBuilder.Strangers(place.Pack, known))
            yield return $"{file} belongs to no piece of the pack";
    }

    /// <summary>Manifest and zips agree in names, sizes and versions.</summary>
    private IEnumerable<string> Manifest()
    {
        var items = JsonNode.Parse(File.ReadAllText(Path.Combine(place.Pack, PackBuilder.ManifestFile)))!["items"]!.AsArray();
        // Each manifest item takes its zip out of this table. What remains has no item, and a
        // second item for the same zip finds nothing and is reported.
        var zips = new DirectoryInfo(Path.Combine(place.Pack, "Content")).GetFiles("*.zip")
            .ToDictionary(zip => zip.Name, zip => zip.Length);
        foreach (var item in items)
        {
            // Rebuilds the zip's name from the item, as BundlePiece forms it. Activity 1, topic
            // "tea", language 7, format "mp3" and version 2 give "va-tea-007-mp3-2.zip"; language
            // 0 gives "va-tea-common-2.zip".
            var type = (int)item!["activityType"]! == 3 ? "vpa" : "va";
            var language = (int)item["language"]!;
            var part = language == 0 ? "common" : $"{language:D3}-{item["mediaFormat"]}";
            var name = $"{type}-{item["topicCode"]}-{part}-{item["version"]}.zip";
            if (!zips.Remove(name, out var size) || size != (long)item["fileSize"]!)
                yield return $"{name} is missing or has another size than in the manifest";
        }

        foreach (var name in zips.Keys)
            yield return $"{name} is missing in the manifest";
    }

    private IEnumerable<string> CheckTopic(Topic topic)
    {
        // The common bundle has no language and goes under 0, where TopicCheck expects it. There
        // may be only one bundle for each language, as a second with the same key would throw.
        var bundles = pieces.OfType<BundlePiece>().Where(piece => piece.Topic == topic).ToDictionary(
            piece => piece.Language ?? 0,
            piece => new BundleFile(place.Pack, piece.Files(ledger[piece.Name]?.Version ?? 1).Single()));
        try
        {
            // The list must be complete before the finally block closes the bundles. A missing
            // file or key ends the check of this topic with one line, and the other topics are
            // still looked through.
            return new TopicCheck(topic, tables, bundles).Problems().ToList();
        }
        catch (Exception fault) when (fault is IOException or InvalidDataException or KeyNotFoundException)
        {
            return [$"{topic.Code}: {fault.Message}"];
        }
        finally
        {
            foreach (var bundle in bundles.Values)
                bundle.Dispose();
        }
    }
}
