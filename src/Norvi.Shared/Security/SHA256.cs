/*
 * Turns text into bytes, hashes them and writes the 32 bytes of the digest as 64 hex characters;
 * the text overloads end in the byte overloads and use UTF-8 unless told otherwise.
 */
using System.Text;
using Cryptography = System.Security.Cryptography;

namespace Norvi.shared.core;

/// <summary>SHA-256 and HMAC-SHA256 digests as lower-case hex text.</summary>
public static class SHA256
{
    public static string GetSHA256Hash(string data) => GetSHA256Hash(data, Encoding.UTF8);

    public static string GetSHA256Hash(string data, Encoding encoding) => GetSHA256Hash(encoding.GetBytes(data));

    public static string GetSHA256Hash(byte[] dataBytes) => Utility.GetHexString(GetSHA256(dataBytes));

    public static byte[] GetSHA256(byte[] dataBytes)
    {
        ArgumentNullException.ThrowIfNull(dataBytes);
        return Cryptography.SHA256.HashData(dataBytes);
    }

    public static string GetHMACSHA256Hash(string data, string key) => GetHMACSHA256Hash(data, key, Encoding.UTF8);

    public static string GetHMACSHA256Hash(string data, string key, Encoding encoding) =>
        GetHMACSHA256Hash(encoding.GetBytes(data), encoding.GetBytes(key));

    /// <summary>
    /// HashData takes the key first, this method the data; both are byte arrays, so swapping them
    /// would compile and give another digest.
    /// </summary>
    public static string GetHMACSHA256Hash(byte[] data, byte[] key) =>
        Utility.GetHexString(Cryptography.HMACSHA256.HashData(key, data));
}
