namespace Norvi.app.ui.localization;

/// <summary>Shows the interface in another language until it is disposed, whether or not there are texts in it.</summary>
public sealed class GUILanguageScope : IDisposable
{
    private readonly Language oldLanguage;

    public GUILanguageScope(Language language)
    {
        if (language == GUILang.CurrentLanguage) return;
        oldLanguage = GUILang.CurrentLanguage;
        GUILang.LoadLanguage(language, needsTexts: false);
    }

    public void Dispose()
    {
        if (oldLanguage != Language.Unknown) GUILang.LoadLanguage(oldLanguage);
    }
}
