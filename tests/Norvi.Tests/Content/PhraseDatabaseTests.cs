/*
 * Runs PhraseDatabase against small SQLite files that each test writes as a script, and checks the
 * order of phrases, the fallbacks for missing texts, loading by language, the refusal of damaged
 * files and the matching of video timings. Open creates the tables and hands back a database that
 * is open but not loaded; LoadData then reads the rows into memory, from which the Get methods
 * answer. The scripts are joined from the constants, which stand for the layouts a file may have.
 */
using Norvi.app.database;
using Norvi.shared.models;
using Norvi.util.sqlite;
using static Norvi.shared.models.Language;

namespace Norvi.Tests.Content;

public sealed class PhraseDatabaseTests : IDisposable
{
    /// <summary>
    /// With this layout a phrase names its key by key_id, and the text of the key is in a table of
    /// its own. In Plain the row of the phrase has the text itself.
    /// </summary>
    private const string Keys = "CREATE TABLE phrase_keys(id, k); CREATE TABLE phrases(id, key_id, language_id, source, target, transliteration);";
    private const string Plain = "CREATE TABLE phrases(id, k, language_id, source, target, transliteration);";
    private const string Categories = """
        CREATE TABLE categories(id, code, sortorder); CREATE TABLE categories_phrases(id, category, sortorder, phrase);
        INSERT INTO categories VALUES (1, 'animals', 1);
        """;

    private const string Videos = """
        CREATE TABLE phrase_videodata(id, k, language_id, start, a, b); CREATE TABLE dialogue_videodata(id, k, language_id, start, a, b, c, d);
        """;

    /// <summary>
    /// GetTempFileName creates an empty file, which SQLite opens as a database without tables.
    /// </summary>
    private readonly string path = Path.GetTempFileName();
    private readonly List<PhraseDatabase> opened = [];

    public void Dispose()
    {
        // The databases go first, because Windows doesn't delete a file that is still open.
        opened.ForEach(database => database.Destroy());
        File.Delete(path);
    }

    /// <summary>
    /// Key 2 is defined twice and stays 'cat'. Its French rows are 1 and 3: row 1 puts it ahead of
    /// dog, row 3 gives the text 'matou'. The rows with language 999 and with the unlisted key 9
    /// are passed over without an error.
    /// </summary>
    [Fact]
    public void Phrases_come_in_the_order_of_their_first_rows_with_the_texts_of_their_last()
    {
        var database = Open(Keys + Categories + """
            INSERT INTO phrase_keys VALUES (1, 'dog'), (2, 'cat'), (2, 'overruled'), (3, 'cow');
            INSERT INTO phrases VALUES
                (1, 2, 3, 'chat', NULL, ''), (2, 1, 3, 'chien', '', NULL), (3, 2, 3, 'matou', NULL, 'x'),
                (4, 1, 4, 'Hund', 'Köter', NULL), (5, 3, 4, 'Kuh', NULL, NULL), (6, 1, 999, 'nowhere', NULL, NULL), (7, 9, 3, 'keyless', NULL, NULL);
            INSERT INTO categories_phrases VALUES (1, 'animals', 2, 'dog'), (2, 0, 1, 'cat'), (3, 'plants', 3, 'oak');
            """);
        // Unknown loads the languages that the file has, here French and German.
        database.LoadData(true, Unknown);
        // Closed before the first question, which shows that the answers come from memory.
        database.CloseDatabase();

        Assert.Equal([French, German], database.GetLanguages());
        Assert.Equal(["cat", "dog"], database.GetAllPhraseKeys(French));
        Assert.Equal(["cat", "dog", "cow"], database.GetAllPhraseKeys());
        // The category column may have the code 'animals' or the number 0, and both rows land in
        // the same category. Their sort orders 1 and 2 put cat before dog, and the row for
        // 'plants', which no category has, does no harm.
        Assert.Equal(["cat", "dog"], database.GetPhraseKeys("animals"));
        // The NULL target of row 3 comes back as its source text, while the empty target of dog in
        // the next line stays empty.
        Assert.Equal(("matou", "matou", "x"), Texts(database, French, "cat"));
        Assert.Equal(("chien", "", null), Texts(database, French, "dog"));
        Assert.Equal(("Hund", "Köter", null), Texts(database, German, "dog"));
        Assert.Null(database.GetPhraseData(Spanish, "dog"));
    }

