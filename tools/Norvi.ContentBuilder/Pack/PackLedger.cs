using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Pack;

/// <summary>What the last build made: the version of each piece, what shaped it and what came out.</summary>
/// <remarks>
/// The application keeps extracted bundles under their names for ever. So a piece whose inputs changed gets
/// the next version, and for that the last one must be known: the ledger is committed with the pack.
/// </remarks>
public sealed class PackLedger
{
    private readonly ConcurrentDictionary<string, Entry> entries = new();

    /// <param name="Release">The application's version then, for a piece that moves with it.</param>
    public sealed record Entry(int Version, string Inputs, string Output, string Release);

    public Entry? this[string piece]
    {
        get => entries.GetValueOrDefault(piece);
        set => entries[piece] = value ?? throw new ArgumentNullException(nameof(value));
    }

    public static PackLedger Read(string file)
    {
        var ledger = new PackLedger();
        if (File.Exists(file))
        {
            foreach (var row in TabTable.Read(file).Skip(1))
                ledger[row[0]] = new Entry(int.Parse(row[1]), row[2], row[3], row[4]);
        }

        return ledger;
    }

    public void Write(string file)
    {
        var text = new StringBuilder("piece\tversion\tinputs\toutput\tapplication\n");
        foreach (var (piece, entry) in entries.OrderBy(pair => pair.Key, StringComparer.Ordinal))
            text.Append($"{piece}\t{entry.Version}\t{entry.Inputs}\t{entry.Output}\t{entry.Release}".TrimEnd()).Append('\n');
        File.WriteAllText(file, text.ToString());
    }

    /// <summary>Tells of a piece that has changed, but whose change nobody would see who has the program.</summary>
    public string? Unseen(PackPiece piece) =>
        piece.Release.Length > 0 && this[piece.Name] is { } last && last.Release == piece.Release && last.Inputs != HashInputs(piece)
            ? $"{piece.Name} changed, but learners who have the program keep those of version {piece.Release}: "
                + "raise Version in Directory.Build.props, then run the builder"
            : null;

    public static string HashInputs(PackPiece piece) => Hash(piece.Inputs.Select(Encoding.UTF8.GetBytes));

    /// <summary>The hash over all files of a piece, or null when one is missing.</summary>
    public static string? HashFiles(PackPiece piece, int version, string folder)
    {
        var files = piece.Files(version).Select(file => Path.Combine(folder, file)).ToList();
        return files.All(File.Exists) ? Hash(files.Select(File.ReadAllBytes)) : null;
    }

    private static string Hash(IEnumerable<byte[]> parts)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var part in parts)
        {
            hash.AppendData(BitConverter.GetBytes(part.Length));
            hash.AppendData(part);
        }

        return Convert.ToHexStringLower(hash.GetHashAndReset())[..32];
    }
}
