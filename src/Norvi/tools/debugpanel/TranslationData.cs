namespace Norvi.app.activities.debug;

/// <summary>A text of the interface as it is built in, and in one language. What is missing is null.</summary>
public readonly record struct TranslationData(GUIPhraseKey Key, string? Default, string? Translation)
{
    /// <summary>Switches the interface to the language for as long as that takes, and ends when it is back in its own.</summary>
    public static async Task<List<TranslationData>> ReadAll(IEnumerable<GUIPhraseKey> keys, Language language)
    {
        if (language == GUILang.CurrentLanguage) return [.. keys.Select(Read)];
        GUILanguageScope scope = null!;
        await UntilLoaded(() => scope = new GUILanguageScope(language));
        try
        {
            return [.. keys.Select(Read)];
        }
        finally
        {
            await UntilLoaded(scope.Dispose);
        }
    }

    private static TranslationData Read(GUIPhraseKey key) =>
        new(key, GUIDictionaryKeys.BritishEnglishKeyPhrases.GetValueOrDefault(key), key.TryGetTranslation(out var text) ? text : null);

    /// <summary>Only the event tells of the end: a language without texts is neither ready nor failed.</summary>
    private static async Task UntilLoaded(Action switchLanguage)
    {
        using var loaded = new WaitUntilNext<LocalizationDBLoadedEvent>();
        switchLanguage();
        await loaded.Task;
    }
}
