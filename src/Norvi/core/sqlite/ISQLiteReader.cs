namespace Norvi.util.sqlite;

/// <summary>A reader of SQLite files that holds one open database at most, and answers in JSON.</summary>
public interface ISQLiteReader
{
    void Open(string url);

    void Open(Stream stream);

    void Close();

    bool IsLoaded();

    /// <summary>A <see cref="WebGLTableQuery"/> as text; null when the statement has no result.</summary>
    string? ExecuteQuery(string query);
}
