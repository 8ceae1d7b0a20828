/*
 * Reads typed values straight from the reader's current row, so a Row is good only inside the
 * callback that Database.Select or Database.First hands it to.
 */
using Microsoft.Data.Sqlite;

namespace Norvi.Service.Storage;

/// <summary>A row that a query has found, with its columns by their place.</summary>
internal readonly struct Row(SqliteDataReader reader)
{
    public long Number(int column) => reader.GetInt64(column);
    public float Fraction(int column) => reader.GetFloat(column);
    public bool Flag(int column) => reader.GetInt64(column) != 0;
    public string Text(int column) => reader.GetString(column);
    public string? OptionalText(int column) => reader.IsDBNull(column) ? null : reader.GetString(column);
    public Guid Identifier(int column) => Guid.Parse(reader.GetString(column));
    /// <summary>
    /// The stored ticks carry no kind, so the moment comes back marked as UTC whatever kind it had.
    /// </summary>
    public DateTime Moment(int column) => new(reader.GetInt64(column), DateTimeKind.Utc);
}
