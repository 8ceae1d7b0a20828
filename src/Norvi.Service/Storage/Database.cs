using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Norvi.Service.Storage;

/// <summary>
/// The one file of the service's data. One caller at a time works with it, and what was written is on the disk when the call
/// returns. Values in the holes of a statement travel as parameters, never as part of its text.
/// </summary>
internal sealed class Database : IDisposable
{
    private readonly SqliteConnection connection;
    private readonly Lock access = new();
    private SqliteTransaction? transaction;

    /// <exception cref="InvalidDataException">The file is no database, or is damaged.</exception>
    public Database(string path)
    {
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        try
        {
            connection.Open();
            Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON; PRAGMA secure_delete = ON;");
            Run(Schema.Statements);
        }
        catch (SqliteException fault)
        {
            connection.Dispose();
            throw new InvalidDataException($"{path} can't be used: {fault.Message}", fault);
        }
    }

    /// <summary>Does all of the work or, when it throws, nothing.</summary>
    public T InTransaction<T>(Func<T> work)
    {
        lock (access)
        {
            if (transaction is not null) return work();
            using var begun = transaction = connection.BeginTransaction();
            try
            {
                var result = work();
                begun.Commit();
                return result;
            }
            finally
            {
                transaction = null;
            }
        }
    }

    public void InTransaction(Action work) => InTransaction(() =>
    {
        work();
        return true;
    });

    /// <returns>How many rows were changed.</returns>
    public int Execute(FormattableString statement)
    {
        lock (access)
        {
            using var command = Prepare(statement);
            return command.ExecuteNonQuery();
        }
    }

    public List<T> Select<T>(FormattableString query, Func<Row, T> read)
    {
        lock (access)
        {
            using var command = Prepare(query);
            using var reader = command.ExecuteReader();
            var rows = new List<T>();
            while (reader.Read()) rows.Add(read(new Row(reader)));
            return rows;
        }
    }

    /// <summary>What the first row gives, or the default when there is none.</summary>
    public T? First<T>(FormattableString query, Func<Row, T> read)
    {
        lock (access)
        {
            using var command = Prepare(query);
            using var reader = command.ExecuteReader();
            return reader.Read() ? read(new Row(reader)) : default;
        }
    }

    public bool Any(FormattableString query) => First(query, static _ => true);

    public long Number(FormattableString query) => First(query, static row => row.Number(0));

    /// <summary>What was deleted is overwritten in the file at once, but its log of changes still has it until this.</summary>
    public void Tidy() => Execute($"PRAGMA wal_checkpoint(TRUNCATE)");

    public void Dispose()
    {
        lock (access) connection.Dispose();
    }

    private void Run(string statements)
    {
        using var command = connection.CreateCommand();
        command.CommandText = statements;
        command.ExecuteNonQuery();
    }

    /// <summary>A new one each time: a command that is kept also keeps its last values, which may be long.</summary>
    private SqliteCommand Prepare(FormattableString statement)
    {
        var names = Enumerable.Range(0, statement.ArgumentCount).Select(object (number) => $"${number}").ToArray();
        var command = connection.CreateCommand();
        command.CommandText = string.Format(CultureInfo.InvariantCulture, statement.Format, names);
        command.Transaction = transaction;
        for (var number = 0; number < names.Length; number++)
            command.Parameters.AddWithValue((string)names[number], Store(statement.GetArgument(number)));
        return command;
    }

    /// <summary>Moments are kept as ticks, so that none loses a fraction on its way to the client and back.</summary>
    private static object Store(object? value) => value switch
    {
        null => DBNull.Value,
        DateTime moment => moment.Ticks,
        Guid identifier => identifier.ToString(),
        bool flag => flag ? 1L : 0L,
        _ => value,
    };
}
