namespace Norvi.app.accounts;

/// <summary>What an outside party has put into the address that it leads back to.</summary>
public readonly record struct RedirectTokens(string? Token, string? Code = null)
{
    public static RedirectTokens Empty => default;

    public override string ToString() => nameof(RedirectTokens);

    /// <summary>Reads the arguments of these names, if the address is the party's own way back or a link to the application.</summary>
    internal static bool TryRead(string url, string redirectUrl, string tokenName, string? codeName, out RedirectTokens tokens)
    {
        tokens = Empty;
        if (!SharedUtilities.StartsWithAny(url, redirectUrl, AppleUtilities.DEEPLINK_URL)) return false;
        var arguments = new URLArguments(url);
        tokens = new RedirectTokens(ValueOf(tokenName), ValueOf(codeName));
        return true;

        string? ValueOf(string? name) => name is not null && arguments.TryGetValue(name, out var value) ? value : null;
    }
}
