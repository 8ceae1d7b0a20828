/*
 * Runs SQL on one SQLite file through a single connection that Open makes and Close drops. Open
 * has to come before a query, since each statement is built by CreateCommand, which refuses to
 * work without an open connection. Rows are copied into lists before a read returns, so they
 * outlast the reader and the connection.
 */
using System.Data;
using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Norvi.util.sqlite;

/// <summary>A database file on the disk. Faults are the caller's.</summary>
public sealed class SQLiteDatabase : ISQLiteDatabase
{
    /// <summary>A table of a file from outside can be a view that never ends. No honest statement takes so many steps.</summary>
    private const int MostSteps = 20_000_000;

    private SqliteConnection? dbConnection;

    public string ConnectionString { get; set; } = "";

    public string DatabaseName { get; set; } = "";

    public bool IsOpen => dbConnection?.State.HasFlag(ConnectionState.Open) == true;

    public void Open()
    {
        if (IsOpen) throw new InvalidOperationException("There is an existing open database in this SQLiteDatabase instance which must first be closed.");
        var path = ConnectionString;
        // A relative path such as "topics/a.db" is looked up below the data folder, and its
        // absence gives InvalidOperationException; an absent rooted path gives
        // FileNotFoundException.
        if (!Path.IsPathRooted(path))
        {
            path = Path.Combine(Folders.Persistent, path);
            if (!File.Exists(path)) throw new InvalidOperationException("Database not found in persistentDataPath: " + path);
        }
        if (!File.Exists(path)) throw new FileNotFoundException($"Database file `{path}` does not exist.");

        // Without pooling a closed file can be deleted, and one copied anew does not give its old rows.
        var settings = new SqliteConnectionStringBuilder { DataSource = path, Mode = SqliteOpenMode.ReadWrite, Pooling = false };
        var connection = new SqliteConnection(settings.ToString());
        try
        {
            // The handler needs the native handle, so opening comes first. Its 1 interrupts a
            // statement that reaches the step limit, which the caller sees as a SqliteException.
            connection.Open();
            SQLitePCL.raw.sqlite3_progress_handler(connection.Handle, MostSteps, static _ => 1, null);
        }
        catch
        {
            connection.Dispose();
            throw;
        }
        // Set only after both steps have succeeded, so a failed Open leaves IsOpen false and can
        // be tried again.
        dbConnection = connection;
    }

    public void Close()
    {
        dbConnection?.Dispose();
        dbConnection = null;
    }

    /// <summary>
    /// Flattens all columns of each schema row, numbers and SQL text included: a table "words" with
    /// root page 2 gives "table", "words", "words", "2" and its CREATE statement. NULL becomes "".
    /// </summary>
    public List<string> GetTableNames() =>
        [.. SelectTableData("SELECT * FROM sqlite_master").SelectMany(row => row).Select(value => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "")];

    public List<List<object>> ReadTableData(string tableName) => SelectTableData("SELECT * FROM " + tableName);

    /// <summary>
    /// The text must begin with SELECT in any case, without leading blanks. NULL columns arrive as
    /// DBNull.Value, and no matching rows give an empty list.
    /// </summary>
    public List<List<object>> SelectTableData(string query)
    {
        ArgumentNullException.ThrowIfNull(query);
        if (!query.StartsWith("SELECT", StringComparison.OrdinalIgnoreCase)) throw new InvalidOperationException("Query must start with SELECT.");
        using var command = CreateCommand(query);
        using var reader = command.ExecuteReader();
        var rows = new List<List<object>>();
        while (reader.Read())
        {
            var row = new List<object>(reader.FieldCount);
            for (var column = 0; column < reader.FieldCount; column++) row.Add(reader.GetValue(column));
            rows.Add(row);
        }
        return rows;
    }

    public void ExecuteSQL(string query)
    {
        using var command = CreateCommand(query);
        command.ExecuteNonQuery();
    }

    private SqliteCommand CreateCommand(string query)
    {
        if (!IsOpen) throw new InvalidOperationException("The underlying database has not been initialised or is closed.");
        var command = dbConnection!.CreateCommand();
        command.CommandText = query;
        return command;
    }
}
