/*
 * Checks the SQLite wrapper on a temporary file: the order of Open, queries and Close, the types
 * of the values, and the version of the library beneath.
 */
using Norvi.util.sqlite;

namespace Norvi.Tests.Core;

public sealed class SQLiteDatabaseTests : IDisposable
{
    /// <summary>
    /// The file is created empty, which SQLite accepts as a database without tables.
    /// </summary>
    private readonly string path = Path.GetTempFileName();

    public void Dispose() => File.Delete(path);

    [Fact]
    public void Rows_come_with_their_own_types_and_a_closed_file_can_be_replaced()
    {
        var database = new SQLiteDatabase { ConnectionString = path };
        Assert.Throws<InvalidOperationException>(() => database.ReadTableData("phrases"));
        database.Open();
        Assert.Contains("existing open database", Assert.Throws<InvalidOperationException>(database.Open).Message);
        database.ExecuteSQL("CREATE TABLE phrases(id INTEGER, text TEXT, weight REAL, raw BLOB, missing TEXT)");
        Assert.Empty(database.ReadTableData("phrases"));
        database.ExecuteSQL("INSERT INTO phrases VALUES (1, 'chat', 0.5, x'0102', NULL)");
        Assert.Contains("phrases", database.GetTableNames());
        // Values come as SQLite stores them: integers as long, hence 1L, and NULL as DBNull rather
        // than null.
        Assert.Equal([1L, "chat", 0.5, new byte[] { 1, 2 }, DBNull.Value], Assert.Single(database.SelectTableData("select * from phrases")));
        // The query has to begin with the word itself, so even a leading blank is refused; the
        // lower-case query above shows that case does not matter.
        foreach (var query in new[] { " SELECT 1", "PRAGMA user_version", "DELETE FROM phrases" })
            Assert.Equal("Query must start with SELECT.", Assert.Throws<InvalidOperationException>(() => database.SelectTableData(query)).Message);
        database.Close();
        // Closing twice is allowed.
        database.Close();

        // Needs the file to be released by Close. Opening it still succeeds, as SQLite reads the
        // content only with the first query.
        File.WriteAllText(path, "this is no database, whatever its name says");
        database.Open();
        Assert.ThrowsAny<Exception>(() => database.ReadTableData("phrases"));
        database.Close();
        File.Delete(path);
        // A missing file is refused rather than created anew.
        Assert.Equal($"Database file `{path}` does not exist.", Assert.Throws<FileNotFoundException>(database.Open).Message);
    }

    /// <summary>Earlier ones can be made to spoil their memory by a query, and a file from outside may hold one. An old package brings them unnoticed.</summary>
    [Fact]
    public void SQLite_itself_is_at_least_version_3_50_2()
    {
        var database = new SQLiteDatabase { ConnectionString = path };
        database.Open();
        // Compared as numbers, since as text "3.9" would rank above "3.50".
        var version = Version.Parse((string)Assert.Single(database.SelectTableData("SELECT sqlite_version()"))[0]);
        database.Close();
        Assert.True(version >= new Version(3, 50, 2), $"It is {version}.");
    }
}
