/*
 * Answers queries through an ISQLiteReader, which holds the open database, while this class keeps
 * only the source to open: a stream or an address. Open hands that source to the reader, and
 * ExecuteReader turns the JSON of each later query into rows. With the default reader the open
 * state is common to the instances, so opening or closing through one shows in the others.
 */
using Norvi.util.webapi.platform;

namespace Norvi.util.sqlite;

/// <summary>A database in a browser page, where there is no native SQLite. All instances share the page's one reader.</summary>
public sealed class WebGLSQLiteDatabase : ISQLiteDatabase
{
    private readonly ISQLiteReader reader;
    private readonly bool mCloseStream = true;
    private Stream? mStream;

    /// <param name="reader">Takes the place of the page's reader.</param>
    public WebGLSQLiteDatabase(ISQLiteReader? reader = null)
    {
        this.reader = reader ?? new PageReader();
        // Refuses at once when the reader already holds a database. The constructor that takes a
        // stream leaves this check to Open.
        if (IsOpen)
        {
            throw new InvalidOperationException(
                "There is an existing open database instance in the WebGLSQLiteReader provider library which must first be closed.");
        }
    }

    /// <param name="stream">The bytes of the file. They serve for one opening.</param>
    public WebGLSQLiteDatabase(Stream stream, bool closeStream, ISQLiteReader? reader = null)
    {
        ArgumentNullException.ThrowIfNull(stream);
        (mStream, mCloseStream, this.reader) = (stream, closeStream, reader ?? new PageReader());
    }

    public ISerializer? Serializer { get; set; } = new JsonSerializer();

    /// <summary>The address of the file, for when there is no stream.</summary>
    public string ConnectionString { get; set; } = "";

    public string DatabaseName { get; set; } = "";

    /// <summary>
    /// Asks the reader instead of keeping a flag, so a database opened through another instance on
    /// the same reader counts too.
    /// </summary>
    public bool IsOpen => reader.IsLoaded();

    public void Open()
    {
        if (Serializer is null) throw new InvalidOperationException("The Serializer property cannot be null.");
        if (string.IsNullOrEmpty(ConnectionString) && mStream is null)
            throw new InvalidOperationException("No ConnectionString or Stream provided to open the database.");
        if (IsOpen)
        {
            throw new InvalidOperationException(
                "There is an existing open database in this WebGLSQLiteDatabase instance which must first be closed.");
        }

        // A stream goes before ConnectionString. Once it is used up, a further Open after Close
        // takes the address, or throws if that is empty.
        if (mStream is { } stream)
        {
            Open(stream);
            return;
        }
        Log.Message($"WebGLSQLiteDatabase.Open: opening database from url: {ConnectionString}");
        reader.Open(ConnectionString);
    }

    /// <summary>
    /// Closes whatever the reader holds, even if another instance opened it.
    /// </summary>
    public void Close() => reader.Close();

    /// <summary>
    /// Indexes have schema rows too, with their table's name in tbl_name: a table with one index is
    /// listed twice.
    /// </summary>
    public List<string> GetTableNames() =>
        [.. ExecuteReader("SELECT tbl_name FROM sqlite_master").SelectMany(row => row).OfType<string>()];

    public List<List<object>> ReadTableData(string tableName) => SelectTableData("SELECT * FROM " + tableName);

    /// <summary>An absent value is <see cref="DBNull"/>, as in the rows of a file on the disk.</summary>
    public List<List<object>> SelectTableData(string query)
    {
        ArgumentNullException.ThrowIfNull(query);
        if (!query.StartsWith("SELECT ", StringComparison.OrdinalIgnoreCase))
            throw new InvalidOperationException("Query must start with SELECT.");
        return [.. ExecuteReader(query).Select(row => row.ConvertAll(value => value ?? DBNull.Value))];
    }

    public void ExecuteSQL(string query) => ExecuteReader(query);

    private void Open(Stream stream)
    {
        // Cleared before the reader is called, so a stream is not offered again even when opening
        // fails.
        mStream = null;
        // With closeStream false this is null, the using does nothing, and the stream stays the
        // caller's to dispose. Otherwise it is disposed on leaving, also after a fault.
        using var owned = mCloseStream ? stream : null;
        Log.Message($"WebGLSQLiteDatabase.Open: opening database from stream, length: {stream.Length}");
        reader.Open(stream);
    }

    /// <summary>
    /// Serves reads and ExecuteSQL alike. A missing result or missing values give an empty list,
    /// and OfType drops rows whose objects are null. Single null values inside a row stay, and
    /// SelectTableData turns them into DBNull.
    /// </summary>
    private List<List<object?>> ExecuteReader(string commandText)
    {
        if (!IsOpen) throw new InvalidOperationException("The underlying database has not been initialised or is closed.");
        var result = Serializer!.Deserialize<WebGLTableQuery>(reader.ExecuteQuery(commandText));
        return [.. (result?.values ?? []).Select(row => row.objects).OfType<List<object?>>()];
    }

    /// <summary>
    /// Adapts the static WebGLSQLiteReader to the interface. It has no state of its own, so
    /// separate PageReader objects still reach the same database.
    /// </summary>
    private sealed class PageReader : ISQLiteReader
    {
        public void Open(string url) => WebGLSQLiteReader.Open(url);

        public void Open(Stream stream) => WebGLSQLiteReader.Open(stream);

        public void Close() => WebGLSQLiteReader.Close();

        public bool IsLoaded() => WebGLSQLiteReader.IsLoaded();

        public string ExecuteQuery(string query) => WebGLSQLiteReader.ExecuteQuery(query);
    }
}
