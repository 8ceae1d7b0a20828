/*
 * Plays the video games on a topic extracted into a temporary folder, so that each test can remove
 * timings or damage videos before the game loads them. The constructor creates the topic first and
 * then the run on the same folder, and Dispose goes the other way round. The scored games have two
 * passes: the learner speaks in all rounds, and then gives each recording a mark from one to five.
 * Tests shorten a game with KeepClips, record through Record and compare the marks with the
 * results.
 */
using Norvi.app.activities.browse;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Games;

/// <summary>The scored games on video, also with topics that lack something.</summary>
[Collection(ApplicationTests.Name)]
public sealed class VideoGameTests : IDisposable
{
    private readonly TemporaryFolder folder = new();
    private readonly TopicOnDisk topic;
    private readonly GameRun run;

    public VideoGameTests()
    {
        topic = new TopicOnDisk(folder.Path, hasVideos: true);
        run = new GameRun(folder.Path);
    }

    private TestApp App => run.App;

    public void Dispose()
    {
        // The application has files in the folder open, so it has to end before the folder is
        // deleted.
        run.Dispose();
        folder.Dispose();
    }

    [Theory]
    [InlineData(GameType.PhrasePracticeVideo)]
    [InlineData(GameType.DialoguePracticeVideo)]
    [InlineData(GameType.EasyVideoGame)]
    [InlineData(GameType.HardVideoGame)]
    [InlineData(GameType.RecallVideoGame)]
    public void Who_speaks_half_as_fast_as_the_actors_is_kept_whole(GameType game)
    {
        // The actor speaks from 1000 to 5000 milliseconds, thus four seconds. Half that speed
        // takes eight, and the recording must not be cut before then.
        topic.Query("UPDATE phrase_videodata SET start = 1000, actor_start = 1000, actor_end = 5000");
        // The two actors share the same four seconds, two each, so the same eight seconds are
        // expected of a dialogue.
        topic.Query("UPDATE dialogue_videodata SET start = 1000, actor1_start = 1000, actor1_end = 3000, actor2_start = 3000, actor2_end = 5000");
        _ = run.Headset;
        run.Enter(game);
        run.Record(() => App.Pass(8));
        Assert.InRange(GameRun.ClipOf(run.Recordings.Keys.Single())!.Length, 8, 9);
    }

    [Fact]
    public void Who_leaves_has_the_points_so_far_of_fifty()
    {
        run.Enter(GameType.EasyVideoGame);
        Record(10);
        // Three marks of five make 15 of the 50 points that ten rounds can give, thus .3. The
        // seven rounds without a mark count as nothing.
        for (var round = 0; round < 3; round++) run.Use("mark5");
        App.Pass(3);
        run.GoBack();
        run.ExpectHome();
        var result = Assert.Single(run.Results);
        Assert.Equal((false, .3f), (result.Completed, result.ScoreSheet.Score));
    }

    [Fact]
    public void Back_leads_home_from_every_moment_of_both_passes()
    {
        // Two clips keep the game short enough for the nine departures, a second apart, to fall
        // into the recording pass as well as the marking pass.
        KeepClips(2);
        for (var seconds = 0; seconds < 9; seconds++)
        {
            run.Enter(GameType.HardVideoGame);
            // Its faults are the phrases without a clip.
            App.Entries.Clear();
            for (var end = Clock.Now + seconds; Clock.Now < end; App.Pass(GameRun.Glance)) run.TryToAnswer();
            run.GoBack();
            run.ExpectHome();
        }
        Assert.Equal(Enumerable.Repeat(false, 9), run.Results.Select(result => result.Completed));
    }

    [Fact]
    public void A_topic_with_five_clips_has_five_rounds_and_each_mark_counts_by_its_distance_from_three()
    {
        KeepClips(5);
        run.Enter(GameType.HardVideoGame);
        Record(5);
        List<(int Right, int Wrong)> answers = [];
        for (var mark = 1; mark <= 5; mark++)
        {
            // Emptied before each mark, so that the counts belong to this mark alone.
            run.Answers.Clear();
            run.Use($"mark{mark}");
            answers.Add((run.Answers.Count(answer => answer.Correct), run.Answers.Count(answer => !answer.Correct)));
        }

        // Three is neutral and sends nothing. Each step below it sends one wrong answer and each
        // step above it one right answer, so a one gives two wrong and a five two right.
        Assert.Equal([(0, 2), (0, 1), (0, 0), (1, 0), (2, 0)], answers);
        // The marks 1 to 5 add up to 15 of 25 points. The score takes the marks themselves, not
        // the right and wrong answers.
        Assert.Equal((true, 15 / 25f), (Assert.Single(run.Results).Completed, run.Results[0].ScoreSheet.Score));
        Assert.Contains("have no timings", Assert.Single(App.Faults));
    }

