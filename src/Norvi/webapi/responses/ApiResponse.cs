using Norvi.util.webapi.core;
using Norvi.util.webapi.platform;

namespace Norvi.util.webapi.responses;

/// <summary>The answer to a call of the web API, with the record that it holds.</summary>
public sealed class ApiResponse<TResponseData> : WebResponse where TResponseData : class
{
    private const char ByteOrderMark = '\uFEFF';

    public ApiResponse() { }

    /// <summary>An answer that no transfer has brought.</summary>
    public ApiResponse(byte[] responseData, ISerializer deserializer, IReadOnlyDictionary<string, string> headers) : base(responseData, headers)
    {
        ArgumentNullException.ThrowIfNull(deserializer);
        Deserializer = deserializer;
    }

    /// <summary>Null when the server reported a failure, or its answer can't be read.</summary>
    public TResponseData? ResponseData { get; private set; }

    public ISerializer Deserializer { get; set; } = new JsonSerializer();

    public static void LogVerbose(string format, params object?[] values) => Log.Message(string.Format(format, values));

    public static void LogWarningVerbose(string format, params object?[] values) => Log.Warning(string.Format(format, values));

    /// <summary>Reads the record on the background queue: replies can be large.</summary>
    public override async Task GetResponse()
    {
        await base.GetResponse();
        await RootServices.BackgroundActions.Add(Process);
    }

    private void Process()
    {
        try
        {
            // Decoded in one piece: what a large reply allocates holds up the main thread too.
            var text = Encoding.GetString(ResponseBody ?? []).TrimStart(ByteOrderMark);
            ResponseData = Deserializer.Deserialize<TResponseData>(text);
        }
        catch (Exception fault)
        {
            AddException(new ClientException("Exception occurred reading the response.", fault));
            AddException(fault);
        }
    }
}
