/*
 * Fills the categories, the links between categories and phrases, and a LanguageDictionary for
 * each language from an open SQLite file. LoadData looks up which tables exist and reads them in
 * order of dependence: categories before the links that may point into them, phrase keys before
 * the phrases that refer to them, and phrases before the video timings attached to them. Rows are
 * read by column position, so the column order of the tables matters. Missing tables are passed
 * over, while certain empty ones end the load with an exception.
 */
using System.Globalization;

namespace Norvi.app.database;

// Reads the tables of a phrase file. There are files with a table of keys, and plain ones whose rows carry the keys themselves.
public sealed partial class PhraseDatabase
{
    /// <summary>
    /// Names the database in messages; the connection string serves when the name is null or empty.
    /// </summary>
    private string FileName => SQLiteDatabase.DatabaseName is { Length: > 0 } name ? name : SQLiteDatabase.ConnectionString;

    /// <summary>Reads the open file. Called again it adds what is not there yet.</summary>
    /// <param name="zComplexPhraseSetup">The rows of a plain file have a target text.</param>
    /// <param name="zLanguage">The one language to read; all for Unknown.</param>
    /// <exception cref="InvalidDataException">A table lacks rows that must be there.</exception>
    public void LoadData(bool zComplexPhraseSetup, Language zLanguage)
    {
        var tables = SQLiteDatabase.GetTableNames().ToHashSet();
        if (tables.Contains("categories")) LoadCategories();
        // Null marks a plain file, an empty dictionary a key table without rows. The two are
        // treated differently below.
        var phraseKeys = tables.Contains("phrase_keys") ? LoadPhraseKeys() : null;
        if (tables.Contains("categories_phrases") && categoriesPhrases.Count == 0 && categories.Count > 0)
        {
            LoadCategoriesPhrases();
            // An empty link table is an error just for a plain file; one with a key table may
            // leave it empty.
            if (phraseKeys is null && categoriesPhrases.Count == 0) throw NoRows("categories_phrases");
        }
        if (phraseKeys is { Count: 0 }) throw NoRows("phrase_keys");

        // A language that is already held is not read again.
        if (tables.Contains("phrases") && (languages.Count == 0 || !languages.ContainsKey(zLanguage)))
        {
            LoadPhrases(phraseKeys, zComplexPhraseSetup, zLanguage);
            // Counts the languages held from earlier calls too, so a later request for a language
            // without rows does not throw.
            if (languages.Count == 0) throw NoRows("phrases");
        }

        if (tables.Contains("exclusions")) LoadExclusions(zLanguage);
        // Taken after phrases and exclusions, since both can add languages.
        var heldLanguages = HeldLanguages(zLanguage);
        if (tables.Contains("phrase_videodata")) LoadVideoPhrases(heldLanguages);
        if (tables.Contains("dialogue_videodata")) LoadVideoDialogues(heldLanguages);
    }

    private void LoadCategories()
    {
        if (categories.Count == 0)
        {
            // The order matters beyond display: a link may name its category by position in this
            // list.
            foreach (var row in SQLiteDatabase.SelectTableData("SELECT * FROM categories ORDER BY sortorder;"))
                categories.Add(new CategoryItem(Integer(row[0]), Text(row[1]), Integer(row[2])));
        }

        // An unexpected count is reported but does not stop the load.
        if (categories.Count != 1) Log.Warning($"Table 'categories' contains {categories.Count} rows where 1 was expected: {FileName}");
    }

    private PhraseKeyDictionary LoadPhraseKeys()
    {
        var phraseKeys = new PhraseKeyDictionary();
        foreach (var row in SQLiteDatabase.ReadTableData("phrase_keys")) phraseKeys.AddPhraseKey(Integer(row[0]), Text(row[1]));
        return phraseKeys;
    }

    private void LoadCategoriesPhrases()
    {
        foreach (var row in SQLiteDatabase.SelectTableData("SELECT * FROM categories_phrases ORDER BY sortorder;"))
        {
            var phraseCode = Text(row[3]);
            // The second column holds either the category's code as text or a number, which is a
            // position counted from 0. With one category, 0 gives its code and 1 throws, saying
            // that 2 rows were expected.
            categoriesPhrases.Add(new CategoryPhraseItem(Integer(row[0]), Text(row[1]) ?? CodeAt(Integer(row[1]), phraseCode), Integer(row[2]), phraseCode));
        }

        // The sum is made as a long, so the largest int does not overflow in the message.
        string? CodeAt(int position, string? phraseCode) => position >= 0 && position < categories.Count
            ? categories[position].Code
            : throw new InvalidDataException($"Table 'categories' contains {categories.Count} rows where {position + 1L} was expected for category_phrase.phrase_code '{phraseCode}'");
    }

