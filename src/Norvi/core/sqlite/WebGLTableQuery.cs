using System.Text.Json.Serialization;

namespace Norvi.util.sqlite;

/// <summary>The result of a query in a browser page: the names of its columns, and its rows.</summary>
[JsonConverter(typeof(WebGLTableQueryConverter))]
public sealed class WebGLTableQuery
{
    public string?[]? columns { get; set; }
    public List<WebGLTableQueryValues>? values { get; set; }

    /// <summary>A place for tracing results; it prints nothing.</summary>
    public void LogDebugInfo() { }
}
