/*
 * Reads the texts of the chosen language, filters them by the layout and builds the rows of one
 * page. The buttons never change the table directly: they write the wanted state into the layout
 * and raise LayoutChanged, on which PhraseDebugActivity refreshes and LoadAllPrefabs runs again.
 * The layout therefore holds all that must outlast a rebuild, while the texts stay cached in this
 * view.
 */
using static Norvi.app.activities.debug.PhraseDebugLayout;

namespace Norvi.app.activities.debug;

/// <summary>Builds one page of the table of texts. A language's texts are read once, for all pages and filters.</summary>
public sealed class PhraseDebugUI() : DebugUI<PhraseDebugLayout>(Title)
{
    public const string Title = "Phrase Debug";

    /// <summary>
    /// Unknown comes first and stands for the interface's own language. The dropdown's options are
    /// made in this order, so its value is also an index into this list.
    /// </summary>
    private readonly List<Language> sortedLanguages =
        [Language.Unknown, .. Enum.GetValues<Language>().Where(language => language != Language.Unknown).OrderBy(Languages.GetName, StringComparer.Ordinal)];

    /// <summary>
    /// Holds the rows before any filter, and is null until the first read. Only the language is
    /// compared, so other keys for the same language wouldn't cause a new read.
    /// </summary>
    private (Language Language, List<TranslationData> Rows)? texts;

    /// <summary>Another page or other filters are wanted.</summary>
    public event Action? LayoutChanged;

    public override async Task LoadAllPrefabs(IActivityUIContext<PhraseDebugLayout> context)
    {
        var layout = context.Layout;
        // Settled before the read, because ReadAll switches the interface's current language for a
        // while.
        var language = layout.LanguageOverride == Language.Unknown ? GUILang.CurrentLanguage : layout.LanguageOverride;
        if (texts?.Language != language)
        {
            EventQueue.SendEvent(new DisplayLoadingEvent(true));
            texts = (language, await TranslationData.ReadAll(layout.Keys, language));
            // Leaves before anything of the page is touched. The texts are already stored, so a
            // later load in this language needn't read them again.
            if (context.CancellationToken.Cancelled) return;
        }
        Remove();
        var isWide = DeviceClassManager.CurrentOrientation == ResolutionSettings.SimpleOrientation.Landscape;
        var panel = context.GameObjectContext.CreatePrefab<PhraseDebugPanel>(isWide ? DebugTemplates.PhraseTablePath : DebugTemplates.TallPhraseTablePath);
        Root = panel.Object;
        ShowFilters(panel.Filters, layout);
        ShowPage(panel, layout, texts.Value.Rows.FindAll(layout.Passes), language);
    }

    private void ShowFilters(PhraseFilters filters, PhraseDebugLayout layout)
    {
        (filters.DefaultsToggle.IsOn, filters.TranslationsToggle.IsOn) = (layout.OnlyEmptyDefaults, layout.OnlyEmptyTranslations);
        filters.LanguageDropdown.Options = [.. sortedLanguages.Select(language => language == Language.Unknown ? "Default Language" : Languages.GetName(language))];
        // A language that isn't in the list gives -1, which becomes 0, the default entry. It is
        // set silently, as showing the present state is no choice of the user's.
        filters.LanguageDropdown.SetSilently(Math.Max(sortedLanguages.IndexOf(layout.LanguageOverride), 0));
        filters.ApplyButton.Clicked += () =>
        {
            var wanted = (filters.DefaultsToggle.IsOn, filters.TranslationsToggle.IsOn, sortedLanguages[filters.LanguageDropdown.Value]);
            // Applying what is already shown does nothing, so the page that was reached is kept.
            if (wanted == (layout.OnlyEmptyDefaults, layout.OnlyEmptyTranslations, layout.LanguageOverride)) return;
            (layout.OnlyEmptyDefaults, layout.OnlyEmptyTranslations, layout.LanguageOverride) = wanted;
            // Begins at the first row again, since an old offset means nothing among differently
            // filtered rows.
            Turn(layout, 0);
        };
    }

    private void ShowPage(PhraseDebugPanel panel, PhraseDebugLayout layout, List<TranslationData> rows, Language language)
    {
        var count = rows.Count;
        // Fewer rows may pass than before: at offset 200 with 150 rows the page moves to 149 / 100
        // * 100 = 100. With no rows it becomes 0, and the loop below adds none.
        if (layout.PageOffset >= count) layout.PageOffset = LastPageOffset(count);
        var (start, end) = (layout.PageOffset, Math.Min(layout.PageOffset + PageSize, count));
        // The place counts from 0 but the rows are seen as counted from 1, so an even place is an
        // odd row.
        for (var place = start; place < end; place++) panel.GetRow().SetValues(isOdd: place % 2 == 0, rows[place], language);
        panel.PageLabel.Text = $"<b>{start + 1} - {end}</b> of <b>{count}</b>";

        Offer(panel.FirstButton, start > 0, 0);
        Offer(panel.PreviousButton, start > 0, Math.Max(start - PageSize, 0));
        // Stops where a whole page still fits: with 250 rows, Next from 100 leads to min(200, 150)
        // = 150 and shows rows 151 to 250. Last leads to 200 instead, with the 50 rows from 201.
        Offer(panel.NextButton, end < count, Math.Min(start + PageSize, count - PageSize));
        Offer(panel.LastButton, end < count, LastPageOffset(count));

        void Offer(Button button, bool isPossible, int offset)
        {
            button.SetUsable(isPossible);
            button.Clicked += () => Turn(layout, offset);
        }
    }

    private void Turn(PhraseDebugLayout layout, int offset)
    {
        layout.PageOffset = offset;
        LayoutChanged?.Invoke();
    }
}
