/*
 * Runs the same checks over many games: a flawless game, the look of a picked card, leaving at any
 * time, and microphones or loudspeakers that are missing. Each test enters a game through GameRun,
 * lets it play while time passes in small steps, and then reads the results, answers and faults
 * gathered by the run. The theories list the games with the numbers that differ between them, such
 * as the count of right answers or the seconds needed to see all phases. A new game has to be
 * added to each list that applies to it.
 */
using Norvi.app.activities.browse;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.Tests.Media;
using Norvi.Tests.Progress;

namespace Norvi.Tests.Games;

/// <summary>What holds for every game that gives points.</summary>
[Collection(ApplicationTests.Name)]
public sealed class WholeGameTests : IDisposable
{
    private readonly GameRun run = new();

    private TestApp App => run.App;

    public void Dispose() => run.Dispose();

    /// <summary>Each step waits for the end of a motion or a sound, and none may get lost when the screen is arranged anew.</summary>
    [Theory]
    [InlineData(GameType.HardGame, 30)]
    [InlineData(GameType.MemoryGame, 55)]
    [InlineData(GameType.QuizGame, 55)]
    [InlineData(GameType.SpeakingGame, 5)]
    [InlineData(GameType.RecallGame, 16)]
    [InlineData(GameType.EasyVideoGame, 20)]
    [InlineData(GameType.HardVideoGame, 20)]
    [InlineData(GameType.RecallVideoGame, 16)]
    public void A_game_without_a_mistake_is_worth_everything_whatever_the_window_does(GameType game, int rightAnswers)
    {
        App.Await(CatalogueFiles.Save(App.Await(CatalogueFiles.LoadShipped())!, LearnerFiles.Anna));
        LearnerFiles.SignIn(LearnerFiles.Anna);
        // The game needs the topics, which are ready some time after the sign-in.
        App.Until(() => TopicManager.Status == TopicManagerStatus.Initialized);
        run.Enter(game);
        var (changes, next) = (0, Clock.Now);
        // The callback runs again and again while the game plays, and returns at once until the
        // next change is due.
        var score = run.PlayToTheEnd(meanwhile: () =>
        {
            if (Clock.Now < next) return;
            // The first change makes the window tall, the second wide, and so on in turn.
            var isTall = ++changes % 2 == 1;
            App.Resize(isTall ? 800 : 1280, isTall ? 1200 : 800);
            App.Frames(3);
            // The pause varies from 0.37 to 2.23 seconds, so that the changes do not fall into
            // step with the game and hit different motions and sounds.
            next = Clock.Now + 0.37 + 0.31 * (changes % 7);
        });

        var result = Assert.Single(run.Results);
        Assert.Equal((true, 1f, 1f), (result.Completed, result.ScoreSheet.Score, score.Score));
        // The high score handed out with the result is the one from before this game, thus 0,
        // while the stored score is already 1.
        Assert.Equal((0f, 1f), (score.HighScore, UserScoresManager.GetGameScore(GameRun.TopicOf(game), game)));
        // Answers without a phrase key are left out, as they belong to no phrase.
        Assert.Equal(Enumerable.Repeat(true, rightAnswers), run.Answers.Where(answer => answer.PhraseKey != "").Select(answer => answer.Correct));
        // She is signed in, and there is no service to tell.
        Assert.All(App.Faults, fault => Assert.Contains("No host is configured", fault));
    }

    /// <summary>All but those of the memory game, which turn over instead.</summary>
    [Theory]
    [InlineData(GameType.EasyGame, true)]
    [InlineData(GameType.HardGame, true)]
    [InlineData(GameType.QuizGame, true)]
    [InlineData(GameType.SpeakingGame, true)]
    [InlineData(GameType.MemoryGame, false)]
    public void A_picked_card_shows_that_it_speaks_and_gets_its_cross_face_up(GameType game, bool showsSpeech)
    {
        run.Enter(game);
        // The speaking game has no cards to answer until all five are recorded.
        if (game == GameType.SpeakingGame)
        {
            for (var recording = 0; recording < 5; recording++) run.Record();
            run.Use("continueButton");
        }
        run.PickWrong();
        App.Pass(.1);
        // The wrong card is known from the last answer sent, whose key is that of the card picked.
        var picked = run.Cards.Single(card => card.AssociatedPhrase == run.Answers[^1].PhraseKey).Object;
        Assert.Equal(showsSpeech, Shows("speaking"));

        run.Until(() => Shows("m_ErrorCross"), "The cross");
        // The picture must be visible together with the cross, so a card that was turned over may
        // not hide it.
        Assert.True(Shows("m_RawPhraseImage"));
        Assert.False(Shows("speaking"));

        bool Shows(string part) => picked.Descendants(part).Any(TestScreen.IsVisible);
    }

