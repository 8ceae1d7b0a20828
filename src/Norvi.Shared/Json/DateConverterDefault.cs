/*
 * Gives System.Text.Json its converters for DateTime, DateTimeOffset and TimeSpan. The serializer
 * asks CanConvert first and then CreateConverter, which pairs a parse method with its matching
 * format in one TextConverter. Text is read and written in the invariant culture, so the regional
 * settings of the machine change nothing. DateConverterRoundtripUtc derives from this class,
 * replaces the DateTime converter and leaves the other two types to it.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Norvi.util.webapi.platform;

/// <summary>Writes dates in round-trip form and time spans in constant form; reads these, and dates in general forms.</summary>
public class DateConverterDefault : JsonConverterFactory
{
    public const string DateTimeFormatString = "o";
    public const string DateTimeOffsetFormatString = "o";

    private static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    public override bool CanConvert(Type typeToConvert) =>
        typeToConvert == typeof(DateTime) || typeToConvert == typeof(DateTimeOffset) || typeToConvert == typeof(TimeSpan);

    public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options)
    {
        if (typeToConvert == typeof(DateTime))
            return new TextConverter<DateTime>(ParseDateTime, date => date.ToString(DateTimeFormatString, Invariant));
        if (typeToConvert == typeof(DateTimeOffset))
            return new TextConverter<DateTimeOffset>(ParseOffset, date => date.ToString(DateTimeOffsetFormatString, Invariant));
        if (typeToConvert == typeof(TimeSpan))
            return new TextConverter<TimeSpan>(ParseTimeSpan, span => span.ToString("c", Invariant));
        // Not reached while the branches above cover the types in CanConvert; a type added there
        // needs a branch here.
        throw new InvalidOperationException("Unexpected serialization type");
    }

    private static DateTime ParseDateTime(string text)
    {
        // RoundtripKind keeps the kind that the text states: a trailing Z gives Utc, no zone gives
        // Unspecified.
        if (DateTime.TryParse(text, Invariant, DateTimeStyles.RoundtripKind, out var date)) return date;
        try
        {
            return Convert.ToDateTime(text, Invariant);
        }
        catch (FormatException fault)
        {
            throw new JsonException($"Unable to parse {text} into a DateTime; got exception {fault.Message}", fault);
        }
    }

    private static DateTimeOffset ParseOffset(string text) =>
        DateTimeOffset.TryParse(text, Invariant, DateTimeStyles.RoundtripKind, out var date)
            ? date
            : throw new JsonException($"Unable to parse {text} into a DateTimeOffset");

    /// <summary>
    /// Only the constant form passes, such as 1.02:03:04 for one day, two hours, three minutes and
    /// four seconds.
    /// </summary>
    private static TimeSpan ParseTimeSpan(string text) =>
        TimeSpan.TryParseExact(text, "c", Invariant, out var span)
            ? span
            : throw new JsonException($"Unable to parse {text} into a TimeSpan");

    private sealed class TextConverter<T>(Func<string, T> parse, Func<T, string> format) : JsonConverter<T>
    {
        /// <summary>
        /// A JSON null arrives here too, since T is not nullable, and is refused like a number.
        /// </summary>
        public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.String
                ? parse(reader.GetString()!)
                : throw new JsonException($"Date deserialization requires a string, not {reader.TokenType}");

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteStringValue(format(value));
    }
}
