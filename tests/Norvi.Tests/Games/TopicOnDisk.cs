/*
 * Unpacks a shipped topic into the cache of a data folder and gives tests the paths and SQL access
 * to alter it. A topic consists of two bundles, a common one with database, manifest and pictures,
 * and a French one with sound or video. The constructor must run before the application starts on
 * the same folder; after that, tests edit the database through Query or change the files at the
 * given paths. Keep and Share return the topic itself, so they can be chained.
 */
using System.IO.Compression;
using Microsoft.Data.Sqlite;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Games;

/// <summary>The shipped topic of animals, or one with videos, extracted into a data folder before the application finds it there, and then changed.</summary>
internal sealed class TopicOnDisk
{
    private readonly string common;
    private readonly string french;
    private readonly string cache;

    public TopicOnDisk(string dataFolder, bool hasVideos = false)
    {
        var (sharedPart, frenchPart) = hasVideos
            ? ("vpa-shoppingvideo-common", "vpa-shoppingvideo-003-mp4")
            : ("va-animals-common", "va-animals-003-mp3");
        (common, french) = (ShippedZip.Key(sharedPart), ShippedZip.Key(frenchPart));
        cache = Path.Combine(dataFolder, "cacheRoot");
        // Extraction fails if a file is already there, so a data folder takes the same topic once.
        foreach (var bundle in new[] { common, french })
            ZipFile.ExtractToDirectory(Path.Combine(AppContext.BaseDirectory, "content", "Content", bundle + ".zip"), Path.Combine(cache, bundle));
    }

    /// <summary>
    /// The bundle name occurs twice, once for the folder made here and once for the folder inside
    /// the zip.
    /// </summary>
    public string Database => Path.Combine(cache, common, common, "phraseDB.sqlite");

    /// <summary>The keys of its phrases, in their order.</summary>
    public List<string> Keys => Query("SELECT phrase FROM categories_phrases ORDER BY sortorder");

    public string Manifest => Path.Combine(cache, common, common, "info.json");

    public string[] Recordings => Directory.GetFiles(Path.Combine(cache, french), "*.mp3", SearchOption.AllDirectories);

    public string PictureOf(string key) => Path.Combine(cache, common, common, "img", key + ".jpg");

    /// <param name="kind">"phrase" or "dialogue".</param>
    public string VideoOf(string kind) => Path.Combine(cache, french, french, "003", "video", $"shoppingvideo_{kind}.mp4");

    public TopicOnDisk Keep(int phrases)
    {
        // Removes phrases from the category but leaves their rows in the other tables. The ones
        // kept are the first in sort order, the same order that Keys uses.
        Query($"DELETE FROM categories_phrases WHERE phrase NOT IN (SELECT phrase FROM categories_phrases ORDER BY sortorder LIMIT {phrases})");
        return this;
    }

    /// <summary>Gives some phrases the same text.</summary>
    public TopicOnDisk Share(string text, IEnumerable<string> keys)
    {
        foreach (var key in keys)
            Query($"UPDATE phrases SET source = '{text}' WHERE language_id = 3 AND key_id = (SELECT id FROM phrase_keys WHERE phrase_key = '{key}')");
        return this;
    }

    /// <summary>
    /// Runs any statement and returns the first column of its rows, which must be text. A statement
    /// without rows, such as an update, gives an empty list.
    /// </summary>
    public List<string> Query(string statement)
    {
        // Without pooling the file is let go when the connection is disposed, so that it can be
        // opened, replaced or deleted afterwards.
        using var connection = new SqliteConnection($"Data Source={Database};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = statement;
        using var reader = command.ExecuteReader();
        var rows = new List<string>();
        while (reader.Read()) rows.Add(reader.GetString(0));
        return rows;
    }
}
