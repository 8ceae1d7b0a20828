using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Norvi.ContentBuilder.Pack;

/// <summary>How the JSON files of the pack are written.</summary>
public static class JsonText
{
    /// <summary>One date for everything, so that the same sources give the same bytes.</summary>
    public static readonly DateTime ProductionDate = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public static readonly JsonSerializerOptions Options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        WriteIndented = true,
        NewLine = "\n",
    };

    public static string Date(DateTime date) => date.ToString("O", CultureInfo.InvariantCulture);

    public static byte[] Bytes(JsonNode content) => Encoding.UTF8.GetBytes(content.ToJsonString(Options) + "\n");
}
