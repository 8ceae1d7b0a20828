using System.Text.Json.Serialization;
using Norvi.util.webapi.platform;
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.app.ui.localization;

// Switching the language. Each attempt ends with one LocalizationDBLoadedEvent, well or badly. After a bad one the interface has the
// language and texts of before, if there were any.
public static partial class GUILang
{
    /// <summary>The folder in the cache that holds the copy of the texts.</summary>
    public const string LocalizationCacheDirectory = "localization";

    /// <summary>Inside an application package the database lies compressed.</summary>
    public static string LocalizationDbAssetName =>
        Folders.Shipped.Contains(".obb!") ? "GUILocalization.sqlite.gz" : "GUILocalization.sqlite";

    /// <summary>The last attempt found no texts that could be read, and there are none of before.</summary>
    public static bool Failed => State.Value.Failed;

    /// <summary>Why the last attempt could not copy the texts; null when it did.</summary>
    public static Exception? Fault => State.Value.Fault;

    public static bool Ready => !Failed && State.Value.Translations is not null;

    /// <summary>The order of all languages by their names in the interface's language; in English until its texts are there.</summary>
    public static LanguageOrdering LanguageOrder => State.Value.LanguageOrder;

    /// <summary>A language's name in itself, or null when it is not known.</summary>
    public static string? GetNativeLanguageString(Language zLanguage) => State.Value.NativeLanguageStrings.GetValueOrDefault(zLanguage);

    /// <summary>The interface language that suits the device.</summary>
    public static Language GetPlatformLanguage() => State.Value.PlatformLanguage.Value;

    /// <summary>
    /// Switches the interface to a language. One without texts gives way to the language of which it is a regional form, else to
    /// British English.
    /// </summary>
    public static void LoadLanguage(Language zLang) => LoadLanguage(zLang, needsTexts: true);

    /// <summary>For tools: writes the names that a phrase file has for the languages as text into the working folder.</summary>
    public static void CollectNativeLanguageStrings(PhraseDatabase? zDb)
    {
        if (zDb is null) return;
        State.Value.NativeLanguageStrings = zDb.GetAllLanguageNames();
        File.WriteAllText("nativelanguages.json", new JsonSerializer().Serialize(State.Value.NativeLanguageStrings));
    }

    internal static void LoadLanguage(Language language, bool needsTexts)
    {
        var state = State.Value;
        state.NeedsTexts = needsTexts;
        if (language == state.CurrentLanguage && Ready)
        {
            Log.Message($"switching GUI lang to {language} but that was already the active language, doing nothing");
            EventQueue.SendEvent(new LocalizationDBLoadedEvent());
            return;
        }

        if (state.Translations is { } shown) state.Previous = (state.CurrentLanguage, shown);
        state.CurrentLanguage = language;
        state.Translations = null;
        state.Failed = false;
        // Two copies at once would delete each other's file.
        if (++state.OpenAttempts > 1) return;
        AssetManager.Instance.Create<PhraseDatabase>(LocalizationDbAssetName, new EmbeddedPhraseDBAssets(), OnDbAssetReady, null);
    }

    private static Language FindPlatformLanguage()
    {
        if (LocaleInformation.GetLanguageForCurrentRegion() is var regional and not Language.Unknown) return regional;
        var code = Device.Facts.Language;
        if (SystemToNorvi.Map.TryGetValue(code, out var language)) return language;
        Log.Warning($"No key for this system's language in system map - system language :: {code}");
        return Language.British_English;
    }

    /// <summary>Reads the texts of the language that is wanted by now.</summary>
    private static void OnDbAssetReady(AssetCreated<PhraseDatabase> result)
    {
        var state = State.Value;
        state.Fault = result.Exception;
        if (result.Asset is { } database)
        {
            state.Failed = !LoadDatabase(database);
        }
        else
        {
            Log.Error("Localization database not created.");
            if (result.Exception is { } fault) AggregateException.ForInnerExceptions(fault, inner => Log.Exception(inner));
            state.Failed = true;
        }

        if (state.Failed) state.Translations = null;
        if (state is { Failed: true, Previous: var (language, texts) }) (state.CurrentLanguage, state.Translations, state.Failed) = (language, texts, false);
        if (Ready) state.Previous = null;
        var attempts = state.OpenAttempts;
        state.OpenAttempts = 0;
        for (; attempts > 0; attempts--) EventQueue.SendEvent(new LocalizationDBLoadedEvent());
        if (Ready)
            state.LanguageOrder = new LanguageOrdering(language => GetTranslation(language.GetPhraseKey()), Languages.GetCultureInfo(CurrentLanguage));
    }

    private static bool LoadDatabase(PhraseDatabase database)
    {
        try
        {
            database.OpenDatabase();
            if (database.IsOpen)
            {
                ReadTexts(database);
                LoadNativeLanguageStrings();
                return true;
            }
        }
        catch (Exception fault)
        {
            Log.Exception(fault, "reading the interface's texts");
        }
        finally
        {
            database.Destroy();
        }

        DeleteCopy();
        return false;
    }

    private static void ReadTexts(PhraseDatabase database)
    {
        var state = State.Value;
        if (!HasTexts(database, state.CurrentLanguage))
        {
            if (!state.NeedsTexts) return;
            state.CurrentLanguage = FindSubstitute(database, state.CurrentLanguage);
        }

        database.LoadData(true, state.CurrentLanguage);
        state.Translations = database.GetAllPhraseData(state.CurrentLanguage);
    }

    private static Language FindSubstitute(PhraseDatabase database, Language language)
    {
        var plain = LocaleInformation.GetLanguageWithoutRegion(language);
        if (HasTexts(database, plain)) return plain;
        Log.Warning($"The interface has no texts in {language}.");
        return Language.British_English;
    }

    private static bool HasTexts(PhraseDatabase database, Language language) =>
        database.SQLiteDatabase.SelectTableData($"SELECT 1 FROM phrases WHERE language_id = {(int)language} LIMIT 1").Count > 0;

    /// <summary>The next attempt shall copy the database anew.</summary>
    private static void DeleteCopy()
    {
        try
        {
            File.Delete(new EmbeddedPhraseDBAssets().GetPath(LocalizationDbAssetName));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Exception(fault);
        }
    }

    private static void LoadNativeLanguageStrings()
    {
        var names = State.Value.NativeLanguageStrings;
        if (names.Count > 0) return;
        try
        {
            var read = new JsonSerializer().Deserialize<NativeLanguageStrings>(Resources.Load<string>("nativelanguages"));
            foreach (var (language, name) in read?.Names ?? throw new InvalidDataException("The resource holds no names."))
                names.Add(language, name);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, "the languages' own names");
        }
    }

    private sealed record NativeLanguageStrings([property: JsonPropertyName("NativeLanguageStrings")] Dictionary<Language, string>? Names);
}
