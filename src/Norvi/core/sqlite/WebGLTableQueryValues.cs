namespace Norvi.util.sqlite;

/// <summary>A row of a query's result. Each value is a long, a double, a string, a bool or null.</summary>
public sealed class WebGLTableQueryValues
{
    public List<object?>? objects { get; set; }
}
