namespace Norvi.app.activities.debug;

/// <summary>The controls above the table of texts. They count once they are applied.</summary>
public sealed class PhraseFilters : Component
{
    [Part] private readonly Toggle defaultsToggle = null!;
    [Part] private readonly Toggle translationsToggle = null!;
    [Part] private readonly Dropdown languageDropdown = null!;
    [Part] private readonly Button applyBtn = null!;

    public Toggle DefaultsToggle => defaultsToggle;
    public Toggle TranslationsToggle => translationsToggle;
    public Dropdown LanguageDropdown => languageDropdown;
    public Button ApplyButton => applyBtn;
}