    /// <param name="game">The game to leave.</param>
    /// <param name="seconds">Within so much time it has been through all its phases.</param>
    [Theory]
    [InlineData(GameType.HardGame, 22)]
    [InlineData(GameType.MemoryGame, 12)]
    [InlineData(GameType.QuizGame, 8)]
    [InlineData(GameType.SpeakingGame, 28)]
    [InlineData(GameType.RecallGame, 6)]
    [InlineData(GameType.RecallVideoGame, 7)]
    public void Back_leads_home_at_any_moment(GameType game, int seconds)
    {
        // Ten departures, from at once up to the full time. With 22 seconds the fourth one, moment
        // 3, leaves after about 7.3 seconds.
        for (var moment = 0; moment <= 9; moment++)
        {
            run.Results.Clear();
            run.Enter(game);
            // Answers are tried at each glance, because a game that is left waiting would not
            // reach its later phases.
            for (var end = Clock.Now + seconds * moment / 9.0; Clock.Now < end; App.Pass(GameRun.Glance)) run.TryToAnswer();
            run.GoBack();
            run.ExpectHome();
            // Even the longest stay must end before the game does, so the seconds may not be
            // raised beyond its length.
            Assert.False(Assert.Single(run.Results).Completed);
        }
    }

    [Theory]
    [InlineData(GameType.SpeakingGame, 5)]
    [InlineData(GameType.RecallGame, 0)]
    [InlineData(GameType.EasyVideoGame, 0)]
    [InlineData(GameType.RecallVideoGame, 0)]
    public void Back_while_recording_leaves_nothing_behind(GameType game, int skipped)
    {
        run.Enter(game);
        // Goes back from within the recording, before it has ended.
        run.Record(meanwhile: run.GoBack);
        run.ExpectHome();
        var sheet = Assert.Single(run.Results).ScoreSheet;
        // The speaking game counts its five unanswered questions as skipped; the other three
        // report none.
        Assert.Equal((0f, skipped), (sheet.Score, sheet.SkippedAnswers));
    }

    [Theory]
    [InlineData(GameType.PhrasePractice)]
    [InlineData(GameType.PhrasePracticeVideo)]
    [InlineData(GameType.DialoguePracticeVideo)]
    [InlineData(GameType.SpeakingGame)]
    [InlineData(GameType.RecallGame)]
    [InlineData(GameType.EasyVideoGame)]
    [InlineData(GameType.HardVideoGame)]
    [InlineData(GameType.RecallVideoGame)]
    public void Back_before_a_recording_has_begun_closes_the_microphone(GameType game)
    {
        run.Enter(game);
        run.UntilUsable(GameRun.RecordButton);
        // Presses the button and keeps it down. After .2 seconds the microphone is open, and the
        // departure comes in the middle of this start.
        App.Hold(App.PointAt(App[GameRun.RecordButton]), true);
        App.Pass(.2);
        Assert.True(run.Headset.IsOpen);
        run.GoBack();
        run.ExpectHome();
    }

    [Theory]
    [InlineData(GameType.SpeakingGame)]
    [InlineData(GameType.RecallGame)]
    [InlineData(GameType.HardVideoGame)]
    public void A_microphone_that_was_gone_costs_one_dialog_and_the_game_goes_on(GameType game)
    {
        run.Enter(game);
        run.Record();
        // The recall game asks for a mark before the next phrase can be recorded; the other two
        // move on by themselves.
        if (game == GameType.RecallGame) run.Use("yesButton");
        run.UntilUsable(GameRun.RecordButton);
        run.Headset.Unplug();
        run.Record();
        Assert.True(App.Sees("No Microphone Found"));
        App.Click("m_ButtonA");
        App.Pass(1);
        // The dialog must not return once it is closed, although there is still no microphone.
        Assert.False(ModalManager.IsDisplayingModal);

        FedMicrophone.Plug("Another", Tone.Clip(1));
        run.Record();
        // The attempt without a microphone leaves no clip. The first and the last remain, except
        // in the recall game, which has dropped the first after its mark.
        Assert.Equal(game == GameType.RecallGame ? 1 : 2, run.Recordings.Keys.Count(name => GameRun.ClipOf(name) is not null));
    }

    [Fact]
    public void Without_a_loudspeaker_the_first_game_of_a_run_says_so_and_can_be_played()
    {
        // Set before the first game starts, since that is when the missing loudspeaker is
        // reported.
        Sound.IsUnheard = true;
        run.Start();
        run.Until(() => App.Sees("No loudspeaker or headphones found"), "The dialog");
        App.Pass(1);
        App.Click("m_ButtonA");
        App.Pass(1);
        run.PressStart();
        run.PickRight();

        GameRun.Leave();
        App.UntilShown<BrowseActivity>();
        run.Enter(GameType.HardGame);
        run.PickRight();
        // The loudspeaker is still missing, but the dialog comes once in a run and not with each
        // game.
        Assert.False(ModalManager.IsDisplayingModal);
    }
}
