using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace Norvi.util.aicc;

/// <summary>One command to a learning-management system, as its reply has left it.</summary>
public sealed class Command
{
    public const string VERSION = "4.0";

    private const string ErrorField = "error";
    private const string ErrorTextField = "error_text";
    private const long LongestReply = 1 << 20;
    private const char ByteOrderMark = '\uFEFF';

    private static readonly TimeSpan TimeLimit = TimeSpan.FromSeconds(20);

    private Command(Dictionary<string, string> fields, string? error) => (Fields, Error) = (fields, error);

    /// <summary>The reply's values by section and key, in lower case. They name the learner, and stay out of the log.</summary>
    public IReadOnlyDictionary<string, string> Fields { get; }

    /// <summary>Null when the command has succeeded.</summary>
    public string? Error { get; }

    /// <summary>Posts a command. Whatever goes wrong on the way or at the system is its <see cref="Error"/>.</summary>
    /// <exception cref="UriFormatException">The system's address is no http or https address.</exception>
    public static async Task<Command> Create(string baseURL, string? proxyForwardingURL, string sessionID, string name, string? data = null)
    {
        if (!WebPage.TryParse(baseURL, out var address)) throw new UriFormatException("The AICC address is no http or https address.");
        List<(string Name, string Value)> form = [("command", name), ("session_id", sessionID), ("version", VERSION)];
        if (!string.IsNullOrWhiteSpace(data)) form.Add(("aicc_data", data));
        if (!string.IsNullOrWhiteSpace(proxyForwardingURL)) form.Add((Keys.AICC_PROXY_FORWARD_URL, proxyForwardingURL));
        using var transfer = new HttpTransfer("POST", address)
        {
            Body = Encoding.ASCII.GetBytes(string.Join('&', form.Select(field => $"{field.Name}={UrlText.Encode(field.Value)}"))),
            Headers = { [HttpHeaderKeys.ContentType] = "application/x-www-form-urlencoded" },
            TimeLimit = TimeLimit,
            LengthLimit = LongestReply,
        };
        await transfer.Send();
        if (transfer.Error.Length > 0)
        {
            LogError("error sending AICC command", transfer.Error, sessionID);
            return new Command([], transfer.Error);
        }

        var fields = new Dictionary<string, string>();
        foreach (var (key, value) in await INI.Deserialize(TextOf(transfer))) fields[key.ToLowerInvariant()] = WebUtility.UrlDecode(value);
        if (GetError(fields) is { } error)
        {
            LogError("error in AICC response", error, sessionID);
            return new Command(fields, error);
        }
        fields.Remove(ErrorField);
        fields.Remove(ErrorTextField);
        return new Command(fields, null);
    }

    /// <summary>What a reply says has gone wrong; null when it says that nothing has.</summary>
    public static string? GetError(IReadOnlyDictionary<string, string> fields) =>
        !fields.TryGetValue(ErrorField, out var text) ? "missing error field in AICC response"
        : !int.TryParse(text, CultureInfo.InvariantCulture, out var code) ? $"invalid numeric error code value: {text}"
        : code == 0 ? null
        : fields.GetValueOrDefault(ErrorTextField, "unknown");

    /// <summary>Finds a field whatever the letter case of its name.</summary>
    public bool TryGetField(string name, [NotNullWhen(true)] out string? value) => Fields.TryGetValue(name.ToLowerInvariant(), out value);

    /// <summary>A system may quote the session in its complaint, and errors are reported on.</summary>
    internal static void LogError(string what, string error, string sessionID) =>
        Log.Error($"{what}: {(sessionID.Length > 0 ? error.Replace(sessionID, "…") : error)}");

    /// <summary>The body in the character set that it declares; in UTF-8 when that is none, or unknown.</summary>
    private static string TextOf(HttpTransfer transfer)
    {
        var encoding = Encoding.UTF8;
        if (MediaTypeHeaderValue.TryParse(transfer.ResponseHeaders.GetValueOrDefault(HttpHeaderKeys.ContentType), out var type)
            && type.CharSet?.Trim('"') is { } name)
        {
            try
            {
                encoding = CodePagesEncodingProvider.Instance.GetEncoding(name) ?? Encoding.GetEncoding(name);
            }
            catch (Exception fault) when (fault is ArgumentException or NotSupportedException)
            {
                Log.Warning("An AICC response declares an unknown character set.");
            }
        }
        return encoding.GetString(transfer.Content).TrimStart(ByteOrderMark);
    }
}
