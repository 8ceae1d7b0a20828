/*
 * Plays the hard, memory and quiz games through the running application and checks what is
 * counted, heard and shown when time runs out, a wrong card is picked or the learner leaves. A
 * test enters a game through the shared run, picks cards or lets time pass, and then reads the
 * results, sounds and answers that the run has gathered. The constructor also counts countdown
 * events, which tell a test how many times the clock has run out. Two tests go into games made for
 * testing by way of Begin. Each test has a run of its own, which Dispose ends.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.audio;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using CountdownEvent = Norvi.app.events.game.CountdownEvent;

namespace Norvi.Tests.Games;

/// <summary>The games whose boards grow: hard, memory and quiz.</summary>
[Collection(ApplicationTests.Name)]
public sealed class BoardGameTests : IDisposable
{
    /// <summary>
    /// Field initialisers run from top to bottom, so the run exists before the register is created,
    /// and Dispose takes them down the other way round.
    /// </summary>
    private readonly GameRun run = new();
    private readonly IDisposableEventRegister events = EventQueue.CreateEventRegistry();
    private int timeOuts;

    public BoardGameTests() => events.RegisterEventHandler<CountdownEvent>(_ => timeOuts++);

    private TestApp App => run.App;

    /// <summary>
    /// Looked up anew at each use, so it follows the screen that is shown now. A scene without a
    /// footer gives null, and the test fails where it is used.
    /// </summary>
    private static FooterBar Footer => Scene.Root.Find<FooterBar>()!;

    public void Dispose()
    {
        events.Dispose();
        run.Dispose();
    }

    /// <summary>
    /// The present question counts neither as answered nor as skipped. The hard game has 30
    /// questions: six answers and the present one leave 30 - 6 - 1 = 23, and no answer leaves 29.
    /// Memory and quiz have 55, so 54 are left.
    /// </summary>
    [Theory]
    [InlineData(GameType.HardGame, 0, false, 29)]
    [InlineData(GameType.HardGame, 6, true, 23)]
    [InlineData(GameType.MemoryGame, 0, false, 54)]
    [InlineData(GameType.QuizGame, 0, true, 54)]
    public void Who_leaves_has_skipped_the_questions_after_the_present_one(GameType game, int answers, bool hasBegun, int skipped)
    {
        if (hasBegun)
        {
            run.Enter(game);
            for (var answer = 0; answer < answers; answer++) run.PickRight();
            run.UntilAsked();
        }
        else
        {
            // Leaving from the help page, before the start, also takes one question off, as if the
            // first had been asked.
            GameRun.Begin(game: game);
            App.Until(() => LayoutManager.CoreLayout!.IsHelp);
        }
        GameRun.Leave();
        run.ExpectHome();
        var result = Assert.Single(run.Results);
        Assert.Equal((false, answers, skipped), (result.Completed, result.ScoreSheet.CorrectAnswers, result.ScoreSheet.SkippedAnswers));
    }

    [Fact]
    public void A_round_of_the_quiz_that_has_run_out_counts_once()
    {
        // No card is picked here, so the clock alone ends both rounds.
        run.Enter(GameType.QuizGame);
        run.Until(() => timeOuts == 2, "The end of the second round");
        run.GoBack();
        run.ExpectHome();
        // 55 is the whole quiz. A round that has run out and was then counted again on leaving
        // would give more, and a question still taken as open would give 54.
        Assert.Equal(55, Assert.Single(run.Results).ScoreSheet.SkippedAnswers);
    }

    /// <summary>
    /// The numbers are the footer's countdown time at each countdown event, ten in both cases.
    /// Answers and skipped questions together make 55: 0 + 55 for the quiz, 15 + 40 for memory.
    /// </summary>
    [Theory]
    [InlineData(GameType.QuizGame, new float[] { 3, 4, 5, 6, 7, 8, 9, 10, 11, 12 }, 0, 55)]
    [InlineData(GameType.MemoryGame, new float[] { 4, 5, 6, 8, 10, 8, 9, 10, 11, 12 }, 15, 40)]
    public void The_last_round_that_runs_out_ends_the_game(GameType game, float[] seconds, int answers, int skipped)
    {
        List<float> counted = [];
        // The footer is read inside the handler, because its time may already be another one when
        // the test goes on.
        events.RegisterEventHandler<CountdownEvent>(_ => counted.Add(Footer.CountdownTime));
        run.Enter(game);
        for (var answer = 0; answer < answers; answer++) run.PickRight();
        // The countdowns add up to 75 seconds for the quiz and 83 for memory, so 200 leaves room
        // for what is said and shown between them.
        App.UntilShown<ScoreActivity>(withinSeconds: 200);

        Assert.Equal(seconds, counted);
        Assert.Equal(game == GameType.MemoryGame ? 1 : 0, run.Sounds.Count(sound => sound == AudioPlaybackController.GameNextRound));
        var result = Assert.Single(run.Results);
        Assert.Equal((true, answers, skipped), (result.Completed, result.ScoreSheet.CorrectAnswers, result.ScoreSheet.SkippedAnswers));
        Assert.Empty(App.Faults);
    }

    [Theory]
    [InlineData(GameType.HardGame)]
    [InlineData(GameType.MemoryGame)]
    [InlineData(GameType.QuizGame)]
    public void A_wrong_card_says_its_phrase_and_stays_in_play(GameType game)
    {
        run.Enter(game);
        run.UntilAsked();
        // The question must be noted before the pick, since more recordings follow it.
        var asked = run.Heard[^1];
        run.PickWrong();
        run.UntilAsked();

        var wrong = Assert.Single(run.Answers);
        // The question, the phrase of the picked card, the refusal and the question again. Digits
        // 1 to 3 are cut from the end of each name, so that any numbered variant of "no" will do.
        Assert.Equal([asked, wrong.PhraseKey, "no", asked], run.Heard.Select(name => name.TrimEnd('1', '2', '3')));
        Assert.False(wrong.Correct);
        // Here the wrong card is not taken out of play: it can be picked again and bears no cross.
        Assert.All(run.Cards, card => Assert.True(GameRun.IsPickable(card)));
        Assert.False(App.Shows("m_ErrorCross"));
        Assert.Equal(game != GameType.MemoryGame, App.Shows("m_RawPhraseImage"));
        // The counters stand in the order right, wrong.
        Assert.Equal(["0", "1"], Scene.Root.FindAll<IconCounter>().Select(counter => counter.Object.Find<Label>()!.Text));
    }

    /// <summary>Cards that are remembered can be picked while the question is still heard, and that may end before the tick.</summary>
    [Fact]
    public void A_question_that_ends_after_its_answer_opens_no_card()
    {
        run.Enter(GameType.MemoryGame);
        run.UntilAsked();
        var question = GameRun.Speaking!;
        // The pick has to fall into the last fifth of a second of the recording, so that question
        // and answer end close together.
        run.Until(() => question.Clip!.Length - question.Time < .2, "The end of the question");
        run.PickRight();
        // Waits for either outcome, so that a card opened by mistake ends the wait at once and the
        // count below then fails.
        run.Until(() => run.Table.Count == 3 || run.Cards.Any(GameRun.IsPickable), "The next round");
        Assert.Equal(3, run.Table.Count);
    }

    [Fact]
    public void Time_stands_still_from_an_answer_to_the_end_of_the_next_question()
    {
        run.Enter(GameType.QuizGame);
        run.UntilAsked();
        // The first quiz round lasts 3 seconds, so 1.5 seconds leave about half of the bar, which
        // is the range checked at the end.
        App.Pass(1.5);
        run.PickWrong();
        var left = Footer.FillAmount;
        run.UntilAsked();
        // The wrong answer and the repeated question take far longer than the .02 of the bar that
        // may be lost here.
        Assert.InRange(Footer.FillAmount, left - .02, left);
        Assert.InRange(left, .4, .5);
    }

    [Fact]
    public void A_warning_that_was_held_ends_when_the_time_begins_anew()
    {
        run.Enter(GameType.MemoryGame);
        for (var answer = 0; answer < 15; answer++) run.PickRight();
        run.Until(() => run.Sounds.Contains(AudioPlaybackController.HardGameTimer), "The warning");
        // The wrong answer comes while the warning sounds, and the right one after it makes the
        // time begin anew with a full bar.
        run.PickWrong();
        run.PickRight();
        run.UntilAsked();
        App.NextFrame();

        Assert.InRange(Footer.FillAmount, .9, 1);
        Assert.DoesNotContain(Scene.Root.FindAll<AudioSource>(), source => source.IsPlaying);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_warning_ends_with_the_game(bool isHeld)
    {
        run.Enter(GameType.QuizGame);
        run.Until(() => run.Sounds.Contains(AudioPlaybackController.HardGameTimer), "The warning");
        // With a wrong answer the game is left while the warning is held, without one while it is
        // running.
        if (isHeld) run.PickWrong();
        run.GoBack();
        App.UntilShown<BrowseActivity>();
        Assert.DoesNotContain(Scene.Root.FindAll<AudioSource>(), source => source.IsPlaying);
    }

    [Fact]
    public void A_game_that_goes_on_after_a_wrong_answer_can_end_with_one()
    {
        Begin<OneTryGame>();
        for (var round = 0; round < 4; round++) run.PickRight();
        run.PickWrong();
        // Four right answers out of five are worth 4 / 5 = .8, and the wrong one is the last, so
        // the game counts as completed.
        Assert.Equal(.8f, App.UntilShown<ScoreActivity>().ActivityLayout.Score);
        var result = Assert.Single(run.Results);
        Assert.Equal((true, 4, 1), (result.Completed, result.ScoreSheet.CorrectAnswers, result.ScoreSheet.IncorrectAnswers));
    }

    [Fact]
    public void Every_card_comes_in_whenever_its_picture_arrives_or_fails()
    {
        Begin<LatePicturesGame>();
        run.UntilAsked();
        Assert.Equal(5, run.Cards.Count(GameRun.IsPickable));
        // The third card has no picture, yet it can be picked like the other four.
        Assert.Equal([true, true, false, true, true], run.Cards.Select(card => card.PhraseImage is not null));
        Assert.Contains(Assert.Single(run.Heard), run.Table);
    }

    /// <summary>Goes into a game that only the tests have.</summary>
    private static void Begin<TGame>() where TGame : StandardCardGameSubRoundActivity<HardGameLayout, HardGameUI>, new()
    {
        // The layout is built here by hand, because a game that only the tests have can't be
        // chosen by its game type.
        var layout = new HardGameLayout(GameContext.GetContext(Language.British_English, Language.French, false), null);
        ActivityManager.SwitchToActivity<TGame, HardGameLayout>(layout, GameRun.TopicOf(GameType.HardGame));
    }
}
