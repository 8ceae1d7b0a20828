using System.Security.Cryptography;
using System.Text;

namespace Norvi.util.io;

/// <summary>
/// Whole files under AES-256-CBC, with the one key of the application's settings: a learner's files can't be read at a glance.
/// A file is the ciphertext alone; a damaged one fails when its padding is checked.
/// </summary>
public static class EncryptedFileHelper
{
    private static readonly UTF8Encoding Utf8 = new(encoderShouldEmitUTF8Identifier: false);

    public static void WriteEncrypted(string zPath, string zContents) => SafeFile.Write(zPath, Encrypt(Utf8.GetBytes(zContents)));

    public static string ReadEncrypted(string zPath)
    {
        using var reader = new StreamReader(new MemoryStream(Decrypt(File.ReadAllBytes(zPath))), Utf8);
        return reader.ReadToEnd();
    }

    public static void WriteEncryptedBytes(string path, byte[] bytes, bool useEncryption) =>
        SafeFile.Write(path, useEncryption ? Encrypt(bytes) : bytes);

    /// <summary>A missing file gives no bytes.</summary>
    public static void ReadEncryptedBytes(string path, out byte[] result, bool useEncryption)
    {
        result = [];
        if (!File.Exists(path)) return;
        var bytes = File.ReadAllBytes(path);
        result = useEncryption ? Decrypt(bytes) : bytes;
    }

    private static byte[] Encrypt(byte[] plain)
    {
        using var aes = CreateAes();
        return aes.EncryptCbc(plain, aes.IV);
    }

    private static byte[] Decrypt(byte[] cipher)
    {
        using var aes = CreateAes();
        return aes.DecryptCbc(cipher, aes.IV);
    }

    private static Aes CreateAes()
    {
        var aes = Aes.Create();
        aes.Key = Encoding.Latin1.GetBytes(ServiceSettings.Current.FILE_KEY);
        aes.IV = Encoding.Latin1.GetBytes(ServiceSettings.Current.IV);
        return aes;
    }
}
