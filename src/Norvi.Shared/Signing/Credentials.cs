/*
 * Holds an access key, a secret key and a token, which the credentials stores hand out and
 * ApiSigner signs with. NewCredentials makes a random pair, and IsEmpty lets the signer refuse an
 * instance with nothing in it.
 */
namespace Norvi.shared.core;

/// <summary>The pair of keys that identifies an application to the web service.</summary>
public class Credentials
{
    public const int DefaultAccessKeyLength = 20;
    public const int DefaultSecretKeyLength = 40;

    public Credentials() { }

    public Credentials(string? accessKey, string? secretKey, string? token)
    {
        AccessKey = accessKey;
        SecretKey = secretKey;
        Token = token ?? "";
    }

    /// <summary>
    /// A new instance at each call, since its properties can be changed.
    /// </summary>
    public static Credentials Empty => new();

    public string? AccessKey { get; set; }

    /// <summary>Keys the signature and never leaves the process.</summary>
    public string? SecretKey { get; set; }

    public string? Token { get; set; }

    /// <summary>
    /// One filled part is enough to make this false.
    /// </summary>
    public bool IsEmpty => string.IsNullOrEmpty(AccessKey) && string.IsNullOrEmpty(SecretKey) && string.IsNullOrEmpty(Token);

    public static Credentials NewCredentials() => new(
        Utility.GenerateRandomString(DefaultAccessKeyLength, Utility.CharacterSpace.AlphaNumeric).ToUpperInvariant(),
        Utility.GenerateRandomString(DefaultSecretKeyLength, Utility.CharacterSpace.AlphaNumeric),
        "");
}
