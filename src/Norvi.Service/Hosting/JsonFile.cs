using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using JsonSerializer = Norvi.util.webapi.platform.JsonSerializer;

namespace Norvi.Service.Hosting;

/// <summary>Reads and writes the service's settings, in a form that people can edit.</summary>
internal static class JsonFile
{
    private static readonly JsonSerializerOptions Indented = new()
    {
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>Reads the file; where there is none, writes what a new installation has.</summary>
    /// <exception cref="InvalidDataException">The file can't be understood.</exception>
    public static T ReadOrCreate<T>(string path, Func<T> create, bool secret = false) where T : class
    {
        if (File.Exists(path)) return Understand(path, text => new JsonSerializer().Deserialize<T>(text));
        var created = create();
        Write(path, JsonNode.Parse(new JsonSerializer().Serialize(created)!)!, secret);
        return created;
    }

    /// <summary>For a file that nobody would mend: a damaged one is kept as NAME.damaged, and made anew.</summary>
    public static T OpenOrRenew<T>(string path, Func<T> open, Action<string> log)
    {
        try
        {
            return open();
        }
        catch (InvalidDataException fault)
        {
            log($"{fault.Message} It is kept as {path}.damaged.");
            File.Move(path, path + ".damaged", overwrite: true);
            return open();
        }
    }

    /// <exception cref="InvalidDataException">The file holds no JSON object.</exception>
    public static JsonObject ReadObject(string path) => Understand(path, text => JsonNode.Parse(text) as JsonObject);

    public static void Write(string path, JsonNode content, bool secret = false) =>
        WholeFile.Write(path, content.ToJsonString(Indented) + "\n", secret);

    private static T Understand<T>(string path, Func<string, T?> read) where T : class
    {
        try
        {
            return read(File.ReadAllText(path)) ?? throw new InvalidDataException($"{path} holds no settings.");
        }
        catch (JsonException fault)
        {
            throw new InvalidDataException($"{path} can't be read: {fault.Message}", fault);
        }
    }
}
