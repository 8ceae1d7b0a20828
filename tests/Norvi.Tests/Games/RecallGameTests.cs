/*
 * Plays the recall games through the real screens and checks the counter of phrases left, the
 * answers sent, the score sheets and the phrases remembered between games. Each test drives a
 * shared GameRun: it enters a game, records, marks the phrase with the yes or no button, and then
 * compares what the scene shows with what the run and UserAnswersManager have collected. Marks
 * outlive a game, so the order of games within a test matters. One test builds a RecallList
 * directly instead of going through the screens.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.events.game;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Games;

/// <summary>The two games in which the learner says phrases from memory.</summary>
[Collection(ApplicationTests.Name)]
public sealed class RecallGameTests : IDisposable
{
    private readonly GameRun run = new();

    /// <summary>
    /// The application belongs to the run and goes away with it, so it must not be used after
    /// Dispose.
    /// </summary>
    private TestApp App => run.App;

    /// <summary>What the counter says.</summary>
    private static int Left => Scene.Root.Find<IconCounter>()!.Count;

    public void Dispose() => run.Dispose();

    [Fact]
    public void What_was_recalled_in_an_earlier_game_counts_and_does_not_come_again()
    {
        run.Enter(GameType.RecallGame);
        // Twelve of the sixteen phrases are recalled here, which leaves four for the second game.
        for (var phrase = 0; phrase < 12; phrase++) Mark("yesButton");
        run.GoBack();
        run.ExpectHome();
        run.Enter(GameType.RecallGame);
        run.PlayToTheEnd();

        // Leaving after 12 of 16 gives .75. The second game starts from those twelve, so four more
        // right answers bring it to 1.
        Assert.Equal([.75f, 1], run.Results.Select(result => result.ScoreSheet.Score));
        // The current score sent with an answer does not yet include that answer: the thirteenth
        // carries 12/16 and the last 15/16, not 1.
        Assert.Equal<float?>([12 / 16f, 13 / 16f, 14 / 16f, 15 / 16f], run.Answers.Skip(12).Select(answer => answer.CurrentScore));
        Assert.Equal(16, run.Answers.DistinctBy(answer => answer.PhraseKey).Count());

        // A guest's marks are kept, but no score.
        Assert.Equal(0, UserScoresManager.GetGameScore(GameRun.TopicOf(GameType.RecallGame), GameType.RecallGame));

        // Who knows all begins anew.
        run.Enter(GameType.RecallGame);
        Assert.Equal(16, Left);
        // The marks are cleared when the game is entered with nothing left to ask, so the counter
        // is back at 16.
        Assert.Empty(Recalled(GameType.RecallGame));
    }

    [Fact]
    public void Marks_of_phrases_that_are_not_played_clear_no_others()
    {
        var topic = GameRun.TopicOf(GameType.RecallGame);
        Assert.Empty(Recalled(GameType.RecallGame));
        // Marks three phrases as recalled through the event queue, though the list below holds
        // just one of them.
        foreach (var key in (string[])["dog", "unicorn", "dragon"])
            EventQueue.SendEvent(new AnswerGivenEvent(topic.Language, topic.ActivityType, topic.TopicLongCode, GameType.RecallGame, key, true, true));

        var list = new RecallList(topic, ["dog", "cat"], most: 0);
        // One of the two phrases in the list is already recalled, so cat is next and the score is
        // 1/2. The count of three shows that the marks of unicorn and dragon survive, although
        // they are not in the list.
        Assert.Equal(("cat", .5f, 3), (list.Current, list.Score, Recalled(GameType.RecallGame).Count));
    }

    [Fact]
    public void A_cross_brings_another_phrase()
    {
        const GameType game = GameType.RecallGame;
        run.Enter(game);
        var all = Left;
        // Starts at 2 so that exactly two phrases remain, the smallest number that can still
        // alternate.
        for (var phrase = 2; phrase < all; phrase++) Mark("yesButton");
        run.Answers.Clear();
        for (var cross = 0; cross < 4; cross++) Mark("noButton");

        var keys = run.Answers.ConvertAll(answer => answer.PhraseKey);
        Assert.NotEqual(keys[0], keys[1]);
        // With two phrases left, four crosses must give the order a, b, a, b. A cross neither
        // lowers the counter nor adds a recalled phrase.
        Assert.Equal(keys[..2], keys[2..]);
        Assert.Equal((2, all - 2), (Left, Recalled(game).Count));
    }

    [Theory]
    [InlineData(GameType.RecallGame, "comparePhraseButton")]
    [InlineData(GameType.RecallGame, "compareRecordingButton")]
    [InlineData(GameType.RecallVideoGame, "comparePhraseButton")]
    [InlineData(GameType.RecallVideoGame, "compareRecordingButton")]
    public void A_mark_during_a_replay_moves_on_by_one(GameType game, string replay)
    {
        run.Enter(game);
        var all = Left;
        run.Record();
        run.Use(replay);
        // Long enough for the replay to have begun, so that the click falls into it.
        App.Pass(.2);
        App.Click("yesButton");
        // Gives the interrupted replay time to run out; if its end also moved the game on, the
        // counter would drop twice.
        App.Pass(8);

        Assert.Equal((all - 1, 1), (Left, run.Answers.Count));
        Assert.True(GameRun.CanUse(GameRun.RecordButton));
        Assert.False(GameRun.CanUse("yesButton"));
        Assert.Empty(App.Faults);
    }

    [Theory]
    [InlineData(GameType.RecallGame, 16)]
    [InlineData(GameType.RecallVideoGame, 16)]
    public void Reset_brings_the_help_and_all_phrases_also_during_a_recording(GameType game, int all)
    {
        run.Enter(game);
        Mark("yesButton");
        // Kept to tell the new activity from the old one, since waiting for the start button alone
        // would not prove that the game was replaced.
        var old = ActivityManager.CurrentActivity;
        // A click begins a recording that goes on by itself.
        run.Use(GameRun.RecordButton);
        App.Click("TopButton");
        App.Pass(.5);
        App.Click(Scene.Root.FindAll<Label>().Single(label => label.Text == "Reset").Object.FindUp<Button>()!.Object);
        App.Until(() => ActivityManager.CurrentActivity != old && App.Shows("StartGameButton"));
        run.PressStart();

        Assert.Equal(all, Left);
        Assert.Empty(Recalled(game));
        // A reset is not an early exit: the abandoned game must not hand in a score sheet.
        Assert.Empty(run.Results);
        // Marking once more proves that the recording cut off by the reset does not block the new
        // game.
        Mark("yesButton");
        run.GoBack();
        run.ExpectHome();
    }

    [Fact]
    public void Who_leaves_before_the_phrases_are_there_has_no_result()
    {
        GameRun.Begin(game: GameType.RecallGame);
        // The help appears before the phrases are loaded, so leaving at this moment meets a game
        // with nothing to score.
        App.Until(() => LayoutManager.CoreLayout!.IsHelp);
        GameRun.Leave();
        run.ExpectHome();
        Assert.Empty(run.Results);
    }

    [Theory]
    [InlineData(GameType.RecallGame)]
    [InlineData(GameType.RecallVideoGame)]
    [InlineData(GameType.HardVideoGame)]
    public void Who_learns_the_language_of_the_interface_is_not_shown_the_answer(GameType game)
    {
        foreach (var language in new[] { Language.French, Language.British_English })
        {
            run.Start(game, language);
            run.PressStart();
            run.UntilUsable(GameRun.RecordButton);
            // The layouts share no type used here, so each activity is matched by itself. Another
            // activity would give null phrases and make the test fail below.
            var (question, answer) = ActivityManager.CurrentActivity switch
            {
                RecallGameActivity recall => (recall.ActivityLayout.SourcePhrase, recall.ActivityLayout.TargetPhrase),
                RecallVideoGameActivity recall => (recall.ActivityLayout.SourcePhrase, recall.ActivityLayout.TargetPhrase),
                HardVideoGameActivity hard => (hard.ActivityLayout.SourcePhrase, hard.ActivityLayout.TargetPhrase),
                _ => default,
            };
            Assert.DoesNotContain(App.Texts, text => text.Contains(answer!));
            // The question is looked for just with French; for British English the test demands no
            // more than that the answer stays hidden.
            if (language == Language.French) Assert.Contains(App.Texts, text => text.StartsWith(question!));
            run.GoBack();
            App.UntilShown<BrowseActivity>();
        }
    }

    private static List<string> Recalled(GameType game)
    {
        var topic = GameRun.TopicOf(game);
        return [.. UserAnswersManager.GetRecalledPhrases(topic.Language, topic.ActivityType, topic.TopicLongCode)];
    }

    /// <summary>
    /// Records first because the yes and no buttons are closed until the phrase has been spoken.
    /// </summary>
    private void Mark(string button)
    {
        run.Record();
        run.Use(button);
    }
}
