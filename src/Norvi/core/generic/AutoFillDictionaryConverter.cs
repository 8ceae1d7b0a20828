/*
 * The attribute on the map leads the serializer to this factory, which builds a converter for the
 * map's own key and value types. That converter reads and writes through a small wrapper object,
 * whose one member gives the stored shape.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Norvi.util.generic;

/// <summary>Writes an <see cref="AutoFillDictionary{T,U}"/> as {"dictionary":{…}}.</summary>
internal sealed class AutoFillDictionaryConverter : JsonConverterFactory
{
    public override bool CanConvert(Type typeToConvert) =>
        typeToConvert.IsGenericType && typeToConvert.GetGenericTypeDefinition() == typeof(AutoFillDictionary<,>);

    /// <summary>
    /// The type arguments are known only at run time, hence reflection; their order must match that
    /// of the nested converter.
    /// </summary>
    public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Converter<,>).MakeGenericType(typeToConvert.GetGenericArguments()))!;

    private sealed class Stored<T, U> where T : notnull
    {
        [JsonPropertyName("dictionary")]
        public Dictionary<T, U>? Dictionary { get; set; }
    }

    private sealed class Converter<T, U> : JsonConverter<AutoFillDictionary<T, U>>
        where T : notnull
        where U : new()
    {
        public override AutoFillDictionary<T, U> Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var filled = new AutoFillDictionary<T, U>();
            // A null object, or a missing or null member, ends as an empty map.
            var stored = JsonSerializer.Deserialize<Stored<T, U>>(ref reader, options)?.Dictionary;
            foreach (var (key, value) in stored ?? [])
            {
                // Nobody who asks for an entry expects to get none.
                if (value is not null) filled.Add(key, value);
            }
            return filled;
        }

        /// <summary>
        /// The copy is a plain dictionary: serializing the map itself would call this converter
        /// again without end.
        /// </summary>
        public override void Write(Utf8JsonWriter writer, AutoFillDictionary<T, U> value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, new Stored<T, U> { Dictionary = value.ToDictionary() }, options);
    }
}
