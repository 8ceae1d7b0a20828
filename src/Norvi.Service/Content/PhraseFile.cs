using Microsoft.Data.Sqlite;

namespace Norvi.Service.Content;

/// <summary>A phrase of a topic in all its languages.</summary>
internal sealed record Phrase(string Code, string Topic, string Activity, IReadOnlyDictionary<long, PhraseText> Texts);

/// <summary>A phrase in one language: as the interface shows it, and as it is learned.</summary>
internal sealed record PhraseText(string Source, string Target, string? Transliteration);

/// <summary>The database of phrases in a common bundle.</summary>
internal static class PhraseFile
{
    public const string Name = "phraseDB.sqlite";

    public static List<Phrase> Read(Bundle bundle)
    {
        // SQLite reads files, not memory.
        var path = Path.GetTempFileName();
        try
        {
            File.WriteAllBytes(path, bundle.Read(Name));
            using var database = new SqliteConnection($"Data Source={path};Mode=ReadOnly;Pooling=False");
            database.Open();
            // There are files with a table of keys, and plain ones whose rows carry the keys themselves.
            var keys = Has(database, "phrase_keys")
                ? Select(database, "phrase_keys").ToDictionary(row => row[0], row => (string)row[1])
                : null;
            var phrases = new Dictionary<string, Dictionary<long, PhraseText>>();
            foreach (var row in Select(database, "phrases"))
            {
                var code = keys is null ? (string)row[1] : keys[row[1]];
                if (!phrases.TryGetValue(code, out var texts)) phrases.Add(code, texts = []);
                var source = (string)row[3];
                texts[(long)row[2]] = new PhraseText(source, row[4] as string ?? source, row[5] as string);
            }
            return [.. phrases.Select(phrase => new Phrase(phrase.Key, bundle.Topic, bundle.Activity, phrase.Value))];
        }
        finally
        {
            File.Delete(path);
        }
    }

    private static bool Has(SqliteConnection database, string table)
    {
        using var query = database.CreateCommand();
        query.CommandText = "SELECT count(*) FROM sqlite_master WHERE name = $table";
        query.Parameters.AddWithValue("$table", table);
        return (long)query.ExecuteScalar()! > 0;
    }

    /// <summary>The rows in their order, with the columns that all such files have in theirs.</summary>
    private static List<object[]> Select(SqliteConnection database, string table)
    {
        using var query = database.CreateCommand();
        query.CommandText = $"SELECT * FROM {table} ORDER BY 1";
        using var reader = query.ExecuteReader();
        var rows = new List<object[]>();
        while (reader.Read())
        {
            var row = new object[reader.FieldCount];
            reader.GetValues(row);
            rows.Add(row);
        }
        return rows;
    }
}
