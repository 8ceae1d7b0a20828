/*
 * Pins how Seed turns numbers, identifiers and bytes into words and back. Each word carries eleven
 * bits, the lowest first, so an int takes three words and a Guid twelve, while bytes take as many
 * as they need. Known pairs fix the format, refused phrases fix the messages, and random values
 * try the round trip, also for the mixing of a number with an identifier. A digest guards the word
 * list itself.
 */
using System.Text;
using Norvi.shared.core;

namespace Norvi.Tests.Shared;

public sealed class SeedTests
{
    private const string Sample = "00112233-4455-6677-8899-aabbccddeeff";
    private const string SampleWords = "edit duty length earn update book slush pride number jaguar wash avocado";
    private const string Nothing = "abandon abandon abandon abandon abandon";

    /// <summary>
    /// -1 has 32 set bits: two words take eleven each, 2047 or zoo, and the third takes the ten
    /// left, 1023 or lend. int.MinValue sets only bit 31, which is bit 9 of the third word. Seven
    /// bytes are 56 bits and need six words; these hold 66 bits and read back as eight bytes, hence
    /// one added zero.
    /// </summary>
    [Theory]
    [InlineData(0, "abandon abandon abandon")]
    [InlineData(1, "ability abandon abandon")]
    [InlineData(2048, "abandon ability abandon")]
    [InlineData(-1, "zoo zoo lend")]
    [InlineData(0x12345678, "someone spend animal")]
    [InlineData(int.MinValue, "abandon abandon divorce")]
    [InlineData(Sample, SampleWords)]
    [InlineData("00000001-0000-0000-0000-000000000000", $"ability {Nothing} {Nothing} abandon")]
    [InlineData("00000000-0000-0000-0000-000000000001", $"{Nothing} {Nothing} length abandon")]
    [InlineData(new byte[0], "")]
    [InlineData(new byte[] { 1 }, "ability")]
    [InlineData(new byte[] { 0x4e, 0x6f, 0x72, 0x76, 0x69 }, "truth situate robot alley")]
    [InlineData(new byte[] { 1, 2, 3, 4, 5, 6, 7 }, "dizzy army link gate asthma abandon", 1)]
    public void A_value_and_its_words_lead_to_each_other(object value, string phrase, int addedZeros = 0)
    {
        var words = Words(phrase);
        switch (value)
        {
            case int number:
                Assert.Equal(words, Seed.GetPhrases(number));
                Assert.Equal(number, Seed.GetInt(words));
                break;
            case string identifier:
                Assert.Equal(words, Seed.GetPhrases(new Guid(identifier)));
                Assert.Equal(new Guid(identifier), Seed.GetGuid(words));
                break;
            default:
                Assert.Equal(words, Seed.GetPhrases((byte[])value));
                Assert.Equal([.. (byte[])value, .. new byte[addedZeros]], Seed.GetBytes(words));
                break;
        }
    }

    [Fact]
    public void Bits_beyond_the_value_do_not_count()
    {
        Assert.Equal(0x12345678, Seed.GetInt(Words("someone spend animal zoo")));
        // The twelfth word starts at bit 121, where only seven bits are left, so zoo fills bits 1
        // to 7 of the last byte: fe.
        Assert.Equal(new Guid("00000000-0000-0000-0000-0000000000fe"), Seed.GetGuid(Words($"{Nothing} {Nothing} abandon zoo")));
    }

    [Theory]
    [InlineData(false, "abandon abandon", "three words")]
    [InlineData(false, "abandon mistyped abandon", "Word 2")]
    [InlineData(false, "Abandon abandon abandon", "Word 1")]
    [InlineData(false, "abandon abandon abandon mistyped", "Word 4")]
    [InlineData(true, $"{Nothing} {Nothing} abandon", "twelve words")]
    [InlineData(true, $"{SampleWords} abandon", "twelve words")]
    [InlineData(true, $"{Nothing} {Nothing} abandon mistyped", "Word 12")]
    public void Wrong_words_are_refused_without_being_named(bool isIdentifier, string phrase, string said)
    {
        // Throws accepts ArgumentException itself and no subclass. The cast to object gives Guid
        // and int a common type.
        var refusal = Assert.Throws<ArgumentException>(() => isIdentifier ? Seed.GetGuid(Words(phrase)) : (object)Seed.GetInt(Words(phrase)));
        Assert.Contains(said, refusal.Message);
        Assert.All(Words(phrase), word => Assert.DoesNotContain(word, refusal.Message));
    }

    /// <summary>
    /// Fixed results catch a change to the mixing that still undoes itself and would pass the round
    /// trip below.
    /// </summary>
    [Theory]
    [InlineData(Sample, 1, -1_081_983_079)]
    [InlineData("00000000-0000-0000-0000-000000000000", 0, -421_630_745)]
    public void Mixing_gives_what_it_always_gave(string source, int value, int mixed) =>
        Assert.Equal(mixed, Seed.AddReversibleEntropy(new Guid(source), value));

    [Fact]
    public void Any_identifier_and_number_come_back_unchanged()
    {
        // The fixed seed repeats the same values in every run; the cast below keeps the low 32
        // bits, so negative numbers occur too.
        var chance = new Random(7);
        foreach (var number in Enumerable.Range(0, 500).Select(_ => (int)chance.NextInt64()).Concat([int.MinValue, int.MaxValue]))
        {
            var bytes = new byte[16];
            chance.NextBytes(bytes);
            var identifier = new Guid(bytes);
            Assert.Equal(identifier, Seed.GetGuid([.. Seed.GetPhrases(identifier)]));
            Assert.Equal(number, Seed.GetInt([.. Seed.GetPhrases(number)]));
            Assert.Equal(number, Seed.RemoveReversibleEntropy(identifier, Seed.AddReversibleEntropy(identifier, number)));
        }
    }

    [Fact]
    public void The_list_is_the_published_one()
    {
        // Each word ends in a line feed, the last one too; a changed, missing or moved word gives
        // another digest.
        var file = Encoding.ASCII.GetBytes(string.Concat(Seed.EnglishWords.Select(word => word + "\n")));
        var digest = Convert.ToHexStringLower(System.Security.Cryptography.SHA256.HashData(file));
        Assert.Equal("2f5eed53a4727b4bf8880d8f3f199efc90e58503646d9ff8eff3a2ed3b24dbda", digest);
    }

    private static string[] Words(string phrase) => phrase.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
