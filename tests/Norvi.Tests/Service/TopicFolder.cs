/*
 * Builds a folder of topics inside a temporary folder that is disposed with the object.
 * WriteBundle makes small zip bundles out of given phrases, CopyShipped copies real ones, and
 * WriteCatalogue writes a catalogue that names one topic more. They all resolve their target names
 * through the same temporary folder, so one instance can hold a mixture of them.
 */
using System.IO.Compression;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Service;

/// <summary>A folder of topics for the service, made by the test.</summary>
internal sealed class TopicFolder : IDisposable
{
    private readonly TemporaryFolder folder = new();

    public string Path => folder.Path;

    private static string Shipped => System.IO.Path.Combine(AppContext.BaseDirectory, "content");

    public string this[string name] => folder[name];

    /// <summary>Makes a bundle with a picture of each phrase; a common one also has their texts, in English and French.</summary>
    public void WriteBundle(string path, params (string Key, string English, string French)[] phrases)
    {
        var key = System.IO.Path.GetFileName(path);
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(folder[path])!);
        using var zip = ZipFile.Open(folder[path + ".zip"], ZipArchiveMode.Create);
        foreach (var phrase in phrases) zip.CreateEntry($"{key}/img/{phrase.Key}.jpg");
        // Without phrases the zip is closed with no entry in it, and no database is made.
        if (phrases.Length == 0) return;

        // With pooling, a closed connection could keep its hold on the file, which is read into
        // the zip and deleted below.
        using (var database = new SqliteConnection($"Data Source={folder["phrases"]};Pooling=False"))
        {
            database.Open();
            using var command = database.CreateCommand();
            // Both rows of a phrase share k: the English text is the source of language 2, the
            // French one the target of language 3. Only the French may contain an apostrophe,
            // because only there is it doubled.
            command.CommandText = "BEGIN; CREATE TABLE phrases(id INTEGER PRIMARY KEY, k, language_id, source, target, transliteration);"
                + string.Concat(phrases.Select(phrase => $"""
                    INSERT INTO phrases VALUES(NULL, '{phrase.Key}', 2, '{phrase.English}', NULL, NULL);
                    INSERT INTO phrases VALUES(NULL, '{phrase.Key}', 3, 'x', '{phrase.French.Replace("'", "''")}', NULL);
                    """)) + "COMMIT;";
            command.ExecuteNonQuery();
        }
        zip.CreateEntryFromFile(folder["phrases"], $"{key}/phraseDB.sqlite");
        // The next bundle creates its table anew, which would fail in a file that already has one.
        File.Delete(folder["phrases"]);
    }

    /// <summary>Takes over bundles that the application is shipped with.</summary>
    public void CopyShipped(params string[] names)
    {
        foreach (var name in names) File.Copy(ShippedZip.Path(name), folder[ShippedZip.Key(name) + ".zip"]);
    }

    /// <summary>Writes the shipped catalogue with one more topic, later than it was shipped.</summary>
    public void WriteCatalogue(string newTopic)
    {
        const string name = "Embedded Core Data.json";
        var catalogue = JsonNode.Parse(File.ReadAllText(System.IO.Path.Combine(Shipped, "Resources", name)))!;
        catalogue["Categories"]!["0"]![0]!["to"]!.AsArray().Add(new JsonObject { ["ActivityType"] = "va", ["TopicCode"] = newTopic, ["SortOrder"] = 99 });
        // A language lists the topic under at and tc, where the category above has ActivityType
        // and TopicCode.
        foreach (var language in catalogue["Languages"]!.AsObject())
            language.Value!["et"]!.AsArray().Add(new JsonObject { ["at"] = "va", ["tc"] = newTopic });
        catalogue["Timestamp"] = "2026-02-03T04:05:06.0000000Z";
        File.WriteAllText(folder[name], catalogue.ToJsonString());
    }

    public void Dispose() => folder.Dispose();
}
