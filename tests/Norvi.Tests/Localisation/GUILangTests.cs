/*
 * Drives the static GUILang through loads of its phrase database and checks which language is
 * shown, which one a new profile stores and what a failed load leaves behind. Each test gets a new
 * ServiceRun and a counter that a LocalizationDBLoadedEvent handler raises. A load may be over at
 * once or need the run to be stepped, so most tests go through Load, which waits until GUILang is
 * Ready or Failed. Tests that care about the time in between call LoadLanguage themselves and read
 * the state before stepping the run.
 */
using System.Globalization;
using Norvi.app.assetmanagement;
using Norvi.app.events.splash;
using Norvi.app.ui.localization;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.language;

namespace Norvi.Tests.Localisation;

[Collection(ApplicationTests.Name)]
public sealed class GUILangTests : IDisposable
{
    private readonly ServiceRun run = new();
    private readonly IDisposableEventRegister events = EventQueue.CreateEventRegistry();
    /// <summary>
    /// Counts load events whatever the outcome: a load that fails on a damaged copy raises it to 1
    /// as well.
    /// </summary>
    private int ended;

    public GUILangTests() => events.RegisterEventHandler<LocalizationDBLoadedEvent>(_ => ended++);

    /// <summary>
    /// Where the copied database lies on disk. Tests write garbage here to damage it and look here
    /// to see whether it was removed.
    /// </summary>
    private static string CopyOfTexts => new EmbeddedPhraseDBAssets().GetPath(GUILang.LocalizationDbAssetName);

    public void Dispose() => run.Dispose();

    [Fact]
    public void Texts_follow_the_language()
    {
        // Before any load a key throws instead of answering with a text.
        Assert.Throws<InvalidOperationException>(() => GUIDictionaryKeys.PhraseKey_OK.Translate());
        // French stands before German here; the same comparison turns round below, once the names
        // being sorted are the German ones.
        Assert.True(GUILang.LanguageOrder.Compare(Language.French, Language.German) < 0);

        GUILang.LoadLanguage(Language.German);
        // Must be read before the run is stepped: while the first copy is under way a key answers
        // with this marker and no longer throws.
        Assert.Equal("! pk_db_uninitialised !", GUIDictionaryKeys.PhraseKey_OK.Translate());
        run.Until(() => GUILang.Ready);
        Assert.Equal("Abbrechen", GUIDictionaryKeys.PhraseKey_Cancel.Translate());
        Assert.Equal("Deutsch", Language.German.GetPhraseKey().Translate());
        Assert.Equal("Français", GUILang.GetNativeLanguageString(Language.French));
        // The decimal comma shows that arguments are formatted for the loaded language, not only
        // that the text is German.
        Assert.Contains("2,5", GUIDictionaryKeys.PhraseKey_DownloadedData.Translate(2.5));
        Assert.True(GUILang.LanguageOrder.Compare(Language.French, Language.German) > 0, "Deutsch stands before Französisch");

        // The copy is there by now, so the switch is over at once.
        GUILang.LoadLanguage(Language.French);
        Assert.Equal("Annuler", GUIDictionaryKeys.PhraseKey_Cancel.Translate());
        // Loading the language already in use raises the event too, so German, French and French
        // again make 3.
        GUILang.LoadLanguage(Language.French);
        Assert.Equal(3, ended);
        Assert.Empty(run.Faults);
    }

    [Fact]
    public void What_a_translation_lacks_shows_in_english_or_by_its_key()
    {
        Load(Language.French);
        var unknown = GUIPhraseKey.FromString("pk_nobody_knows_{0}");
        Assert.False(unknown.TryGetTranslation(out var text));
        // Without an entry the key itself is the text, and its {0} stays unfilled although an
        // argument is given.
        Assert.Equal(("pk_nobody_knows_{0}", "pk_nobody_knows_{0}"), (text, unknown.Translate(1)));

        // A text with two places and one argument shows as it is.
        var template = GUIDictionaryKeys.PhraseKey_You_Have_X_Points_OutOf_Y;
        Assert.Equal(template.Translate(), template.Translate(7));
        // The failed formatting is also reported, as one fault that names the arguments in
        // brackets.
        Assert.Contains("% [7]", Assert.Single(run.Faults));
    }

    [Fact]
    public void A_language_without_texts_gives_way_to_english_except_for_a_while()
    {
        Load(Language.Swahili);
        // The fallback to English is part of the same load, so it costs one event, not two.
        Assert.Equal((Language.British_English, 1), (GUILang.CurrentLanguage, ended));
        Assert.Equal("Cancel", GUIDictionaryKeys.PhraseKey_Cancel.Translate());

        using (new GUILanguageScope(Language.Swahili))
        {
            // Inside the scope the language stays Swahili, with neither Ready nor Failed set;
            // leaving the scope brings the English texts back.
            Assert.Equal((Language.Swahili, false, false), (GUILang.CurrentLanguage, GUILang.Ready, GUILang.Failed));
        }
        Assert.Equal("Cancel", GUIDictionaryKeys.PhraseKey_Cancel.Translate());
        // The counter is cleared inside the scope, so the check after it covers just the leaving:
        // putting the language back raises no event.
        using (new GUILanguageScope(Language.British_English)) ended = 0;
        Assert.Equal(0, ended);
    }

