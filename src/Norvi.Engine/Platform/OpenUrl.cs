using SDL;

namespace Norvi.Engine;

/// <summary>Shows an address in the system's browser or mail program. Addresses may come from outside, so only harmless kinds are opened.</summary>
public static class OpenUrl
{
    private static readonly string[] Allowed = [Uri.UriSchemeHttp, Uri.UriSchemeHttps, Uri.UriSchemeMailto];

    private static readonly PerRun<Hand> State = new();

    /// <summary>Hands an address to the system and answers whether it took it. A test puts its own in place.</summary>
    public static Func<Uri, bool> Opener
    {
        get => State.Value.Open;
        set => State.Value.Open = value;
    }

    /// <returns>False when the address is not of a kind that is opened, or the system has no program for it.</returns>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || !Allowed.Contains(uri.Scheme))
        {
            Log.Warning("An address that is neither a web page nor a mail address was not opened.");
            return false;
        }
        return Opener(uri);
    }

    private sealed class Hand
    {
        // The system's call takes the address as one argument; no shell reads it.
        public Func<Uri, bool> Open { get; set; } = static uri => SDL3.SDL_OpenURL(uri.AbsoluteUri);
    }
}
