using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Norvi.util.webapi.platform;

/// <summary>
/// Refuses to write a date that is not UTC, because its reader elsewhere could not tell which moment is meant.
/// With <paramref name="ignoreMinValues"/> the minimum date, which stands for "never", passes in any kind.
/// </summary>
public class DateConverterRoundtripUtc(bool ignoreMinValues) : DateConverterDefault
{
    public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
        typeToConvert == typeof(DateTime) ? new UtcConverter(ignoreMinValues) : base.CreateConverter(typeToConvert, options);

    private sealed class UtcConverter(bool ignoreMinValues) : JsonConverter<DateTime>
    {
        public override DateTime Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var text = reader.TokenType == JsonTokenType.String ? reader.GetString() : "";
            return DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var date)
                ? date
                : throw new JsonException($"Failed to parse '{text}' as DateTime using DateTimeStyles.RoundtripKind");
        }

        public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options)
        {
            var text = value.ToString(DateTimeFormatString, CultureInfo.InvariantCulture);
            var passes = value.Kind == DateTimeKind.Utc || (ignoreMinValues && value == DateTime.MinValue);
            if (!passes) throw new JsonException($"DateTime instance '{text}' has a DateTimeKind of {value.Kind}, expecting Utc");
            writer.WriteStringValue(text);
        }
    }
}
