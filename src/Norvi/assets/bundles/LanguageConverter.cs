/*
 * Turns a manifest's language value into an int, with 0 for null and for text that is no whole
 * number, while tokens such as true or an object throw a JsonException.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Norvi.app.assetmanagement;

/// <summary>Reads a language's number, which bundles carry as a number, as text, or not at all.</summary>
public sealed class LanguageConverter : JsonConverter<int>
{
    public override bool HandleNull => true;

    public override int Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.Null:
                return 0;
            case JsonTokenType.String:
                // A failed parse leaves 0 in parsed: "7" gives 7, but "en" gives 0, which Validate
                // refuses in a language bundle.
                _ = int.TryParse(reader.GetString(), NumberStyles.Integer, CultureInfo.InvariantCulture, out var parsed);
                return parsed;
            // 1.5 or 3000000000 is no int, so it falls to the default case and throws.
            case JsonTokenType.Number when reader.TryGetInt32(out var number):
                return number;
            default:
                var value = JsonElement.ParseValue(ref reader);
                throw new JsonException($"{nameof(LanguageConverter)} expected a number but got {value.ValueKind} in {value}");
        }
    }

    public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
}
