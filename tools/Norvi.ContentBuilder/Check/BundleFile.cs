/*
 * Gives access to the files in a bundle's zip and runs SQL statements on SQLite databases. Paths
 * are relative to the one folder inside the zip, which must bear the zip's own name without its
 * extension. The zip stays open from construction until Dispose, so reading must be over by then.
 */
using System.IO.Compression;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace Norvi.ContentBuilder.Check;

/// <summary>A finished bundle, opened for reading.</summary>
public sealed class BundleFile(string pack, string file) : IDisposable
{
    private readonly ZipArchive zip = ZipFile.OpenRead(Path.Combine(pack, file));

    public string Name { get; } = Path.GetFileNameWithoutExtension(file);

    public JsonNode Info => JsonNode.Parse(Read("info.json"))!;

    /// <summary>Whether the bundle has a file that is not empty.</summary>
    public bool Has(string path) => zip.GetEntry($"{Name}/{path}") is { Length: > 0 };

    /// <summary>
    /// A missing entry raises InvalidDataException, which PackCheck turns into a line about the
    /// topic.
    /// </summary>
    public byte[] Read(string path)
    {
        using var stream = (zip.GetEntry($"{Name}/{path}") ?? throw new InvalidDataException($"{Name} lacks {path}")).Open();
        using var copy = new MemoryStream();
        stream.CopyTo(copy);
        return copy.ToArray();
    }

    /// <summary>All rows that a statement finds in the bundle's phrase file.</summary>
    public List<object[]> Query(string statement) => Query(Read("phraseDB.sqlite"), statement);

    /// <summary>
    /// SQLite opens a database by its path, so the bytes first go into a temporary file. Integers
    /// come back as long, so callers must unbox them as long before they convert them.
    /// </summary>
    public static List<object[]> Query(byte[] database, string statement)
    {
        var path = Path.GetTempFileName();
        try
        {
            File.WriteAllBytes(path, database);
            // Without pooling, the connection lets go of the file when it is disposed, which
            // happens on leaving the try block and so before the file is deleted.
            using var connection = new SqliteConnection($"Data Source={path};Mode=ReadOnly;Pooling=False");
            connection.Open();
            using var command = connection.CreateCommand();
            command.CommandText = statement;
            using var reader = command.ExecuteReader();
            var rows = new List<object[]>();
            while (reader.Read())
            {
                var row = new object[reader.FieldCount];
                reader.GetValues(row);
                rows.Add(row);
            }

            return rows;
        }
        finally
        {
            File.Delete(path);
        }
    }

    public void Dispose() => zip.Dispose();
}
