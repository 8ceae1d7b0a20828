/*
 * Builds a SQLite database in a temporary file and hands it over as bytes. The constructor opens
 * the file, begins one transaction and creates three tables; Create, Add and Run then work inside
 * that transaction. Finish commits, closes and reads the file, so it comes last and only once.
 * Dispose deletes the temporary file.
 */
using Microsoft.Data.Sqlite;

namespace Norvi.ContentBuilder.Pack;

/// <summary>Writes the SQLite files in which the application finds phrases and interface texts.</summary>
public sealed class PhraseFile : IDisposable
{
    private readonly string path = Path.GetTempFileName();
    private readonly SqliteConnection database;
    private readonly SqliteTransaction transaction;

    public PhraseFile()
    {
        // Without pooling, Close releases the file at once, so that Finish can read it and Dispose
        // can delete it.
        database = new SqliteConnection($"Data Source={path};Pooling=False");
        database.Open();
        using var pragma = database.CreateCommand();
        // Both settings must come before the transaction and the first table: SQLite fixes the
        // page size with the first content.
        pragma.CommandText = "PRAGMA journal_mode=OFF; PRAGMA page_size=4096;";
        pragma.ExecuteNonQuery();
        transaction = database.BeginTransaction();
        Create("categories", "code TEXT NOT NULL, sortorder INTEGER NOT NULL");
        Create("phrase_keys", "phrase_key TEXT NOT NULL");
        Create("phrases", "key_id INTEGER NOT NULL, language_id INTEGER NOT NULL, "
            + "source TEXT NOT NULL, target TEXT, transliteration TEXT");
    }

    /// <summary>Makes a table of numbered rows.</summary>
    public void Create(string table, string columns) => Run($"CREATE TABLE {table}(id INTEGER PRIMARY KEY, {columns})");

    /// <summary>
    /// Values bind by position, values[0] as $1, and null becomes a database NULL.
    /// Add("categories", "a", 3) runs VALUES(NULL, $1, $2), where the leading NULL lets SQLite
    /// number the row.
    /// </summary>
    public void Run(string statement, params object?[] values)
    {
        using var command = database.CreateCommand();
        command.Transaction = transaction;
        command.CommandText = statement;
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i + 1}", values[i] ?? DBNull.Value);
        command.ExecuteNonQuery();
    }

    /// <summary>Writes a row behind the last one of a table.</summary>
    public void Add(string table, params object?[] values) =>
        Run($"INSERT INTO {table} VALUES(NULL, {string.Join(", ", values.Select((_, i) => $"${i + 1}"))})", values);

    /// <summary>Ends the file and hands over its bytes.</summary>
    public byte[] Finish()
    {
        transaction.Commit();
        database.Close();
        return File.ReadAllBytes(path);
    }

    public void Dispose()
    {
        transaction.Dispose();
        database.Dispose();
        File.Delete(path);
    }
}
