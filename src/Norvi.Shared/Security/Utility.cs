using System.Security.Cryptography;
using System.Text;

namespace Norvi.shared.core;

/// <summary>Random text from the secure source, and bytes as hex text.</summary>
public static class Utility
{
    public const string AlphaNumericCharacters = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
    public const string UrlCharactersRFC1738 = AlphaNumericCharacters + "-._";
    public const string UrlCharactersRFC3986 = AlphaNumericCharacters + "-._~";

    public static readonly string ASCIIPrintableCharacters =
        string.Concat(Enumerable.Range(' ', '~' - ' ' + 1).Select(code => (char)code));

    /// <summary>What random text is made of.</summary>
    public enum CharacterSpace
    {
        All = 0,
        ASCIIPrintable = 1,
        AlphaNumeric = 2,
        Base64Encoded = 3,
        HexEncoded = 4,
        UrlCharactersRFC1738 = 5,
        UrlCharactersRFC3986 = 6,
    }

    public static byte[] GetRandomBytes(int length) => RandomNumberGenerator.GetBytes(length);

    /// <summary>Text of so many characters; in the two encoded forms, text of so many random bytes.</summary>
    public static string GenerateRandomString(int length, CharacterSpace characterSpace) => characterSpace switch
    {
        CharacterSpace.All => GenerateRandomString(length, Encoding.ASCII),
        CharacterSpace.ASCIIPrintable => GenerateRandomString(length, ASCIIPrintableCharacters),
        CharacterSpace.AlphaNumeric => GenerateRandomString(length, AlphaNumericCharacters),
        CharacterSpace.Base64Encoded => Convert.ToBase64String(GetRandomBytes(length)),
        CharacterSpace.HexEncoded => GetHexString(GetRandomBytes(length)),
        CharacterSpace.UrlCharactersRFC1738 => GenerateRandomString(length, UrlCharactersRFC1738),
        CharacterSpace.UrlCharactersRFC3986 => GenerateRandomString(length, UrlCharactersRFC3986),
        _ => throw new NotSupportedException("Specified CharacterSpace is not supported."),
    };

    public static string GenerateRandomString(int length, string characters) =>
        string.Concat(GetRandomBytes(length).Select(random => characters[IndexOf(random, characters.Length)]));

    public static string GenerateRandomString(int length, Encoding encoding)
    {
        ArgumentNullException.ThrowIfNull(encoding);
        return encoding.GetString(GetRandomBytes(length));
    }

    /// <summary>As many random bytes as <paramref name="length"/> says, so text of twice that length.</summary>
    public static string GetRandomHexString(int length) => GenerateRandomString(length, CharacterSpace.HexEncoded);

    public static string GetHexString(byte[]? bytes) => Convert.ToHexStringLower(bytes ?? []);

    public static string GetHexString(byte[]? bytes, string? delimiter) =>
        string.Join(delimiter, (bytes ?? []).Select(value => value.ToString("x2")));

    /// <summary>Where a random byte points to in a set of characters: 0 to the first, 255 to the last.</summary>
    internal static int IndexOf(byte random, int characters) => (int)((random + 1) / 256f * (characters - 1));
}