    [Theory]
    [InlineData("comparePhraseButton")]
    [InlineData("compareRecordingButton")]
    public void No_mark_can_be_given_during_a_replay(string replay)
    {
        // One clip means one round, so a single five after the replay completes the game with the
        // full score.
        KeepClips(1);
        run.Enter(GameType.EasyVideoGame);
        Record(1);
        run.Use(replay);
        Assert.False(GameRun.CanUse("mark5"));
        Assert.Equal(1, run.PlayToTheEnd().Score);
    }

    [Theory]
    [InlineData(GameType.EasyVideoGame)]
    [InlineData(GameType.RecallVideoGame)]
    public void A_game_whose_video_cannot_be_played_can_still_be_finished(GameType game)
    {
        // The steps of the game must not depend on a video reaching its end, since here none can
        // be decoded.
        run.EnterWithoutDecoder(game);
        Assert.Equal(1, run.PlayToTheEnd().Score);
    }

    [Theory]
    [InlineData("overwritten")]
    [InlineData("cut off")]
    [InlineData("emptied")]
    [InlineData("unreadable")]
    public void A_damaged_video_is_brought_anew_before_the_game_begins(string damage)
    {
        var whole = File.ReadAllBytes(topic.VideoOf("phrase"));
        // Deleted first in each case, because a link cannot be created where a file exists.
        File.Delete(topic.VideoOf("phrase"));
        if (damage == "unreadable") File.CreateSymbolicLink(topic.VideoOf("phrase"), "nowhere");
        else File.WriteAllBytes(topic.VideoOf("phrase"), damage == "cut off" ? whole[..^100] : new byte[damage == "emptied" ? 0 : whole.Length]);
        run.Start(GameType.EasyVideoGame);
        Assert.Equal(whole, File.ReadAllBytes(topic.VideoOf("phrase")));
        Assert.Empty(run.App.Faults);
    }

    [Fact]
    public void A_dialogue_is_recalled_as_one_item_with_both_its_lines()
    {
        File.Delete(topic.VideoOf("phrase"));
        run.Enter(GameType.RecallVideoGame);
        run.UntilUsable(GameRun.RecordButton);
        Assert.Equal(4, Scene.Root.Find<IconCounter>()!.Count);
        // Read before the recording, while the card shows the question; afterwards the same label
        // shows the answer.
        var asked = CardText();
        run.Record();
        run.UntilUsable("yesButton");
        var shown = CardText();
        run.Use("yesButton");

        var question = Assert.Single(run.Answers).PhraseKey;
        Assert.Equal((Dialogue(language: 2), Dialogue(language: 3)), (asked, shown));
        // A dialogue in this game reports no current score, unlike a phrase in the recall game
        // without video.
        Assert.Null(run.Answers[0].CurrentScore);

        static string CardText() => Scene.Root.Find<VideoBox>()!.Object.FindAll<Label>().Single().Text;

        // The keys of both lines differ in their last character, so the key without it finds the
        // pair. Sorted by key, the lines are joined with an empty line between them, as on the
        // card.
        string Dialogue(int language) => string.Join("\n\n", topic.Query($"""
            SELECT source FROM phrases JOIN phrase_keys k ON k.id = key_id
            WHERE language_id = {language} AND phrase_key LIKE '{question[..^1]}%' ORDER BY phrase_key
            """));
    }

    [Theory]
    [InlineData(GameType.HardVideoGame)]
    [InlineData(GameType.RecallVideoGame)]
    public void A_topic_without_timings_says_so_and_leads_home(GameType game)
    {
        KeepClips(0);
        // Dialogues have timings of their own; with those left in place the game would still have
        // something to play.
        topic.Query("DELETE FROM dialogue_videodata");
        _ = run.Headset;
        // Begins without waiting for the first round, which does not come.
        GameRun.Begin(game: game);
        App.Until(() => App.Sees("Phrase Data Error"));
        App.Pass(1);
        App.Click("m_ButtonA");
        App.UntilShown<BrowseActivity>();
        Assert.Empty(run.Results);
    }

    /// <summary>
    /// Keeps the first clips of language 3 and deletes the rest, those of other languages included.
    /// Zero empties the table.
    /// </summary>
    private void KeepClips(int count) => topic.Query(
        $"DELETE FROM phrase_videodata WHERE id NOT IN (SELECT id FROM phrase_videodata WHERE language_id = 3 LIMIT {count})");

    private void Record(int rounds)
    {
        for (var round = 0; round < rounds; round++) run.Record();
    }
}
