using Norvi.util.webapi.platform;

namespace Norvi.app.accounts;

/// <summary>Apple's page in a browser window, which leaves its answer as JSON.</summary>
public sealed class AppleWebGLLogin(int retryInterval) : WebGLLogin(retryInterval)
{
    protected override LoginResult ParseResult(string result)
    {
        var response = Read(result);
        if (response is { ID_Token.Length: > 0, Code.Length: > 0, Error: null or "" }) return LoginResult.LoginSuccess(response.ID_Token, response.Code);
        Log.Error($"Apple login failed with result of: {(response is null ? "an unreadable text" : response.Error ?? "no token or no code")}");
        return LoginResult.LoginFailed();
    }

    private static AppleLoginResponse? Read(string text)
    {
        try
        {
            return new JsonSerializer().Deserialize<AppleLoginResponse>(text);
        }
        catch (Exception)
        {
            // The reader's message may quote the text, and with it a token.
            return null;
        }
    }

    public sealed class AppleLoginResponse
    {
        public string? ID_Token { get; set; }
        public string? Code { get; set; }
        public string? User { get; set; }
        public string? State { get; set; }
        public string? Error { get; set; }
    }
}
