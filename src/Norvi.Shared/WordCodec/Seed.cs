using System.Buffers.Binary;

namespace Norvi.shared.core;

/// <summary>
/// Turns identifiers into English words and back. A word carries 11 bits, the least significant first, and there is no checksum: only
/// the list of words is that of BIP-39.
/// </summary>
public static class Seed
{
    private const int MAXIMUM_BIT_RANGE = 11;
    private const int BitsOfByte = 8;

    // Whoever unmixes needs the values that were mixed with: these two never change.
    private const int ENTROPY_LOOP_COUNT = 8;
    private const int entropyLoopCoverage = 0x3C6EF372;

    /// <summary>In alphabetical order. A word's place is its value.</summary>
    private static readonly string[] englishWords = ReadWords();

    public static IReadOnlyList<string> EnglishWords { get; } = englishWords.AsReadOnly();

    /// <summary>A word for every 11 bits; the last is filled up with zeros.</summary>
    public static IEnumerable<string> GetPhrases(byte[] bytes) =>
        GetBitStream(bytes.Select(value => (int)value), BitsOfByte).Chunk(MAXIMUM_BIT_RANGE).Select(bits => englishWords[ValueOf(bits)]);

    /// <summary>Three words.</summary>
    public static IEnumerable<string> GetPhrases(int value)
    {
        var bytes = new byte[sizeof(int)];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, value);
        return GetPhrases(bytes);
    }

    /// <summary>Twelve words.</summary>
    public static IEnumerable<string> GetPhrases(Guid value) => GetPhrases(value.ToByteArray());

    /// <summary>The bytes of the words. Bits that fill no whole byte are dropped.</summary>
    /// <exception cref="ArgumentException">When the result is walked: a word is not in the list.</exception>
    public static IEnumerable<byte> GetBytes(string[] words)
    {
        foreach (var bits in GetBitStream(words.Select(ValueOfWord), MAXIMUM_BIT_RANGE).Chunk(BitsOfByte))
        {
            if (bits.Length == BitsOfByte) yield return (byte)ValueOf(bits);
        }

        // The words stand for somebody's account, so the message holds none of them.
        static int ValueOfWord(string word, int index) => Array.BinarySearch(englishWords, word, StringComparer.Ordinal) is var value and >= 0
            ? value
            : throw new ArgumentException($"Word {index + 1} is not in the list.", nameof(words));
    }

    /// <summary>The first 32 bits of the words.</summary>
    /// <exception cref="ArgumentException">There are fewer than three words, or one is not in the list.</exception>
    public static int GetInt(string[] words) => BinaryPrimitives.TryReadInt32LittleEndian([.. GetBytes(words)], out var value)
        ? value
        : throw new ArgumentException("A number takes three words.", nameof(words));

    /// <exception cref="ArgumentException">There are not twelve words, or one is not in the list.</exception>
    public static Guid GetGuid(string[] words) => GetBytes(words).ToArray() is { Length: 16 } bytes
        ? new Guid(bytes)
        : throw new ArgumentException("An identifier takes twelve words.", nameof(words));

    /// <summary>Makes a number look unlike its neighbours. It keeps no secret from whoever knows the identifier.</summary>
    public static int AddReversibleEntropy(Guid entropySource, int value) =>
        MixingKeys(entropySource).Aggregate(value, (mixed, key) => SwapEndBytes(unchecked(mixed + entropyLoopCoverage)) ^ key);

    /// <summary>The number as it was before <see cref="AddReversibleEntropy"/> with the same identifier.</summary>
    public static int RemoveReversibleEntropy(Guid entropySource, int value) =>
        MixingKeys(entropySource).Reverse().Aggregate(value, (mixed, key) => unchecked(SwapEndBytes(mixed ^ key) - entropyLoopCoverage));

    private static IEnumerable<bool> GetBitStream(IEnumerable<int> values, int bitsOfEach) =>
        values.SelectMany(value => Enumerable.Range(0, bitsOfEach).Select(bit => (value >> bit & 1) == 1));

    private static int ValueOf(bool[] bits) => bits.Select((isSet, bit) => isSet ? 1 << bit : 0).Sum();

    private static IEnumerable<int> MixingKeys(Guid source) => Enumerable.Repeat(GuidToInt(source), ENTROPY_LOOP_COUNT).SelectMany(keys => keys);

    private static int[] GuidToInt(Guid source) => [.. source.ToByteArray().Chunk(sizeof(int)).Select(bytes => BinaryPrimitives.ReadInt32LittleEndian(bytes))];

    private static int SwapEndBytes(int value) => value << 24 | value & 0x00FFFF00 | value >>> 24;

    private static string[] ReadWords()
    {
        using var list = new StreamReader(typeof(Seed).Assembly.GetManifestResourceStream("english.txt")!);
        return list.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
    }
}
