/*
 * Plays the easy game from its start button to the score page, with right and wrong answers,
 * changes of the window and ways out at many moments. Tests drive the game through the shared run,
 * whose picks wait for a question first, and then look at the answers, the single result and the
 * faults of the application. Most of them end at the score page or at home, because a game that
 * waits for a lost motion or sound would never get there. The last one uses a game that fails when
 * asked for its score.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.events.game;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Games;

/// <summary>The easy game as a learner plays it.</summary>
[Collection(ApplicationTests.Name)]
public sealed class EasyGameTests : IDisposable
{
    private readonly GameRun run = new();

    private TestApp App => run.App;

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_game_without_a_mistake_is_worth_everything()
    {
        run.Start();
        run.PressStart();
        for (var round = 0; round < 10; round++)
        {
            run.UntilAsked();
            Assert.Equal(4, run.Table.Distinct().Count());
            run.PickRight();
        }
        // Kept in a variable because the score page soon takes its place as the current activity,
        // and its pictures are looked at again after that.
        var game = GameRun.EasyGame;
        Assert.Equal(4, game.loadedImageDictionary.Count);
        var result = Assert.Single(run.Results);
        Assert.Equal((true, 1f, 10), (result.Completed, result.ScoreSheet.Score, result.ScoreSheet.CorrectAnswers));
        Assert.Equal(Enumerable.Repeat(true, 10), run.Answers.Select(answer => answer.Correct));
        // Ten rounds ask for ten different phrases, so none is repeated.
        Assert.Equal(10, run.Answers.Select(answer => answer.PhraseKey).Distinct().Count());

        var layout = App.UntilShown<ScoreActivity>().ActivityLayout;
        Assert.Equal((1f, GameType.EasyGame, "animals"), (layout.Score, layout.CurrentGameActivity, layout.TopicLongCode));
        Assert.EndsWith("wdone.mp3", layout.WellDoneAudioKey);
        // The pictures of the last four cards are let go once the score page is shown.
        Assert.Empty(game.loadedImageDictionary);

        run.GoBack();
        App.UntilShown<BrowseActivity>();
        // Leaving the score page must not report the game a second time.
        Assert.Single(run.Results);
        Assert.Empty(App.Faults);
    }

    [Fact]
    public void A_wrong_card_is_crossed_and_stays_out_of_the_round()
    {
        run.Start();
        run.PressStart();
        run.PickWrong();
        run.UntilAsked();
        // A wrong card can't be picked again in its round, so four cards become three, and two
        // after the next mistake.
        Assert.Equal(3, run.Cards.Count(GameRun.IsPickable));
        // A window of another shape does not disturb the round.
        App.Resize(800, 1200);
        run.PickWrong();
        run.UntilAsked();
        Assert.Equal(2, run.Cards.Count(GameRun.IsPickable));
        for (var round = 0; round < 10; round++) run.PickRight();
        // The footer is brought up to date after the answer event, so the test has to wait for it.
        run.Until(() => GameRun.EasyGame.ActivityLayout.CorrectAnswerCount == 10, "The last answer in the footer");
        Assert.Equal(["10", "2"], Scene.Root.FindAll<IconCounter>().Select(counter => counter.Object.Find<Label>()!.Text));

        App.UntilShown<ScoreActivity>();
        var sheet = Assert.Single(run.Results).ScoreSheet;
        // Ten right answers among twelve picks are worth 10 / 12.
        Assert.Equal((10, 2, 10 / 12f), (sheet.CorrectAnswers, sheet.IncorrectAnswers, sheet.Score));
        Assert.Empty(App.Faults);
    }

    /// <summary>The cards wait for the ends of motions and sounds, and none may get lost when the screen is arranged anew.</summary>
    [Fact]
    public void A_window_that_changes_its_shape_at_any_moment_does_not_stop_the_game()
    {
        run.Start();
        run.PressStart();
        // The shape changes in each pass until the game is over, whatever it is doing at the time.
        for (var (moment, isTall) = (0, false); ActivityManager.CurrentActivity is EasyGameActivity; moment++)
        {
            isTall = !isTall;
            App.Resize(isTall ? 800 : 1280, isTall ? 1200 : 800);
            // Pauses run from 0.37 to 1.03 seconds in seven steps, so that the changes fall into
            // different moments of motions and sounds.
            App.Pass(0.37 + 0.11 * (moment % 7));
            // After the tenth answer nothing is left to pick, and waiting for another question
            // would fail.
            if (run.Cards.Any(GameRun.IsPickable) && run.Answers.Count < 10) run.PickRight();
            Assert.True(moment < 1000, "The game has come to a stop.");
        }
        App.UntilShown<ScoreActivity>();
        Assert.Equal(1, Assert.Single(run.Results).ScoreSheet.Score);
        Assert.Empty(App.Faults);
    }

    [Fact]
    public void A_card_that_is_picked_while_the_phrase_is_still_heard_counts_once()
    {
        run.Start();
        run.PressStart();
        run.UntilAsked();
        run.Until(() => GameRun.Speaking is not null, "The phrase that is asked for");
        // Cleared while the question sounds, so that the list begins with what is heard from here
        // on.
        run.Heard.Clear();
        // The right card is found by the word on the screen, so its phrase has to be read before
        // the pick.
        var asked = run.RightCard.AssociatedPhrase;
        run.PickRight();
        run.UntilAsked();

        Assert.Equal(1, run.Heard.Count(name => name.StartsWith("yes")));
        Assert.Equal(asked, run.Heard[0]);
        Assert.Single(run.Answers);
        // One pick leads one round on. Counted twice, it would have skipped a round.
        Assert.Equal(2, GameRun.EasyGame.ActivityLayout.RoundCount);
    }

    [Theory]
    [InlineData("help")]
    [InlineData("first card")]
    [InlineData("shuffle")]
    [InlineData("question")]
    [InlineData("feedback")]
    [InlineData("last answer")]
    public void Back_leads_home_from_every_phase(string phase)
    {
        var hasShuffled = false;
        using var events = EventQueue.CreateEventRegistry();
        // Once set, the flag stays set, even if the cards have turned up again before it is looked
        // at.
        events.RegisterEventHandler<ImageBoxAnimEvent>(reached => hasShuffled |= reached.ButtonID == ImageBoxAnimEvent.eAnimEventID.CardFlippedDown);
        run.Start();
        App.Until(() => App.Shows("StartGameButton"));
        if (phase != "help") run.PressStart();
        switch (phase)
        {
            case "first card":
                // Cards are on the table before they have a phrase, and the first key that is not
                // empty marks the first card.
                run.Until(() => run.Table.Exists(key => key.Length > 0), "The first card");
                break;
            case "shuffle":
                run.Until(() => hasShuffled, "The shuffle");
                break;
            case "question":
                run.UntilAsked();
                break;
            case "feedback":
                run.PickRight();
                run.Until(() => run.Heard.Exists(name => name.StartsWith("yes")), "Praise");
                break;
            case "last answer":
                // The last pick is followed by the way back at once, before the score page has
                // been waited for.
                for (var round = 0; round < 10; round++) run.PickRight();
                break;
        }

        run.GoBack();
        // Pressing twice must neither stop the way home nor report a second result.
        run.GoBack();
        run.ExpectHome();
        // Only the game with all ten answers counts as completed. The others still report one
        // result, even from the help page.
        Assert.Equal(phase == "last answer", Assert.Single(run.Results).Completed);
    }

    [Fact]
    public void Back_leads_home_from_every_moment_of_the_loading()
    {
        // Tries 14 moments, from 0 to 39 frames after the game has become the current activity.
        for (var frames = 0; frames < 40; frames += 3)
        {
            run.Results.Clear();
            GameRun.Begin();
            App.Until(() => ActivityManager.CurrentActivity is EasyGameActivity);
            App.Frames(frames);
            // Called on the activity itself, so it takes effect whether or not the page is ready
            // for a key.
            ActivityManager.CurrentActivity!.GoBack();
            run.ExpectHome();
            // Depending on how far the loading has come, the game reports one result or none, but
            // never two.
            Assert.InRange(run.Results.Count, 0, 1);
        }
    }

    [Fact]
    public void Back_leads_home_even_when_the_game_is_at_fault()
    {
        var layout = new EasyGameLayout(GameContext.GetContext(Language.British_English, Language.French, false), null);
        ActivityManager.SwitchToActivity<FaultyGame, EasyGameLayout>(layout, new TopicContext(eActivityType.va, "animals", Language.French));
        App.Until(() => App.Shows("StartGameButton"));
        run.GoBack();
        App.UntilShown<BrowseActivity>();
        // The error from the score is recorded once, and the home page is shown all the same.
        Assert.Contains("No score.", Assert.Single(App.Faults));
    }
}
