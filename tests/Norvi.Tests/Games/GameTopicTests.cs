/*
 * Plays games on a topic whose files have been changed on disk. Each test works on a TopicOnDisk
 * in a temporary folder, changes it first, and only then starts a GameRun on that folder, so the
 * application meets the damage when it loads. The run is declared with using inside the test and
 * so ends before Dispose gives up the folder. Checks rest on the events that the run collects, the
 * cards on the table and the faults of the application.
 */
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.events.game;
using Norvi.app.user;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Games;

/// <summary>Games with topics that are small, odd or damaged.</summary>
[Collection(ApplicationTests.Name)]
public sealed class GameTopicTests : IDisposable
{
    private readonly TemporaryFolder folder = new();
    private readonly TopicOnDisk topic;

    public GameTopicTests() => topic = new TopicOnDisk(folder.Path);

    public void Dispose() => folder.Dispose();

    /// <summary>
    /// Each fault must lead to the same dialog, then to the browse page, and the second start in
    /// the same run must reach a question. The test repairs nothing in between.
    /// </summary>
    [Theory]
    [InlineData("ten phrases")]
    [InlineData("no database")]
    [InlineData("a damaged database")]
    [InlineData("a newer database")]
    [InlineData("a word in place of a number")]
    [InlineData("an endless table")]
    [InlineData("no pictures")]
    public void A_topic_that_cannot_be_played_says_so_leads_home_and_plays_at_the_next_try(string fault)
    {
        switch (fault)
        {
            case "ten phrases":
                // One phrase too few: other tests here play with 11.
                topic.Keep(10);
                break;
            case "no database":
                File.Delete(topic.Database);
                break;
            case "a damaged database":
                File.WriteAllText(topic.Database, "These are no phrases. " + new string('?', 5000));
                break;
            case "a word in place of a number":
                topic.Query("UPDATE categories SET sortorder = 'first'");
                break;
            case "an endless table":
                // The view has the table's columns, but its recursion has no end and no row meets
                // n < 0, so a query on it neither yields a row nor finishes by itself.
                topic.Query("""
                    DROP TABLE categories;
                    CREATE VIEW categories AS WITH RECURSIVE numbers(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers)
                    SELECT n AS id, 'animals' AS code, n AS sortorder FROM numbers WHERE n < 0
                    """);
                break;
            case "no pictures":
                foreach (var key in topic.Keys) File.Delete(topic.PictureOf(key));
                break;
            case "a newer database":
                // Only the manifest changes; the database stays as it was. Replace looks for this
                // exact text, spacing included, and would leave a differently written manifest
                // untouched.
                File.WriteAllText(topic.Manifest, File.ReadAllText(topic.Manifest).Replace("\"dbVersion\": 1", "\"dbVersion\": 2"));
                break;
        }
        using var run = new GameRun(folder.Path);
        // An answer from before the failure. The count of 1 at the end shows that it was neither
        // lost nor counted twice, as no other answer is given in this test.
        EventQueue.SendEvent(new AnswerGivenEvent(Language.French, eActivityType.va, "animals", GameType.EasyGame, "dog", true, false));
        GameRun.Begin();
        run.App.Until(() => run.App.Shows("m_ButtonA"), what: "A dialog");
        run.App.Pass(1);
        Assert.Contains("Phrase Data Error", run.App.Texts);
        run.App.Click("m_ButtonA");
        run.App.UntilShown<BrowseActivity>();
        Assert.Empty(run.Results);

        run.Start();
        run.PressStart();
        run.UntilAsked();
        Assert.Equal(1, UserAnswersManager.GetRightAnswerPhraseCounts(Language.French, eActivityType.va, "animals")["dog"]);
    }

    [Fact]
    public void Pictures_that_are_missing_cost_neither_the_game_nor_what_the_learner_knows()
    {
        // Eleven phrases, of which six lose their pictures, leave five that can still be shown.
        topic.Keep(11);
        foreach (var key in topic.Keys.Take(6)) File.Delete(topic.PictureOf(key));
        using var run = new GameRun(folder.Path);
        // Count runs through the phrases, so they have been asked for before the answers below
        // arrive.
        _ = UserAnswersManager.GetPracticedPhrases(Language.French, eActivityType.va, "animals").Count();
        foreach (var key in topic.Keys)
            EventQueue.SendEvent(new AnswerGivenEvent(Language.French, eActivityType.va, "animals", GameType.EasyGame, key, true, false));

        run.Start();
        run.PressStart();
        for (var round = 0; round < 10; round++) run.PickRight();
        run.App.UntilShown<ScoreActivity>();
        // All 11 phrases still count as known, also the six that have no picture.
        Assert.Equal(11, UserAnswersManager.GetRightAnswerPhraseCounts(Language.French, eActivityType.va, "animals").Count(phrase => phrase.Value > 0));
        Assert.Equal(6, run.App.Faults.Count(fault => fault.StartsWith("Texture for phrase key")));
    }

    /// <summary>Once in a run. What is damaged after that counts as missing.</summary>
    [Fact]
    public void Damaged_pictures_are_brought_anew_before_the_game_begins()
    {
        // Cuts the last 2000 bytes off each picture, so the files exist but are incomplete. A
        // picture shorter than that would make the range throw.
        foreach (var key in topic.Keys) File.WriteAllBytes(topic.PictureOf(key), File.ReadAllBytes(topic.PictureOf(key))[..^2000]);
        using var run = new GameRun(folder.Path);
        Assert.Equal(4, PicturesOnTheTable());

        run.GoBack();
        run.App.UntilShown<BrowseActivity>();
        var damaged = topic.Keys.Take(6).ToList();
        foreach (var key in damaged) File.WriteAllText(topic.PictureOf(key), "nothing");
        // The table is still filled with four pictures, though six are now unreadable. The faults
        // counted next are exactly these six, so the first round of damage left none.
        Assert.Equal(4, PicturesOnTheTable());
        Assert.Equal(damaged.Count, run.App.Faults.Count(fault => fault.StartsWith("Texture for phrase key")));

        int PicturesOnTheTable()
        {
            run.Start();
            run.PressStart();
            run.UntilAsked();
            return run.Cards.Count(card => card.PhraseImage is not null);
        }
    }

