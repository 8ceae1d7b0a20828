namespace Norvi.app.activities.debug;

/// <summary>What the table of texts shows: a language, its filters, and a page.</summary>
public sealed class PhraseDebugLayout : IActivityLayout
{
    public const int PageSize = 100;

    public IEnumerable<GUIPhraseKey> Keys { get; init; } = GUIPhraseKey.KeyStash;

    /// <summary>Unknown for that of the interface.</summary>
    public Language LanguageOverride { get; set; }

    public bool OnlyEmptyDefaults { get; set; }
    public bool OnlyEmptyTranslations { get; set; }

    /// <summary>The place of the page's first row among those that pass the filters.</summary>
    public int PageOffset { get; set; }

    /// <summary>Where the last page of so many rows begins, when all before it are whole.</summary>
    public static int LastPageOffset(int count) => Math.Max(count - 1, 0) / PageSize * PageSize;

    public void Initialise(ActivityPage.ePage page) { }

    public bool Passes(TranslationData row) =>
        (!OnlyEmptyDefaults || string.IsNullOrWhiteSpace(row.Default)) && (!OnlyEmptyTranslations || string.IsNullOrWhiteSpace(row.Translation));
}