    [Theory]
    [InlineData("es-MX", Language.Latin_American_Spanish, Language.Spanish)]
    [InlineData("es-AR", Language.Spanish_Argentina, Language.Spanish)]
    [InlineData("fr-CA", Language.Canadian_French, Language.French)]
    [InlineData("de-CH", Language.Swiss_German, Language.German)]
    [InlineData("pt-BR", Language.Brazilian_Portuguese, Language.British_English)]
    public void A_regional_form_without_texts_gives_way_to_its_language(string culture, Language chosen, Language shown)
    {
        CultureInfo.CurrentUICulture = new CultureInfo(culture);
        Load(GUILang.GetPlatformLanguage());
        // Two values are compared: the language shown, and the one a new profile takes from the
        // device. For es-MX, Spanish is shown but Latin_American_Spanish is stored.
        Assert.Equal((shown, (long)chosen), (GUILang.CurrentLanguage, new UserProfileData().LanguageEnum));
    }

    [Fact]
    public void Switches_during_the_first_copy_share_it_and_the_last_one_wins()
    {
        // Nothing steps the run between these calls, so the second and third arrive while the
        // first copy is still going on.
        foreach (var language in new[] { Language.German, Language.Spanish, Language.French }) GUILang.LoadLanguage(language);
        run.Until(() => ended > 0);
        // All three events have come by the time the first is noticed, and the texts are those of
        // the last request.
        Assert.Equal((3, "Annuler"), (ended, GUIDictionaryKeys.PhraseKey_Cancel.Translate()));
        // Another second gives a late event or an older request the chance to show itself.
        run.Pass(1);
        Assert.Equal((3, true), (ended, GUILang.Ready));
    }

    /// <summary>
    /// The second text starts with the real SQLite file header, so it looks like a database until
    /// more than the header is read.
    /// </summary>
    [Theory]
    [InlineData("this is no database")]
    [InlineData("SQLite format 3\0 and then nothing")]
    public void Damaged_texts_are_copied_anew(string content)
    {
        // WriteAllText creates no folders, and no load has run yet in this test.
        Directory.CreateDirectory(Path.GetDirectoryName(CopyOfTexts)!);
        File.WriteAllText(CopyOfTexts, content);

        GUILang.LoadLanguage(Language.Spanish);
        // With a file already in place there is no copy to wait for, so the failure can be read
        // right after the call.
        Assert.Equal((true, false, 1), (GUILang.Failed, GUILang.Ready, ended));
        // Removing the damaged file is what makes the next load copy the texts again.
        Assert.False(File.Exists(CopyOfTexts));

        Load(Language.Spanish);
        Assert.Equal("Cancelar", GUIDictionaryKeys.PhraseKey_Cancel.Translate());
    }

    [Fact]
    public void Texts_that_cannot_be_had_leave_those_of_before()
    {
        Load(Language.German);
        File.WriteAllText(CopyOfTexts, "this is no database");
        GUILang.LoadLanguage(Language.Spanish);
        // The failed switch still raises its event, the second, but German stays loaded and Ready
        // stays true.
        Assert.Equal((Language.German, true, 2), (GUILang.CurrentLanguage, GUILang.Ready, ended));
        Assert.Equal("Deutsch", Language.German.GetPhraseKey().Translate());
    }

    [Theory]
    [InlineData("pt-BR", "pt", Language.Brazilian_Portuguese, false)]
    [InlineData("zh-Hant-TW", "zh", Language.Cantonese, false)]
    [InlineData("", "", Language.British_English, false)]
    [InlineData("", "uk", Language.Ukrainian, false)]
    [InlineData("", "xx", Language.British_English, true)]
    public void The_first_language_is_the_devices(string culture, string systemLanguage, Language expected, bool warns)
    {
        CultureInfo.CurrentUICulture = new CultureInfo(culture);
        Device.Facts = Device.Facts with { Language = systemLanguage };

        Assert.Equal(expected, GUILang.GetPlatformLanguage());
        // Compared in both directions, so rows that expect no warning fail if one is logged.
        Assert.Equal(warns, run.Entries.Any(entry => entry.Message.StartsWith("No key for this system's language")));
        Assert.Equal((long)expected, new UserProfileData().LanguageEnum);
    }

    /// <summary>
    /// Failed belongs in the condition: a load that cannot succeed would otherwise keep the run
    /// waiting for Ready.
    /// </summary>
    private void Load(Language language)
    {
        GUILang.LoadLanguage(language);
        run.Until(() => GUILang.Ready || GUILang.Failed);
    }
}
