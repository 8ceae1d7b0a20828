/*
 * Converts a query result to and from JSON. Reading parses the whole value into a JsonElement,
 * then checks each level through Elements and ReadValue, so a wrong shape ends in a JsonException
 * that names the kind found. Writing hands an object with the same two properties back to the
 * serializer.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Norvi.util.sqlite;

/// <summary>The JSON form of a query's result: <c>{"columns": ["id", "text"], "values": [[1, "one"], [2, null]]}</c>.</summary>
public sealed class WebGLTableQueryConverter : JsonConverter<WebGLTableQuery>
{
    public override WebGLTableQuery Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        var result = JsonElement.ParseValue(ref reader);
        if (result.ValueKind != JsonValueKind.Object) throw Unexpected("an object", result);
        var query = new WebGLTableQuery();
        // A missing property leaves the query's own default in place, whereas one that is present
        // but null fails in Elements.
        if (result.TryGetProperty(nameof(query.columns), out var columns))
            query.columns = [.. Elements(columns).Select(name => ReadValue(name) is null ? null : name.ToString())];
        if (result.TryGetProperty(nameof(query.values), out var rows))
            query.values = [.. Elements(rows).Select(row => new WebGLTableQueryValues { objects = [.. Elements(row).Select(ReadValue)] })];
        return query;
    }

    public override void Write(Utf8JsonWriter writer, WebGLTableQuery value, JsonSerializerOptions options)
    {
        // Null lists go out as empty arrays, because Read rejects null where it expects an array.
        var rows = (value.values ?? []).Select(row => row.objects ?? []);
        JsonSerializer.Serialize(writer, new { columns = value.columns ?? [], values = rows }, options);
    }

    private static JsonElement.ArrayEnumerator Elements(JsonElement array) =>
        array.ValueKind == JsonValueKind.Array ? array.EnumerateArray() : throw Unexpected("an array", array);

    /// <summary>
    /// The order of the number cases matters: 2 fits a long and stays whole, while 2.5 fails
    /// TryGetInt64 and becomes a double.
    /// </summary>
    private static object? ReadValue(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Number when value.TryGetInt64(out var whole) => whole,
        JsonValueKind.Number => value.GetDouble(),
        JsonValueKind.String => value.GetString(),
        JsonValueKind.True or JsonValueKind.False => value.GetBoolean(),
        JsonValueKind.Null => null,
        _ => throw Unexpected("a single value", value),
    };

    private static JsonException Unexpected(string expected, JsonElement found) =>
        new($"The result of a query has {found.ValueKind} in place of {expected}.");
}
