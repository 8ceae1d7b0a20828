using System.Text;

namespace Norvi.ContentBuilder.Tables;

/// <summary>One row of a table, with its place for messages.</summary>
public sealed record TabRow(string File, int Number, string[] Cells)
{
    public string this[int column] => column < Cells.Length ? Cells[column] : "";

    public ContentFault Fault(string reason) => new(File, Number, reason);

    /// <summary>Does what the row asks for; a fault in it names the row.</summary>
    public T Do<T>(Func<T> work)
    {
        try
        {
            return work();
        }
        catch (ContentFault fault)
        {
            throw Fault(fault.Message);
        }
    }
}

/// <summary>Reads text files of rows with columns; empty lines and lines that begin with # are skipped.</summary>
public static class TabTable
{
    public static IEnumerable<TabRow> Read(string file, char separator = '\t')
    {
        var name = Path.GetFileName(file);
        string[] lines;
        try
        {
            lines = File.ReadAllLines(file, new UTF8Encoding(false, throwOnInvalidBytes: true));
        }
        catch (Exception fault) when (fault is IOException or DecoderFallbackException)
        {
            throw new ContentFault($"{name}: {fault.Message}", fault);
        }

        return lines.Select((line, index) => (line, index))
            .Where(row => row.line.Length > 0 && row.line[0] != '#')
            .Select(row => new TabRow(name, row.index + 1, row.line.Split(separator)));
    }
}