    [Fact]
    public void What_a_bundle_lists_twice_is_there_once()
    {
        // The same picture under a second extension gives one phrase two files.
        File.Copy(topic.PictureOf("frog"), Path.ChangeExtension(topic.PictureOf("frog"), "png"));
        foreach (var file in topic.Recordings)
        {
            // Puts a second copy of each recording in a sibling folder. A recording outside a
            // folder named 003 would keep its path, and File.Copy would then fail on the existing
            // file.
            var copy = file.Replace($"{Path.DirectorySeparatorChar}003{Path.DirectorySeparatorChar}", $"{Path.DirectorySeparatorChar}copy{Path.DirectorySeparatorChar}");
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        using var run = new GameRun(folder.Path);
        run.Enter(GameType.EasyGame);
        run.PickRight();
        run.UntilAsked();
        Assert.Empty(run.App.Faults);
    }

    [Fact]
    public void No_text_lies_on_the_table_twice()
    {
        // Six of the eleven phrases get one text, which leaves 5 + 1 = 6 different texts for
        // tables of four cards.
        topic.Keep(11).Share("la bête", topic.Keys.Take(6));
        using var run = new GameRun(folder.Path);
        run.Start();
        run.PressStart();
        for (var round = 0; round < 10; round++)
        {
            run.UntilAsked();
            Assert.Equal(4, run.Table.Select(GameRun.EasyGame.GetTargetText).Distinct().Count());
            run.PickRight();
        }
        run.App.UntilShown<ScoreActivity>();
        Assert.Empty(run.App.Faults);
    }

    /// <summary>No sound can be read, and nobody praises.</summary>
    [Fact]
    public void A_game_goes_on_without_anything_to_hear()
    {
        foreach (var file in topic.Recordings) File.WriteAllText(file, "nothing");
        // The remaining recordings exist but cannot be read; those of praise are gone altogether,
        // so both kinds of silence are met.
        foreach (var file in topic.Recordings.Where(file => Path.GetFileName(file).StartsWith("yes"))) File.Delete(file);
        using var run = new GameRun(folder.Path);
        run.Start();
        run.PressStart();
        run.PickWrong();
        run.UntilAsked();
        Assert.False(run.App.Shows("speaking"));
        for (var round = 0; round < 10; round++) run.PickRight();
        run.App.UntilShown<ScoreActivity>();
        // One wrong answer and ten right ones make 10 of 11.
        Assert.Equal(10 / 11f, Assert.Single(run.Results).ScoreSheet.Score);
    }

    [Theory]
    [InlineData("f")]
    [InlineData("m")]
    public void One_voice_is_enough(string missing)
    {
        // The folder that holds a recording names its voice, so this removes one voice entirely.
        foreach (var file in topic.Recordings.Where(file => Path.GetFileName(Path.GetDirectoryName(file)) == missing)) File.Delete(file);
        using var run = new GameRun(folder.Path);
        run.Enter(GameType.HardGame);
        run.PickWrong();
        run.PlayToTheEnd();
        // This last recording is the 1 in the sum below; waiting for it makes the count final. The
        // 31 answers are the wrong one above and 30 right ones, so 31 * 3 + 1 = 94.
        run.Until(() => run.Heard[^1] == "wdone", "The praise on the score screen");

        // Each answer has its question, the phrase of its card, and "yes" or "no".
        Assert.Equal(31 * 3 + 1, run.Heard.Count);
        Assert.Empty(run.App.Faults);
    }

    /// <summary>
    /// The terms are the questions asked: 24 in the first game and 40 in the second. With six
    /// different texts among eleven phrases, the terms stop growing at 5.
    /// </summary>
    [Theory]
    [InlineData(GameType.HardGame, 4 + 5 + 5 + 5 + 5)]
    [InlineData(GameType.MemoryGame, 1 + 2 + 3 + 4 + 5 * 6)]
    public void Boards_grow_only_while_there_are_different_texts(GameType game, int questions)
    {
        topic.Keep(11).Share("la bête", topic.Keys.Take(6));
        using var run = new GameRun(folder.Path);
        run.Enter(game);
        // A score of 1 means no wrong answer, so no additional answer enters the count that
        // follows.
        Assert.Equal(1, run.PlayToTheEnd().Score);
        Assert.Equal(questions, run.Answers.Count);
        Assert.Empty(run.App.Faults);
    }

    [Fact]
    public void Time_runs_also_when_the_question_cannot_be_heard()
    {
        foreach (var file in topic.Recordings) File.WriteAllText(file, "nothing");
        using var run = new GameRun(folder.Path);
        // Start would pick the topic that belongs to a quiz; this gives the quiz the topic whose
        // recordings were spoiled above. PressStart waits for the button, so the switch needs no
        // wait of its own.
        GameUtility.SwitchToGame(GameType.QuizGame, GameRun.TopicOf(GameType.EasyGame));
        run.PressStart();
        run.UntilAsked();
        run.App.Click("phrasePlayButton");
        // Nobody answers, so only the running out of time can bring the score screen, and the
        // questions end up as skipped.
        run.App.UntilShown<ScoreActivity>(withinSeconds: 200);
        Assert.Equal(55, Assert.Single(run.Results).ScoreSheet.SkippedAnswers);
    }
}
