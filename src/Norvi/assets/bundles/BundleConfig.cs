using Norvi.util.webapi.platform;

namespace Norvi.app.assetmanagement;

/// <summary>How a bundle is to be read and checked.</summary>
public sealed class BundleConfig
{
    /// <summary>Reads the bundle's manifest; without it no manifest is read.</summary>
    public ISerializer? Serializer { get; set; }

    /// <summary>The digest that the zip should have, in hexadecimal: MD5 or SHA-1, by its length.</summary>
    public string? MessageDigest { get; set; }

    /// <summary>Logs a digest that differs. The bundle is used all the same: its entries have checks of their own.</summary>
    public void VerifyBundleStream(string key, Stream stream)
    {
        if (string.IsNullOrEmpty(MessageDigest)) return;
        switch (MessageDigest.Length)
        {
            case 32: Compare("MD5", MD5.GetMD5Hash(stream)); break;
            case 40: Compare("SHA-1", SHA1.GetSHA1Hash(stream)); break;
            default:
                PlatformDebug.VerboseError(
                    $"The message digest '{MessageDigest}' for bundle '{key}' cannot be verified "
                    + "against the supported algorthms of either SHA-1 or MD5.");
                break;
        }
        stream.Position = 0;

        void Compare(string algorithm, string digest)
        {
            if (digest.Equals(MessageDigest, StringComparison.OrdinalIgnoreCase)) return;
            PlatformDebug.VerboseError(
                $"The computed {algorithm} message digest '{digest}' does not match the expected digest '{MessageDigest}' "
                + $"for bundle '{key}'.");
        }
    }
}
