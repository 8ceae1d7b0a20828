/*
 * Plays the speaking game, in which the learner first records five cards and is then asked to find
 * each recording among nine. The constructor enters the game, so each test begins in the recording
 * phase with the first card chosen. Tests choose cards and record through GameRun, and read the
 * selection from the layout of the current activity. The continue button divides the two phases
 * and opens once all five cards have a recording.
 */
using Norvi.app.activities;
using Norvi.app.activities.game;
using Norvi.app.audio;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Games;

[Collection(ApplicationTests.Name)]
public sealed class SpeakingGameTests : IDisposable
{
    private readonly GameRun run = new();

    public SpeakingGameTests() => run.Enter(GameType.SpeakingGame);

    private static SpeakingGameLayout State => ((SpeakingGameActivity)ActivityManager.CurrentActivity!).ActivityLayout;

    private static AudioRecordingController Recorder => AudioManager.Instance.RecordingController;

    public void Dispose() => run.Dispose();

    [Fact]
    public void Cards_can_be_recorded_in_any_order_and_again()
    {
        List<int> recorded = [];
        Choose(3);
        for (var recording = 0; recording < 3; recording++) RecordChosen();
        Choose(3);
        for (var recording = 0; recording < 3; recording++) RecordChosen();
        run.UntilUsable("continueButton");

        // The selection moves to the next card without a recording and wraps around: 3, 4, 0.
        // After card 3 is recorded again, 4 and 0 are passed over, so 1 and 2 follow.
        Assert.Equal([3, 4, 0, 3, 1, 2], recorded);
        // Six recordings were made for five cards. The first one has lost its clip because card 3
        // was recorded anew.
        Assert.Equal([false, true, true, true, true, true], run.Recordings.Keys.Select(name => GameRun.ClipOf(name) is not null));
        Assert.Equal(5, run.Cards.Count(GameRun.IsPickable));
        Assert.False(run.App.Shows("selectedImageBox"));

        void RecordChosen()
        {
            run.UntilUsable(GameRun.RecordButton);
            // Also holds before the sixth recording, when just four different cards are done.
            Assert.False(GameRun.CanUse("continueButton"));
            recorded.Add(State.SelectedButton);
            run.Record();
        }
    }

    [Fact]
    public void A_recording_that_is_heard_opens_nothing_for_the_next_card()
    {
        run.Record();
        Choose(0);
        run.Use("phrasePlayButton");
        run.App.Pass(.3);
        // Forgets what was heard so far, so that the check below sees just what follows the choice
        // of card 2.
        run.Heard.Clear();
        Choose(2);
        run.UntilUsable(GameRun.RecordButton);
        Assert.Equal([run.Table[2]], run.Heard);
        Assert.Null(GameRun.Speaking);
    }

    [Fact]
    public void Each_recording_is_asked_once_among_nine_and_wrong_cards_stay_out()
    {
        for (var recording = 0; recording < 5; recording++) run.Record();
        run.Use("continueButton");
        run.PickWrong();
        run.PickWrong();
        run.UntilAsked();
        // The two wrong cards of nine stay closed while the same question is open.
        Assert.Equal(7, run.Cards.Count(GameRun.IsPickable));

        for (var round = 0; round < 5; round++)
        {
            run.UntilAsked();
            Assert.Equal(9, run.Table.Distinct().Count());
            // At least two recorded cards lie on the table, so having been recorded does not give
            // the right one away.
            Assert.InRange(run.Table.Intersect(run.Recordings.Values).Count(), 2, 5);
            run.PickRight();
        }
        // Recording a card sends an answer too, so those are filtered out along with the wrong
        // picks.
        var asked = run.Answers.Where(answer => answer is { Correct: true, Recording: false }).Select(answer => answer.PhraseKey).ToList();
        Assert.Equal(run.Recordings.Values.Order(), asked.Order());
        // The card recorded last is still fresh in the ear and must not be asked first.
        Assert.NotEqual(run.Recordings.Values.Last(), asked[0]);
        // Five right answers and two wrong ones make 5/7.
        Assert.Equal(5 / 7f, Assert.Single(run.Results).ScoreSheet.Score);
    }

    [Fact]
    public void A_round_whose_recording_is_gone_can_still_be_answered()
    {
        for (var recording = 0; recording < 5; recording++) run.Record();
        run.UntilUsable("continueButton");
        // Removed after the continue button has opened, so the game goes into the questions
        // believing that it has five clips.
        foreach (var name in run.Recordings.Keys) Recorder.RemoveRecordedClip(name);
        run.Use("continueButton");
        run.Until(() => run.Cards.Count(GameRun.IsPickable) == 9, "The first question");
    }

    /// <summary>
    /// Waits for the record button first, so that a card is not picked while the game is still busy
    /// with the one before.
    /// </summary>
    private void Choose(int card)
    {
        run.UntilUsable(GameRun.RecordButton);
        run.Pick(run.Cards.ElementAt(card));
    }
}
