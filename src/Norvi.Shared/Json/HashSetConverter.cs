/*
 * Converts hash sets from and to JSON arrays. The factory closes SetConverter over the item type
 * of the set, and that converter reads item by item with the caller's options. JsonSerializer
 * registers the factory, and also uses IsHashSet and Fill to add what was read to a set that a
 * record already holds.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using Json = System.Text.Json.JsonSerializer;

namespace Norvi.util.webapi.platform;

/// <summary>Reads sets of records; each item must be a JSON object.</summary>
public class HashSetConverter : JsonConverterFactory
{
    public override bool CanConvert(Type typeToConvert) => IsHashSet(typeToConvert);

    public override JsonConverter? CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
        (JsonConverter?)Activator.CreateInstance(typeof(SetConverter<>).MakeGenericType(typeToConvert.GetGenericArguments()));

    internal static bool IsHashSet(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(HashSet<>);

    /// <summary>Adds the items of a set that was read, or of none, to the set that a record already holds.</summary>
    internal static void Fill(object set, object? read)
    {
        // The item type is known only at run time, hence the reflection.
        if (read is not null) set.GetType().GetMethod(nameof(HashSet<>.UnionWith))!.Invoke(set, [read]);
    }

    private sealed class SetConverter<T> : JsonConverter<HashSet<T>>
    {
        public override HashSet<T> Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            Require(reader.TokenType, JsonTokenType.StartArray);
            var items = new HashSet<T>();
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            {
                Require(reader.TokenType, JsonTokenType.StartObject);
                // Deserialize stops on the item's closing brace, so the next Read reaches the
                // following item or the end of the array.
                items.Add(Json.Deserialize<T>(ref reader, options)!);
            }
            return items;
        }

        /// <summary>
        /// AsEnumerable changes the declared type; declared as a HashSet, the value would come back
        /// to this converter without end.
        /// </summary>
        public override void Write(Utf8JsonWriter writer, HashSet<T> value, JsonSerializerOptions options) =>
            Json.Serialize(writer, value.AsEnumerable(), options);

        private static void Require(JsonTokenType found, JsonTokenType expected)
        {
            if (found != expected) throw new InvalidCastException($"A set of {typeof(T).Name} needs {expected}, not {found}");
        }
    }
}
