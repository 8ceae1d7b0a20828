using System.Collections.ObjectModel;

namespace Norvi.app.database;

/// <summary>
/// The phrases of a topic, or the texts of the interface. <see cref="LoadData"/> copies them from their file into memory;
/// all questions are answered from there, so the file can be closed at once. Lookups hand out the records themselves.
/// </summary>
public sealed partial class PhraseDatabase
{
    private readonly List<CategoryItem> categories = [];
    private readonly List<CategoryPhraseItem> categoriesPhrases = [];
    private readonly OrderedDictionary<Language, LanguageDictionary> languages = [];
    private readonly Dictionary<Language, string> nativeLanguageStrings = [];

    public PhraseDatabase(ISQLiteDatabase sqliteDatabase)
    {
        ArgumentNullException.ThrowIfNull(sqliteDatabase);
        SQLiteDatabase = sqliteDatabase;
    }

    public PhraseDatabase(string databaseName)
    {
        ArgumentNullException.ThrowIfNull(databaseName);
        SQLiteDatabase = new SQLiteDatabase { ConnectionString = databaseName, DatabaseName = databaseName };
    }

    public ISQLiteDatabase SQLiteDatabase { get; }

    public int SchemaVersion { get; set; } = 1;

    public bool IsOpen => SQLiteDatabase.IsOpen;

    /// <summary>Opens the file. A fault is logged; whether it worked tells <see cref="IsOpen"/>.</summary>
    public void OpenDatabase()
    {
        if (IsOpen) return;
        if (SchemaVersion != 1)
        {
            Log.Error($"Attempt to open PhraseDatabase using SchemaVersion {SchemaVersion}, only SchemaVersion 1 is supported: {SQLiteDatabase.ConnectionString}");
            return;
        }

        try
        {
            SQLiteDatabase.Open();
        }
        catch (Exception fault)
        {
            Log.Exception(fault);
        }
    }

    public void CloseDatabase() => SQLiteDatabase.Close();

    public void ClearAllEntries()
    {
        categories.Clear();
        languages.Clear();
        categoriesPhrases.Clear();
    }

    /// <summary>Closes the file and forgets what was loaded.</summary>
    public void Destroy()
    {
        CloseDatabase();
        ClearAllEntries();
    }

    public ReadOnlyCollection<CategoryItem> GetCategories() => categories.AsReadOnly();

    public List<Language> GetLanguages() => [.. languages.Keys];

    /// <summary>The phrases of a category in their order.</summary>
    public List<string> GetPhraseKeys(string? zCategory) =>
        [.. categoriesPhrases.Where(phrase => phrase.CategoryCode == zCategory).Select(phrase => phrase.PhraseCode).OfType<string>()];

    public List<string> GetAllPhraseKeys() => [.. languages.Values.SelectMany(language => language.GetPhraseKeys()).Distinct()];

    public List<string> GetAllPhraseKeys(Language zLanguage) => Find(zLanguage)?.GetPhraseKeys() ?? [];

    public bool GetPhraseExclusion(Language language, string key) => Find(language)?.GetPhraseExclusion(key) == true;

    public PhraseData? GetPhraseData(Language language, string key) => Find(language)?.GetPhraseData(key);

    public Dictionary<GUIPhraseKey, PhraseData>? GetAllPhraseData(Language zLanguage) =>
        Find(zLanguage)?.GetAllPhraseData().ToDictionary(phrase => GUIPhraseKey.FromString(phrase.Key), phrase => phrase.Value);

    public VideoPhraseData? GetVideoPhraseData(Language zLanguage, string zKey) => Find(zLanguage)?.GetVideoPhraseData(zKey);

    /// <summary>The phrase whose clip begins next after the one of this phrase has ended.</summary>
    public VideoPhraseData? GetNextVideoPhraseData(Language zLanguage, string zKey) =>
        GetVideoPhraseData(zLanguage, zKey) is { } current
            ? GetAllVideoData(zLanguage)!.Values.Where(next => next.Start >= current.ActorEnd).MinBy(next => next.Start)
            : null;

    public OrderedDictionary<string, VideoPhraseData>? GetAllVideoData(Language zLanguage) => Find(zLanguage)?.GetAllVideoData();

    /// <summary>The dialogue in which the phrase is the question or the answer.</summary>
    public VideoDialogueData? GetVideoDialogueData(Language zLanguage, string zKey) => Find(zLanguage)?.GetVideoDialogueData(zKey);

    /// <summary>The dialogue that begins next after the one with this phrase has ended.</summary>
    public VideoDialogueData? GetNextVideoDialogueData(Language zLanguage, string zKey) =>
        GetVideoDialogueData(zLanguage, zKey) is { } current
            ? GetAllVideoDialogueData(zLanguage)!.Values.Where(next => next.Start >= current.Actor2End).MinBy(next => next.Start)
            : null;

    /// <summary>All dialogues by the keys of their questions.</summary>
    public OrderedDictionary<string, VideoDialogueData>? GetAllVideoDialogueData(Language zLanguage) =>
        Find(zLanguage)?.GetAllVideoDialogueData();

    public Dictionary<Language, string> GetAllLanguageNames() => new(nativeLanguageStrings);

    private LanguageDictionary? Find(Language language) => languages.GetValueOrDefault(language);
}
