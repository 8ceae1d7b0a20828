namespace Norvi.util.sqlite;

/// <summary>Reads a database file: the phrases of a topic, the texts of the interface. A row is its column values in order.</summary>
public interface ISQLiteDatabase
{
    /// <summary>The file: a full path, or one below the data folder.</summary>
    string ConnectionString { get; set; }

    /// <summary>What log lines call the database.</summary>
    string DatabaseName { get; set; }

    bool IsOpen { get; }

    void Open();

    void Close();

    /// <summary>All texts of the schema, the tables' names among them.</summary>
    List<string> GetTableNames();

    /// <param name="tableName">One of the application's own fixed names, never text from outside.</param>
    List<List<object>> ReadTableData(string tableName);

    /// <param name="query">A SELECT statement of the application's own text.</param>
    List<List<object>> SelectTableData(string query);

    void ExecuteSQL(string query);
}
