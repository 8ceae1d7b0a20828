using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Norvi.ContentBuilder.Pack;

/// <summary>How the JSON files of the pack are written.</summary>
public static class JsonText
{
    /// <summary>One date for everything, so that the same sources give the same bytes.</summary>
    public const string ProductionDate = "2026-01-01T00:00:00.0000000Z";

    public static readonly JsonSerializerOptions Options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        WriteIndented = true,
        NewLine = "\n",
    };

    public static byte[] Bytes(JsonNode content) => Encoding.UTF8.GetBytes(content.ToJsonString(Options) + "\n");
}
