using System.Collections.ObjectModel;

namespace Norvi.app.ui.localization;

/// <summary>
/// The keys of the interface's texts that code names, and their British English texts for when a translation is missing.
/// Keys and texts come from the tables that the content builder makes the database of texts from.
/// </summary>
public static partial class GUIDictionaryKeys
{
    public static readonly GUIPhraseKey PhraseKey_NetworkErrorTitle = GUIPhraseKey.FromString("pk_network_error_title");
    public static readonly GUIPhraseKey PhraseKey_NetworkErrorDescription = GUIPhraseKey.FromString("pk_network_error_description");
    public static readonly GUIPhraseKey PhraseKey_Yes = GUIPhraseKey.FromString("pk_yes");
    public static readonly GUIPhraseKey PhraseKey_No = GUIPhraseKey.FromString("pk_no");
    public static readonly GUIPhraseKey PhraseKey_LogInToUnlockContent = GUIPhraseKey.FromString("pk_log_in_to_unlock_content");

    private static readonly Lazy<FallbackTexts> Fallbacks = new(() => new FallbackTexts());

    public static IReadOnlyDictionary<GUIPhraseKey, string> BritishEnglishKeyPhrases => Fallbacks.Value.BuiltIn;

    /// <summary>The British English text of a key, of those keys too that are no part of <see cref="BritishEnglishKeyPhrases"/>.</summary>
    internal static string? GetFallback(GUIPhraseKey key) =>
        BritishEnglishKeyPhrases.GetValueOrDefault(key) ?? Fallbacks.Value.Further.GetValueOrDefault(key);

    private sealed class FallbackTexts
    {
        public FallbackTexts()
        {
            var texts = ReadTable("en.tsv").ToDictionary(row => row[0], row => row[1].Replace(@"\n", "\n"));
            BuiltIn = Select(ReadTable("keys.tsv").Select(row => GUIPhraseKey.FromString(row[1])));
            Further = Select([
                PhraseKey_NetworkErrorTitle, PhraseKey_NetworkErrorDescription, PhraseKey_Yes, PhraseKey_No, PhraseKey_LogInToUnlockContent,
            ]);

            ReadOnlyDictionary<GUIPhraseKey, string> Select(IEnumerable<GUIPhraseKey> keys) =>
                keys.Distinct().ToDictionary(key => key, key => texts[key.key]).AsReadOnly();
        }

        public ReadOnlyDictionary<GUIPhraseKey, string> BuiltIn { get; }

        public ReadOnlyDictionary<GUIPhraseKey, string> Further { get; }

        private static IEnumerable<string[]> ReadTable(string name)
        {
            using var reader = new StreamReader(typeof(GUIDictionaryKeys).Assembly.GetManifestResourceStream(name)!);
            while (reader.ReadLine() is { } line) yield return line.Split('\t');
        }
    }
}
