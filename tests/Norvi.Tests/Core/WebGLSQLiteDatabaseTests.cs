/*
 * Runs the database class against an in-memory reader that answers queries with prepared JSON, so
 * no browser and no real SQLite are needed. The tests cover three things: how JSON values become
 * row values, which shapes of answer are refused, and how opening and closing work with a stream
 * or a connection string. No static state is touched here, so the class belongs to no shared
 * collection.
 */
using System.Text.Json;
using Norvi.app.database;
using Norvi.shared.models;
using Norvi.util.sqlite;
using JsonSerializer = Norvi.util.webapi.platform.JsonSerializer;

namespace Norvi.Tests.Core;

public sealed class WebGLSQLiteDatabaseTests
{
    private readonly Reader reader = new();

    /// <summary>
    /// Each case pairs an answer with the rows expected from it. No answer, or one without
    /// "values", gives no rows. 9007199254740993 is 2^53 + 1, which a double can't hold, so it
    /// passes only if whole numbers are read as long, while 1.0 stays a double. A JSON null becomes
    /// DBNull, and text that looks like a date or a number stays text.
    /// </summary>
    public static TheoryData<string?, object[][]> Results => new()
    {
        { null, [] },
        { "{}", [] },
        { """{"columns":["a",7],"values":[]}""", [] },
        { """{"values":[[1,"a",null],[]]}""", [[1L, "a", DBNull.Value], []] },
        { """{"values":[[9007199254740993,1.0,-2.5e1,true,false]]}""", [[9007199254740993L, 1.0, -25.0, true, false]] },
        { """{"values":[["2026-01-01T00:00:00Z","12"]]}""", [["2026-01-01T00:00:00Z", "12"]] },
    };

    [Theory]
    [MemberData(nameof(Results))]
    public void Values_keep_their_kinds(string? result, object[][] rows)
    {
        reader.Answer = _ => result;
        Assert.Equal(rows, Open().SelectTableData("select 1").Select(row => row.ToArray()));
    }

    [Theory]
    [InlineData("[]")]
    [InlineData("""{"columns":"a"}""")]
    [InlineData("""{"values":{}}""")]
    [InlineData("""{"values":[1]}""")]
    [InlineData("""{"values":[[[1]]]}""")]
    [InlineData("""{"values":[[{}]]}""")]
    public void A_result_of_another_shape_is_a_fault(string result)
    {
        reader.Answer = _ => result;
        var database = Open();
        // Both calls read the answer, so a malformed one faults even for a command such as VACUUM,
        // whose rows nobody wants.
        Assert.Throws<JsonException>(() => database.ReadTableData("phrases"));
        Assert.Throws<JsonException>(() => database.ExecuteSQL("VACUUM"));
    }

    [Fact]
    public void A_result_is_written_as_it_is_read()
    {
        const string text = """{"columns":["id","text"],"values":[[1,"é"],[2.5,null]]}""";
        var serializer = new JsonSerializer();
        // Comparing the text checks the order of the properties too, and that "é" is written as
        // itself, 1 without a decimal point and null in its place.
        Assert.Equal(text, serializer.Serialize(serializer.Deserialize<WebGLTableQuery>(text)));
    }

    [Fact]
    public void Phrases_are_read_through_it()
    {
        // The query for table names is told apart by its mention of sqlite_master. Every other
        // query gets the one phrase row.
        reader.Answer = query => query.Contains("sqlite_master")
            ? """{"values":[["phrases",4]]}"""
            : """{"values":[[1,"dog",3,"le chien","chien",null]]}""";
        var phrases = new PhraseDatabase(Open());
        Assert.Equal(["phrases"], phrases.SQLiteDatabase.GetTableNames());
        phrases.LoadData(true, Language.French);
        var dog = phrases.GetPhraseData(Language.French, "dog")!;
        Assert.Equal(("le chien", "chien", null), (dog.ScriptSource, dog.ScriptTarget, dog.Transliteration));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_stream_serves_once_and_the_reader_holds_one_database(bool closeStream)
    {
        using var stream = new MemoryStream([1, 2, 3]);
        var database = new WebGLSQLiteDatabase(stream, closeStream, reader) { ConnectionString = "phrases.sqlite" };
        Assert.Contains("is closed", Refusal(() => database.ExecuteSQL("VACUUM")));
        database.Open();
        // The length was noted while opening, so it can be compared even when the database has
        // closed the stream.
        Assert.Equal(("3 bytes", !closeStream), (reader.Held, stream.CanRead));
        // The same instance opened twice and a second instance on an occupied reader are refused
        // with different messages.
        Assert.Contains("this WebGLSQLiteDatabase instance", Refusal(database.Open));
        Assert.Contains("provider library", Refusal(() => Open()));
        foreach (var query in new[] { " SELECT 1", "SELECT\n1" })
            Assert.Equal("Query must start with SELECT.", Refusal(() => database.SelectTableData(query)));

        database.Close();
        database.Open();
        // The stream was used up by the first opening, so the second one goes to the connection
        // string.
        Assert.Equal("phrases.sqlite", reader.Held);
        database.ConnectionString = "";
        Assert.StartsWith("No ConnectionString", Refusal(database.Open));

        static string Refusal(Action action) => Assert.Throws<InvalidOperationException>(action).Message;
    }

    /// <summary>
    /// Each call makes a new database on the one shared reader, so a second call fails while an
    /// earlier database is still open.
    /// </summary>
    private WebGLSQLiteDatabase Open()
    {
        var database = new WebGLSQLiteDatabase(reader) { ConnectionString = "phrases.sqlite" };
        database.Open();
        return database;
    }

    /// <summary>
    /// Held is both the record of what was opened last and the sign that something is loaded; Close
    /// sets it to null.
    /// </summary>
    private sealed class Reader : ISQLiteReader
    {
        public string? Held { get; private set; }
        public Func<string, string?> Answer { get; set; } = _ => null;

        public void Open(string url) => Held = url;

        public void Open(Stream stream) => Held = $"{stream.Length} bytes";

        public void Close() => Held = null;

        public bool IsLoaded() => Held is not null;

        public string? ExecuteQuery(string query) => Answer(query);
    }
}