    /// <summary>
    /// When targets aren't asked for, the source takes the place of the target and the
    /// transliteration is null, although the row has 'third'.
    /// </summary>
    [Theory]
    [InlineData(true, "source", null, "third")]
    [InlineData(false, "source", "source", null)]
    public void A_file_without_a_table_of_keys_has_them_in_its_rows(bool withTarget, string source, string? target, string? transliteration)
    {
        var database = Open(Plain + "INSERT INTO phrases VALUES (1, 'dog', 3, 'source', NULL, 'third')");
        database.LoadData(withTarget, French);

        Assert.Equal((source, target, transliteration), Texts(database, French, "dog"));
    }

    /// <summary>
    /// Each call adds a language to those already loaded. French a second time changes nothing, and
    /// Spanish, which has no rows, isn't listed afterwards.
    /// </summary>
    [Fact]
    public void Languages_are_added_one_by_one()
    {
        var database = Open(Plain + """
            CREATE TABLE exclusions(id, language_id, k);
            INSERT INTO exclusions VALUES (1, 3, 'dog'), (2, 4, 'cat');
            INSERT INTO phrases VALUES (1, 'dog', 3, 'chien', '', ''), (2, 'dog', 4, 'Hund', '', '');
            """);
        database.LoadData(true, French);
        Assert.Equal([French], database.GetLanguages());
        // Held on to for the comparison by reference below, which fails if loading French again
        // builds new objects.
        var kept = database.GetPhraseData(French, "dog");
        database.LoadData(true, German);
        database.LoadData(true, French);
        database.LoadData(true, Spanish);

        Assert.Equal([French, German], database.GetLanguages());
        Assert.Same(kept, database.GetPhraseData(French, "dog"));
        Assert.True(database.GetPhraseExclusion(French, "dog"));
        // The exclusion of 'cat' is for language 4, so it doesn't count for French.
        Assert.False(database.GetPhraseExclusion(French, "cat"));
    }

    /// <summary>
    /// An empty reason is part of every message, so those rows ask only for some exception. The
    /// third and fourth scripts have no phrases either, yet the complaint is about the categories,
    /// which are thus checked first. In the last two the timing is for 'a_2' while only 'a_1' is a
    /// phrase.
    /// </summary>
    [Theory]
    [InlineData(Keys, "Table 'phrase_keys' contains 0 rows")]
    [InlineData(Plain, "Table 'phrases' contains 0 rows")]
    [InlineData(Plain + Categories, "Table 'categories_phrases' contains 0 rows")]
    [InlineData(Plain + Categories + "INSERT INTO categories_phrases VALUES (1, 1, 1, 'dog')", "1 rows where 2 was expected for category_phrase.phrase_code 'dog'")]
    [InlineData(Plain + "INSERT INTO phrases VALUES (1, 'dog', NULL, '', '', '')", "")]
    [InlineData(Plain + "INSERT INTO phrases VALUES (1, 5, 3, '', '', '')", "")]
    [InlineData(Plain + Videos + "INSERT INTO phrases VALUES (1, 'a_1', 3, '', '', ''); INSERT INTO phrase_videodata VALUES (1, 'a_2', 3, 1, 2, 3)", "isn't in the database")]
    [InlineData(Plain + Videos + "INSERT INTO phrases VALUES (1, 'a_1', 3, '', '', ''); INSERT INTO dialogue_videodata VALUES (1, 'a_2', 3, 1, 2, 3, 4, 5)", "isn't in the database")]
    public void A_damaged_file_is_refused(string script, string reason)
    {
        var database = Open(script);

        // Open stands outside the assertion, so a script that doesn't run fails the test and can't
        // pass for a refusal.
        Assert.Contains(reason, Assert.ThrowsAny<Exception>(() => database.LoadData(true, Unknown)).Message);
    }

