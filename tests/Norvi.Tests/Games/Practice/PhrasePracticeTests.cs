/*
 * Checks what is particular to the phrase practice: autoplay, the scrolling of its list, and
 * phrases that lack something. The constructor lays out a topic on disk, and each test starts its
 * GameRun on that folder. Changes to the database or the recordings come before the run is
 * created, so that the application finds them when it loads. xUnit creates the class anew for each
 * test, so such changes do not reach the next one.
 */
using Norvi.app.activities;
using Norvi.app.activities.game;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using static Norvi.Tests.Games.Practice.PracticeRun;

namespace Norvi.Tests.Games.Practice;

[Collection(ApplicationTests.Name)]
public sealed class PhrasePracticeTests : IDisposable
{
    private readonly TemporaryFolder folder = new();
    private readonly TopicOnDisk topic;

    public PhrasePracticeTests() => topic = new TopicOnDisk(folder.Path);

    public void Dispose() => folder.Dispose();

    [Fact]
    public void Autoplay_says_each_phrase_twice_and_goes_on_from_the_last_to_the_first()
    {
        using var run = new GameRun(folder.Path);
        run.Open(GameType.PhrasePractice);
        var (keys, game) = (topic.Keys, (PhrasePracticeActivity)ActivityManager.CurrentActivity!);
        // Up on the first phrase wraps round to the last. Two phrases have been heard by then, the
        // first one on opening and the last one now.
        run.App.Press(Key.Up);
        run.Until(() => run.Heard.Count == 2, "The last phrase");
        run.Heard.Clear();

        run.App.Click("autoPlayButton");
        // A third picture in the dictionary ends the wait early, and the comparison of what was
        // heard then fails. So autoplay may keep at most two pictures loaded while it moves
        // through the phrases.
        run.Until(() => game.loadedImageDictionary.Count > 2 || run.Heard.Count == 6, "Three phrases");
        Assert.Equal([keys[^1], keys[^1], keys[0], keys[0], keys[1], keys[1]], run.Heard);
        Assert.Same(game.loadedImageDictionary[keys[1]], Scene.Root.Find<ImageBox>()!.PhraseImage);

        run.Heard.Clear();
        // Autoplay continues after the button: from phrase 1 it goes back to phrase 0, says it
        // twice, and proceeds to phrase 1 again.
        run.App.Click("prevButton");
        run.Until(() => run.Heard.Count == 3, "The phrase before");
        Assert.Equal([keys[0], keys[0], keys[1]], run.Heard);
    }

    [Fact]
    public void The_keys_keep_the_phrase_on_show_in_view()
    {
        using var run = new GameRun(folder.Path, height: 600);
        run.Open(GameType.PhrasePractice);
        // As many presses as there are phrases lead once round the list, so the jump between the
        // last row and the first is covered in both directions.
        foreach (var key in Enumerable.Repeat(Key.Down, State.PhraseCount).Concat(Enumerable.Repeat(Key.Up, State.PhraseCount)))
        {
            run.App.Press(key);
            run.App.Pass(.5);
            var (row, view) = (run.App[$"phrase-{State.PhraseKey}"].Rect.WorldRect, run.App["ListArea"].Rect.WorldRect);
            // Both edges of the row must lie within the list area, so a row that is partly cut off
            // fails too.
            Assert.True(row.Y >= view.Y && row.Top <= view.Top, $"Row {Place} is out of view.");
        }
    }

    [Fact]
    public void What_a_phrase_lacks_is_left_out_and_the_rest_works()
    {
        var keys = topic.Keys;
        // Only the first phrase gets a transliteration, and only the second loses its slow
        // recording, so each is a counterexample for the other.
        topic.Query($"UPDATE phrases SET transliteration = 'shee-an' WHERE language_id = 3 AND key_id = (SELECT id FROM phrase_keys WHERE phrase_key = '{keys[0]}')");
        foreach (var slow in topic.Recordings.Where(file => file.EndsWith($"{keys[1]}-slow.mp3"))) File.Delete(slow);
        using var run = new GameRun(folder.Path);
        run.Open(GameType.PhrasePractice);
        Assert.True(run.App.Sees("shee-an"));
        run.App.Click("phrasePlayHalfSpeedButton");
        run.Until(() => run.Heard[^1] == $"{keys[0]}-slow", "The slow phrase");

        run.Choose(1);
        run.App.Pass(3);
        Assert.False(run.App.Sees("shee-an"));
        run.App.Click("phrasePlayHalfSpeedButton");
        run.App.Pass(1);
        // With the slow file gone, the last thing heard must be the phrase at normal speed,
        // without the "-slow" ending.
        Assert.Equal(keys[1], run.Heard[^1]);
        run.Practise(Tick);
        Assert.Equal(2, Place);
    }
}
