using System.Text.Json;
using System.Text.Json.Serialization;

namespace Norvi.util.webapi.platform;

/// <summary>Dates that may be missing have plain ISO 8601 form, without a rule on their kind.</summary>
internal sealed class NullableDateConverter : JsonConverter<DateTime?>
{
    public override DateTime? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        reader.GetDateTime();

    public override void Write(Utf8JsonWriter writer, DateTime? value, JsonSerializerOptions options) =>
        writer.WriteStringValue(value!.Value);
}
