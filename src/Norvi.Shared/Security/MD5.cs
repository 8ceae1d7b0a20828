using System.Text;
using Cryptography = System.Security.Cryptography;

namespace Norvi.shared.core;

/// <summary>MD5 digests as lower-case hex text, for recognising content, not for protecting it.</summary>
public static class MD5
{
    public static string GetMD5Hash(string data) => GetMD5Hash(data, Encoding.UTF8);

    public static string GetMD5Hash(string data, Encoding encoding) => GetMD5Hash(encoding.GetBytes(data));

    public static string GetMD5Hash(byte[] data) => Utility.GetHexString(Cryptography.MD5.HashData(data));

    /// <summary>Hashes from the stream's position to its end.</summary>
    public static string GetMD5Hash(Stream data) => Utility.GetHexString(Cryptography.MD5.HashData(data));
}
