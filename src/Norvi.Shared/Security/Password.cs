/*
 * Derives password hashes with PBKDF2 and checks a password by deriving again and comparing. A
 * caller makes a salt with GenerateSalt, stores it beside the result of GetPasswordHash, and later
 * hands both to VerifyPasswordHash. The derivations share one semaphore, so at most 16 run at a
 * time in the process and further callers wait without holding a thread.
 */
using System.Security;
using System.Security.Cryptography;
using System.Text;

namespace Norvi.shared.core;

/// <summary>Hashes of passwords for storage, and their comparison.</summary>
public static class Password
{
    public const int HashIterations = 100000;
    public const int HMACKeyLength = 32;
    public const int HMACSaltLength = 32;
    public const int ConcurrentItterations = 16;

    private static readonly SemaphoreSlim HashThrottle = new(ConcurrentItterations);

    public static async Task<string> GetPasswordHash(string password, string salt)
    {
        if (password is null) throw new ArgumentNullException(nameof(password), "Password value cannot be null.");
        if (string.IsNullOrEmpty(salt)) throw new SecurityException("Cannot hash this password without a valid salt.");

        // Stands outside the try, so that a wait that fails does not release a slot it never took.
        await HashThrottle.WaitAsync().ConfigureAwait(false);
        try
        {
            return await Task.Run(() => Derive(password, salt)).ConfigureAwait(false);
        }
        finally
        {
            HashThrottle.Release();
        }
    }

    public static async Task<bool> VerifyPasswordHash(string password, string salt, string hash) =>
        SafeEquals(await GetPasswordHash(password, salt).ConfigureAwait(false), hash);

    public static string GenerateSalt() => Utility.GetRandomHexString(HMACSaltLength);

    public static string GeneratePassword(int length) => Utility.GenerateRandomString(length, Utility.CharacterSpace.AlphaNumeric);

    /// <summary>Takes a time that depends on the length of <paramref name="b"/> only, and so tells nothing about a secret.</summary>
    public static bool SafeEquals(string a, string b)
    {
        ArgumentNullException.ThrowIfNull(a);
        ArgumentNullException.ThrowIfNull(b);

        // Unequal lengths must fail by themselves: "ab" against "abab" matches at each index
        // because a repeats, yet 2 ^ 4 leaves 6.
        var difference = a.Length ^ b.Length;
        // Keeps the modulo below from dividing by zero.
        if (a.Length == 0) a = "\0";
        for (var i = 0; i < b.Length; i++) difference |= b[i] ^ a[i % a.Length];
        return difference == 0;
    }

    /// <summary>
    /// Changing the iterations, algorithm or key length would stop stored hashes from matching. The
    /// salt's characters are used as they stand, not decoded from hex.
    /// </summary>
    private static string Derive(string password, string salt) => Utility.GetHexString(Rfc2898DeriveBytes.Pbkdf2(
        Encoding.UTF8.GetBytes(password), Encoding.ASCII.GetBytes(salt), HashIterations, HashAlgorithmName.SHA1, HMACKeyLength));
}