    private void LoadPhrases(PhraseKeyDictionary? phraseKeys, bool hasTarget, Language language)
    {
        foreach (var row in SQLiteDatabase.SelectTableData("SELECT * from phrases" + Only(language)))
        {
            var (id, number) = (Integer(row[0]), Integer(row[2]));
            if (!Enum.IsDefined((Language)number))
            {
                Log.Warning($"got unrecognized language ID {number} in phrase {id}");
                continue;
            }

            if (phraseKeys is null)
            {
                // With a target text, columns 3, 4 and 5 are source, target and transliteration.
                // Without one, column 3 serves as both source and target, and the transliteration
                // is in column 4.
                var target = hasTarget ? 4 : 3;
                GetOrAdd(number).AddPhrase(Text(row[1])!, Text(row[3]), Text(row[target]), Text(row[target + 1]));
            }
            else if (phraseKeys.GetPhraseKey(Integer(row[1]))?.Key is { } key)
            {
                // A phrase whose key is not in the file cannot be asked for.
                GetOrAdd(number).AddPhrase(key, Text(row[3]), Text(row[4]) ?? Text(row[3]), Text(row[5]));
            }
        }
    }

    private void LoadExclusions(Language language)
    {
        // Creates the language if it has no phrases yet. Repeated calls do no harm, because
        // exclusions are kept in a set.
        foreach (var row in SQLiteDatabase.SelectTableData("SELECT * from exclusions" + Only(language)))
            GetOrAdd(Integer(row[1])).AddPhraseExclusion(Text(row[2])!);
    }

    private void LoadVideoPhrases(string heldLanguages)
    {
        foreach (var row in SQLiteDatabase.SelectTableData("select * from phrase_videodata" + heldLanguages))
        {
            var number = Integer(row[2]);
            if (Find((Language)number) is not { } language)
            {
                Log.Warning($"got video phrase data for language ID {number} with no phrases, skipping it");
                continue;
            }

            // The key column may hold a number, for which Text would give null.
            var key = Convert.ToString(row[1], CultureInfo.InvariantCulture)!;
            // A key that is still unknown after the correction makes AddVideoData throw.
            if (language.Count > 0 && !language.HasPhrase(key)) key = GuessFixPrefix(key);
            language.AddVideoData(key, new VideoPhraseData(Seconds(row[3]), Seconds(row[4]), Seconds(row[5])));
        }
    }

    private void LoadVideoDialogues(string heldLanguages)
    {
        foreach (var row in SQLiteDatabase.SelectTableData("select * from dialogue_videodata" + heldLanguages))
        {
            var number = Integer(row[2]);
            if (Find((Language)number) is not { } language)
            {
                Log.Warning($"got video dialogue data for language ID {number} with no phrases, skipping it");
                continue;
            }

            var key = Text(row[1])!;
            if (!language.HasPhrase(key)) key = GuessFixPrefix(key);
            // For key t1_5, a phrase of that name is the question and t1_5a the response;
            // otherwise they are t1_5_1 and t1_5_2. The question has to exist as a phrase, while
            // the response is not checked.
            var (question, response) = language.HasPhrase(key) ? (key, key + "a") : (key + "_1", key + "_2");
            language.AddVideoDialogueData(question, new VideoDialogueData(
                Seconds(row[3]), Seconds(row[4]), Seconds(row[5]), Seconds(row[6]), Seconds(row[7]), question, response));
        }
    }

    /// <summary>Timings are at times kept under the code of another topic: gives a key the beginning that this file's keys have.</summary>
    private string GuessFixPrefix(string wrongKey)
    {
        // The pattern comes from the first language held, which need not be the one being read. If
        // it has no phrases, the key stays as it is.
        if (languages.Values.First().GetPhraseKeys() is not [var firstKey, ..]) return wrongKey;
        var rest = wrongKey.IndexOf('_');
        // With t1_1 as first key, t2_7_a becomes t1_7_a, and a key without an underscore becomes
        // t1.
        return firstKey.Split('_')[0] + (rest < 0 ? "" : wrongKey[rest..]);
    }

    private LanguageDictionary GetOrAdd(int number)
    {
        var language = (Language)number;
        if (!languages.TryGetValue(language, out var dictionary)) languages.Add(language, dictionary = new LanguageDictionary(language));
        return dictionary;
    }

    /// <summary>Only numbers of languages get into a statement.</summary>
    private static string Only(Language language) => language == Language.Unknown ? "" : $" where language_id = {(int)language}";

    /// <summary>
    /// For Unknown with languages 3 and 7 held, gives " where language_id in (3, 7)"; the leading
    /// space parts it from the table name. With none held there is no filter, and rows are read for
    /// any language.
    /// </summary>
    private string HeldLanguages(Language language) => language != Language.Unknown || languages.Count == 0
        ? Only(language)
        : $" where language_id in ({string.Join(", ", languages.Keys.Select(held => (int)held))})";

    /// <summary>
    /// A long outside the int range throws instead of wrapping round, and other values have to read
    /// as whole numbers or the parse throws.
    /// </summary>
    private static int Integer(object value) =>
        value is long number ? checked((int)number) : int.Parse(Convert.ToString(value, CultureInfo.InvariantCulture)!, CultureInfo.InvariantCulture);

    /// <summary>
    /// Null for anything but a string, numbers and database nulls included; callers use that to
    /// choose a fallback.
    /// </summary>
    private static string? Text(object value) => value as string;

    /// <summary>
    /// The cast comes before the division, so 1500 gives 1.5 and not 1.
    /// </summary>
    private static float Seconds(object milliseconds) => (float)Integer(milliseconds) / 1000;

    private InvalidDataException NoRows(string table) => new($"Table '{table}' contains 0 rows where at least 1 was expected: {FileName}");
}
