using System.Collections;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Json = System.Text.Json.JsonSerializer;

namespace Norvi.util.webapi.platform;

/// <summary>The one JSON form of web calls, stored files and shipped content. Instances are interchangeable.</summary>
public sealed class JsonSerializer : ISerializer, ISerializerBase64
{
    private static readonly JsonSerializerOptions Options = new()
    {
        Converters =
        {
            new DateConverterRoundtripUtc(ignoreMinValues: true),
            new NullableDateConverter(),
            new HashSetConverter(),
        },
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        PropertyNameCaseInsensitive = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepCollections } },
    };

    /// <summary>The encoding of the text inside Base64 text.</summary>
    public Encoding? Encoding { get; set; } = Encoding.UTF8;

    public static JsonSerializer CreateInstance() => new();

    public string? Serialize<T>(T? obj) => obj is null ? null : Json.Serialize(obj, obj.GetType(), Options);

    public T? Deserialize<T>(string? input) => string.IsNullOrEmpty(input) ? default : Json.Deserialize<T>(input, Options);

    /// <summary>Another record with the same content, as a file of it would give.</summary>
    public T Copy<T>(T record) where T : class => Deserialize<T>(Serialize(record))!;

    /// <summary>Reads UTF-8 as it came, for a text that is long enough to count.</summary>
    public T? DeserializeUtf8<T>(ReadOnlySpan<byte> input) => Json.Deserialize<T>(input, Options);

    public string? SerializeToBase64<T>(T? obj)
    {
        var encoding = RequireEncoding();
        return Serialize(obj) is { } text ? Convert.ToBase64String(encoding.GetBytes(text)) : null;
    }

    public T? DeserializeFromBase64<T>(string? input) =>
        string.IsNullOrEmpty(input) ? default : Deserialize<T>(RequireEncoding().GetString(Convert.FromBase64String(input)));

    private Encoding RequireEncoding() => Encoding ?? throw new NullReferenceException("Encoding property cannot be null.");

    /// <summary>A null does not replace a collection that a record's constructor made, and a set is filled, not replaced.</summary>
    private static void KeepCollections(JsonTypeInfo type)
    {
        foreach (var member in type.Properties)
        {
            if (member.PropertyType == typeof(string) || !member.PropertyType.IsAssignableTo(typeof(IEnumerable))) continue;
            if (member.Get is not { } get) continue;

            var set = member.Set;
            if (HashSetConverter.IsHashSet(member.PropertyType))
            {
                member.Set = (record, read) =>
                {
                    if (get(record) is { } made) HashSetConverter.Fill(made, read);
                    else set?.Invoke(record, read);
                };
            }
            else if (set is not null)
            {
                member.Set = (record, read) =>
                {
                    if (read is not null || get(record) is null) set(record, read);
                };
            }
        }
    }
}
