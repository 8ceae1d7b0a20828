/*
 * Checks digests, random text and password hashes against published values or the shape they must
 * have. Known digests guard the exact output, since a changed case or encoding would no longer
 * match values computed elsewhere. Passwords are hashed first and then verified with right and
 * wrong input, and SafeEquals is tested directly.
 */
using System.Security;
using System.Text;
using Norvi.shared.core;

namespace Norvi.Tests.Shared;

public class HashingTests
{
    [Fact]
    public void Digests_are_lower_case_hex()
    {
        Assert.Equal("e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855", SHA256.GetSHA256Hash(""));
        Assert.Equal("a9993e364706816aba3e25717850c26c9cd0d89d", SHA1.GetSHA1Hash("abc"));
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", MD5.GetMD5Hash("abc"));
        Assert.Equal(
            "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843",
            SHA256.GetHMACSHA256Hash("what do ya want for nothing?", "Jefe"));

        // The stream stands after "skip ", so the digest must cover only "abc": hashing starts at
        // the current position and not at the beginning.
        using var stream = new MemoryStream(Encoding.UTF8.GetBytes("skip abc")) { Position = 5 };
        Assert.Equal(SHA1.GetSHA1Hash("abc"), SHA1.GetSHA1Hash(stream));
        Assert.Equal("0a-ff", Utility.GetHexString([0x0a, 0xff], "-"));
        // Null gives an empty text instead of an exception.
        Assert.Equal("", Utility.GetHexString(null));
    }

    [Theory]
    [InlineData(Utility.CharacterSpace.ASCIIPrintable, "^[ -~]{40}$")]
    [InlineData(Utility.CharacterSpace.AlphaNumeric, "^[0-9a-zA-Z]{40}$")]
    [InlineData(Utility.CharacterSpace.Base64Encoded, "^[0-9a-zA-Z+/]{54}==$")]
    [InlineData(Utility.CharacterSpace.HexEncoded, "^[0-9a-f]{80}$")]
    [InlineData(Utility.CharacterSpace.UrlCharactersRFC1738, "^[0-9a-zA-Z._-]{40}$")]
    [InlineData(Utility.CharacterSpace.UrlCharactersRFC3986, "^[0-9a-zA-Z._~-]{40}$")]
    public void Random_text_keeps_to_its_characters(Utility.CharacterSpace space, string pattern)
    {
        // The 40 counts characters for most sets but bytes for the two encodings: 40 bytes become
        // 80 hex digits, or 56 Base64 characters of which the last two are padding. A hundred
        // texts make a stray character more likely to show.
        var texts = Enumerable.Range(0, 100).Select(_ => Utility.GenerateRandomString(40, space)).ToList();

        Assert.All(texts, text => Assert.Matches(pattern, text));
        Assert.Distinct(texts);
    }

    [Fact]
    public void A_random_byte_reaches_the_first_and_the_last_character()
    {
        // The byte is scaled to the range: 255 * 62 / 256 is 61 after rounding down. A remainder
        // would give 7 instead and favour the first characters.
        Assert.Equal((0, 61), (Utility.IndexOf(0, 62), Utility.IndexOf(255, 62)));
    }

    [Theory]
    [InlineData("password", "salt", "password", true)]
    [InlineData("pässwörd \0 🎲", "salt", "pässwörd \0 🎲", true)]
    [InlineData("password", "salt", "Password", false)]
    [InlineData("password", "salt", "password ", false)]
    [InlineData("", "salt", "", true)]
    public async Task A_password_is_known_again_by_its_hash(string password, string salt, string given, bool known)
    {
        var hash = await Password.GetPasswordHash(password, salt);

        Assert.Equal(64, hash.Length);
        Assert.Equal(known, await Password.VerifyPasswordHash(given, salt, hash));
        // Another salt must fail even where the password is right, and an empty stored hash
        // matches nothing, not even an empty password.
        Assert.False(await Password.VerifyPasswordHash(given, salt + "x", hash));
        Assert.False(await Password.VerifyPasswordHash(given, salt, ""));
    }

    [Fact]
    public async Task Without_password_or_salt_there_is_no_hash()
    {
        // Null is refused, although an empty password is accepted above. The salt is stricter, as
        // an empty one already raises an error.
        var fault = await Assert.ThrowsAsync<ArgumentNullException>(() => Password.GetPasswordHash(null!, "salt"));
        Assert.StartsWith("Password value cannot be null.", fault.Message);
        await Assert.ThrowsAsync<SecurityException>(() => Password.GetPasswordHash("password", ""));
    }

    [Theory]
    [InlineData("", "", true)]
    [InlineData("", "a", false)]
    [InlineData("a", "", false)]
    [InlineData("", "\0", false)]
    [InlineData("abc", "abc", true)]
    [InlineData("abc", "abd", false)]
    [InlineData("ab", "abab", false)]
    public void Secrets_are_equal_only_when_they_are(string a, string b, bool equal)
    {
        // Unequal lengths need their own rows: a comparison that repeats the shorter text would
        // accept "ab" for "abab", and one that pads with zeros would accept "" for "\0".
        Assert.Equal(equal, Password.SafeEquals(a, b));
    }
}
