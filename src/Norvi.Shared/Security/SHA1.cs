using System.Text;
using Cryptography = System.Security.Cryptography;

namespace Norvi.shared.core;

/// <summary>SHA-1 digests as lower-case hex text, for recognising content, not for protecting it.</summary>
public static class SHA1
{
    public static string GetSHA1Hash(string data) => GetSHA1Hash(data, Encoding.UTF8);

    public static string GetSHA1Hash(string data, Encoding encoding) => GetSHA1Hash(encoding.GetBytes(data));

    public static string GetSHA1Hash(byte[] data) => Utility.GetHexString(Cryptography.SHA1.HashData(data));

    /// <summary>Hashes from the stream's position to its end.</summary>
    public static string GetSHA1Hash(Stream data) => Utility.GetHexString(Cryptography.SHA1.HashData(data));
}