    /// <summary>
    /// Timings are matched by the numbers in the key and not by its prefix: 'xy_5_1' goes to the
    /// phrase aa_5_1, and 'bb_3' to aa_3. The German timing has no German phrase and is left out
    /// without an error.
    /// </summary>
    [Fact]
    public void Timings_find_their_phrases()
    {
        var database = Open(Plain + Videos + """
            INSERT INTO phrases VALUES (1, 'aa_1', 3, '', '', ''), (2, 'aa_3', 3, '', '', ''), (3, 'aa_5_1', 3, '', '', ''), (4, 'aa_5_2', 3, '', '', '');
            INSERT INTO phrase_videodata VALUES (1, 'aa_1', 3, 1000, 2000, 4000), (2, 'aa_3', 3, 9000, 9500, 9900), (3, 'xy_5_1', 3, 9000, 9500, 9900), (4, 'aa_1', 4, 0, 0, 0);
            INSERT INTO dialogue_videodata VALUES (1, 'bb_3', 3, 0, 1000, 2000, 3000, 4000), (2, 'aa_5', 3, 5000, 6000, 7000, 8000, 9000);
            """);
        database.LoadData(true, Unknown);

        var clip = database.GetVideoPhraseData(French, "aa_1")!;
        // The columns are milliseconds, and a thirtieth of a second is taken off at both ends:
        // 1000 becomes 1 + 1/30, 4000 becomes 4 - 1/30, and 2000 in between is exactly 2.
        Assert.Equal((1 + 1 / 30f, 2f, 4 - 1 / 30f), (clip.Start, clip.ActorStart, clip.ActorEnd));
        // Offsets outside the clip are held at its ends.
        Assert.Equal((clip.Start, clip.ActorEnd), (clip.OffsetFromStart(-1), clip.OffsetFromStart(9)));
        Assert.Same(database.GetVideoPhraseData(French, "aa_3"), database.GetNextVideoPhraseData(French, "aa_1"));
        // There is none after aa_3, although aa_5_1 has a clip as well; both of these start at
        // 9000.
        Assert.Null(database.GetNextVideoPhraseData(French, "aa_3"));
        Assert.Equal(["aa_1", "aa_3", "aa_5_1"], database.GetAllVideoData(French)!.Keys);

        // The letter at the end of 'aa_3a' is ignored in the search, and the dialogue is the one
        // of question aa_3.
        var dialogue = database.GetVideoDialogueData(French, "aa_3a")!;
        Assert.Equal("aa_3", dialogue.QuestionKey);
        Assert.Equal((1 / 30f, 4 - 1 / 30f), (dialogue.Start, dialogue.Actor2End));
        // The dialogue timed for 'aa_5' is found through its second phrase, aa_5_2.
        Assert.Same(database.GetVideoDialogueData(French, "aa_5_2"), database.GetNextVideoDialogueData(French, "aa_3"));
        Assert.Null(database.GetAllVideoData(German));
    }

    /// <summary>
    /// 3725.5 seconds are 1 hour, 2 minutes, 5 seconds and 50 hundredths. A negative time has no
    /// digits at all.
    /// </summary>
    [Theory]
    [InlineData(-0.5f, "--:--:--:--")]
    [InlineData(3725.5f, "01:02:05:50")]
    public void Times_are_written_for_people(float time, string text) => Assert.Equal(text, VideoPhraseData.FormatTime(time));

    private static (string?, string?, string?) Texts(PhraseDatabase database, Language language, string key)
    {
        var phrase = database.GetPhraseData(language, key)!;
        return (phrase.ScriptSource, phrase.ScriptTarget, phrase.Transliteration);
    }

    private PhraseDatabase Open(string script)
    {
        var database = new PhraseDatabase(new SQLiteDatabase { ConnectionString = path, DatabaseName = "test" });
        // Listed before it is opened, so that Dispose also destroys a database whose script fails.
        opened.Add(database);
        database.OpenDatabase();
        database.SQLiteDatabase.ExecuteSQL(script);
        return database;
    }
}
