/*
 * Runs the same checks on the phrase practice, the phrase video practice and the dialogue video
 * practice. Most tests open a practice through the helpers of PracticeRun, go through recording,
 * comparing and marking, and look at the current layout and at what can be heard. Reach brings a
 * run to a named stage of that course and GoBackHome leaves it from there, for the tests that stop
 * halfway. The last two theories call the choice of the next phrase and the scrolling directly,
 * without a run.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.audio;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.tasks;
using static GameType;
using static Norvi.Tests.Games.Practice.PracticeRun;

namespace Norvi.Tests.Games.Practice;

/// <summary>What holds in all three practices.</summary>
[Collection(ApplicationTests.Name)]
public sealed class PracticeTests
{
    public static TheoryData<GameType> Practices => [PhrasePractice, PhrasePracticeVideo, DialoguePracticeVideo];

    [Theory]
    [MemberData(nameof(Practices))]
    public void The_recording_is_heard_then_a_pause_then_the_model_and_only_then_it_can_be_marked(GameType game)
    {
        using var run = new GameRun();
        run.Open(game);
        // The callback runs while the recording is being made, when the model must be silent.
        run.Record(() => Assert.False(HearsModel));

        run.Until(() => HearsRecording, "The recording");
        Assert.True(run.App.Shows(Tick));
        // The wait also ends if the model starts over the recording. The time measured below is
        // then about zero, which is out of range, so an overlap fails the test.
        run.Until(() => !HearsRecording || HearsModel, "Its end");
        var ended = Clock.Now;
        run.Until(() => HearsModel, "The model");
        // The button takes a fifth of a second to come to rest before the pause.
        Assert.InRange(Clock.Now - ended, .7, .85);
        // Whichever comes first ends the wait. If a button becomes usable while the model still
        // speaks, the next assertion fails.
        run.Until(() => GameRun.CanUse(Tick) || GameRun.CanUse(Cross) || GameRun.CanUse("comparePhraseButton") || !HearsModel, "Its end");
        Assert.False(HearsModel);
        run.UntilUsable(Tick);
        Assert.Empty(run.App.Faults);
    }

    [Theory]
    [MemberData(nameof(Practices))]
    public void A_tick_leads_to_the_next_phrase_without_one_and_a_cross_to_the_same_also_after_a_restart(GameType game)
    {
        using var folder = new TemporaryFolder();
        List<string> keys;
        using (var run = new GameRun(folder.Path))
        {
            run.Open(game);
            keys = [.. State.PhraseKeys];
            run.Choose(1);
            run.Practise(Tick);
            // From phrase 1 the tick leads to 2. After phrase 0 is ticked below, the neighbour 1
            // already has a tick, so 2 is highlighted again.
            Assert.Equal([keys[2]], Highlighted);

            run.Choose(0);
            run.Practise(Tick);
            Assert.Equal([keys[2]], Highlighted);
            Assert.Equal(keys[..2], Ticked);
            // The helper returns the stored keys sorted, so the expected ones have to be sorted as
            // well.
            Assert.Equal(keys[..2].Order(), Stored(game));

            run.Choose(1);
            // The cross also takes back the tick that phrase 1 got before, which is why only
            // phrase 0 is still ticked, here and after the restart.
            run.Practise(Cross);
            run.Until(() => HearsModel, "The phrase once more");
            Assert.Equal([keys[1]], Highlighted);
            Assert.Equal([keys[0]], Ticked);
            // Three recordings have been made by now, and only one is kept.
            Assert.Equal(1, AudioManager.Instance.RecordingController.RecordingCount);
            run.GoBack();
            run.ExpectHome();
            Assert.False(Assert.Single(run.Results).Completed);
        }

        // The first run is disposed at the end of its block, before this one opens the same
        // folder. What it shows can only come from the disk.
        using var later = new GameRun(folder.Path);
        later.Open(game);
        Assert.Equal([keys[0]], Ticked);
    }

    [Theory]
    [MemberData(nameof(Practices))]
    public void A_tick_during_a_replay_moves_on_by_one(GameType game)
    {
        using var run = new GameRun();
        run.Open(game);
        // Index supplies how many phrases are done, 0 and then 1, so the place and the number of
        // answers are expected to be 1 and then 2.
        foreach (var (done, side) in new[] { "compareRecordingButton", "comparePhraseButton" }.Index())
        {
            run.Record();
            run.Use(side);
            run.Until(() => HearsModel || HearsRecording, "The replay");
            run.App.Click(Tick);
            // Eight seconds leave room for the interrupted replay to run out. If its end moved the
            // practice on as well, the place would be too high by one.
            run.App.Pass(8);
            Assert.Equal((done + 1, done + 1, false), (Place, run.Answers.Count, State.IsMarking));
        }
    }

    [Theory]
    [InlineData(PhrasePractice, Tick)]
    [InlineData(DialoguePracticeVideo, Cross)]
    public void A_double_click_on_a_mark_does_not_reach_what_comes_to_lie_there(GameType game, string mark)
    {
        using var run = new GameRun();
        run.Open(game);
        run.Practise(mark);
        // Practise returns two frames after the list is back, so this press comes about as early
        // as the second half of a double click. It must be ignored, while the same press half a
        // second later starts a recording.
        Assert.False(PressRecord());
        run.App.Pass(.5);
        Assert.True(PressRecord());

        bool PressRecord()
        {
            var point = run.App[GameRun.RecordButton].Rect.WorldRect.Center;
            run.App.Hold(point, true);
            run.App.Hold(point, false);
            return AudioManager.Instance.RecordingController.CurrentlyRecording;
        }
    }

    [Theory]
    [MemberData(nameof(Practices))]
    public void Another_shape_of_the_window_interrupts_nothing(GameType game)
    {
        using var run = new GameRun();
        run.Open(game);
        // The turns follow the course of a practice: first the model, the recording being made,
        // its replay and the model again, then each side replayed by its button.
        TurnWindow(() => HearsModel);
        run.Record(() => TurnWindow(() => AudioManager.Instance.RecordingController.CurrentlyRecording));
        TurnWindow(() => HearsRecording);
        TurnWindow(() => HearsModel);
        run.Use("comparePhraseButton");
        TurnWindow(() => HearsModel);
        run.Use("compareRecordingButton");
        TurnWindow(() => HearsRecording);
        run.UntilUsable("comparePhraseButton");
        Assert.Equal(0, Place);
        run.App.Click(Tick);
        run.UntilChoosing();
        Assert.Equal(1, Place);
        Assert.Empty(run.App.Faults);

        void TurnWindow(Func<bool> goesOn)
        {
            run.Until(goesOn, "What shall go on");
            var panel = Scene.Root.Find<PhrasePracticePanel>();
            // Width and height change places, so each call turns the window from landscape to
            // portrait or back.
            run.App.Resize((int)run.App.Host.PixelSize.Y, (int)run.App.Host.PixelSize.X);
            run.App.Frames(5);
            // A new panel shows that the layout was really rebuilt. Without this check the test
            // would also pass if the resize had no effect.
            Assert.NotSame(panel, Scene.Root.FindAll<PhrasePracticePanel>().Single());
            Assert.True(goesOn());
            Assert.False(LayoutManager.IsLoading);
        }
    }

    [Theory]
    [InlineData(PhrasePractice, "help recording comparing pausing marking autoplay")]
    [InlineData(PhrasePracticeVideo, "help listening recording comparing pausing marking")]
    [InlineData(DialoguePracticeVideo, "listening recording comparing pausing marking")]
    public void Nothing_stays_behind_wherever_and_however_it_is_left(GameType game, string stages)
    {
        using var run = new GameRun();
        // The start screen gets time to settle, so that routines of the start do not raise the
        // number against which leaks are measured.
        run.App.Pass(3);
        var routines = Routines.Count;
        // Each stage is reached twice in the same run, once to be left by going back and once by a
        // forwarded link. Anything left over from one pass would show in the next.
        foreach (var (stage, isBack) in stages.Split(' ').SelectMany(stage => new[] { (stage, true), (stage, false) }))
        {
            Reach(run, game, stage);
            if (isBack) GoBackHome(run, stage);
            else run.App.Host.Send(new LinkForwarded("?lang=3"));
            run.ExpectHome();
            // The stage is part of both tuples only so that a failure tells where it happened.
            Assert.Equal((stage, 0, false), (stage, AudioManager.Instance.RecordingController.RecordingCount, run.App.Host.KeepsAwake));
            Assert.True(Routines.Count <= routines, $"A routine is left of {stage}.");
            var decoders = Decoders.OfThisRun;
            // SpinUntil waits in real time, up to twenty seconds, and not by the application's
            // clock.
            Assert.True(SpinWait.SpinUntil(() => decoders.Running == 0, TimeSpan.FromSeconds(20)), $"A decoder is left of {stage}.");
        }
    }

    [Theory]
    [InlineData(PhrasePractice, "autoplay")]
    [InlineData(PhrasePracticeVideo, "recording")]
    [InlineData(DialoguePracticeVideo, "marking")]
    public void Closing_the_window_frees_microphone_and_screen(GameType game, string stage)
    {
        var run = new GameRun();
        // The headset is fetched before the run is disposed, since its state is checked only
        // afterwards.
        var headset = run.Headset;
        using (run)
        {
            Reach(run, game, stage);
            run.App.Close();
        }
        Assert.Equal((false, false), (headset.IsOpen, run.App.Host.KeepsAwake));
        Assert.Empty(run.App.Faults);
    }

    [Theory]
    [MemberData(nameof(Practices))]
    public void Without_a_microphone_the_phrases_can_still_be_heard(GameType game)
    {
        using var run = new GameRun();
        // The headset is unplugged before the practice opens, so the first phrase has to be heard
        // without it too.
        run.Headset.Unplug();
        run.Open(game);
        run.App.Click(GameRun.RecordButton);
        run.App.Pass(1);
        Assert.True(run.App.Sees("No Microphone Found"));
        run.App.Click("m_ButtonA");
        run.App.Pass(6);
        Assert.False(ModalManager.IsDisplayingModal);
        // After the dialog is closed the record button is usable again, so the failed attempt must
        // not leave the practice stuck in recording.
        Assert.True(GameRun.CanUse(GameRun.RecordButton));
        run.Choose(2);
        run.Until(() => HearsModel, "The phrase");
        Assert.Equal(2, Place);
    }

    [Theory]
    [InlineData("abcd", "", "d", 1, false, "a")]
    [InlineData("abcd", "", "a", -1, false, "d")]
    [InlineData("abcd", "c", "b", 1, false, "c")]
    [InlineData("abcd", "bc", "b", 1, true, "d")]
    [InlineData("abcd", "bcd", "b", 1, true, "a")]
    [InlineData("abcd", "abcd", "b", 1, true, "c")]
    [InlineData("abcd", "bcxy", "a", 1, true, "d")]
    public void The_next_phrase(string keys, string practised, string shown, int step, bool avoidsPractised, string expected)
    {
        // The keys form a ring. With "bc" practised, a step from b skips c and gives d; with "bcd"
        // it wraps round to a. If all four are practised there is nothing to skip to, and the
        // plain neighbour c is taken. Without avoidsPractised the ticks play no part.
        var layout = new DialoguePracticeVideoLayout(new GameContext(default, default, false), null);
        layout.SetPhraseKeys(keys.Select(char.ToString));
        layout.SetFinishedPhraseKeys(practised.Select(char.ToString));
        layout.SelectedPhraseIndex = layout.GetPhraseIndex(shown);
        Assert.Equal(expected, layout.GetNextPhraseKey(step, avoidsPractised));
        // Stored keys that the topic does not contain are not counted: "bcxy" against "abcd" gives
        // 2.
        Assert.Equal(practised.Intersect(keys).Count(), layout.FinishedPhraseCount);
    }

    /// <summary>
    /// The view shows 300 from the scrolled position, here mostly 100 to 400. Row 200 is in view,
    /// so nothing moves. Row 400 ends at 450 and needs 50 more, row 50 lies just above and gives
    /// 50, and the far row 600 goes to the top. Row 950 is held at the limit of 700, and a negative
    /// limit gives 0.
    /// </summary>
    [Theory]
    [InlineData(200, 100, 700, 100)]
    [InlineData(400, 100, 700, 150)]
    [InlineData(50, 100, 700, 50)]
    [InlineData(600, 100, 700, 600)]
    [InlineData(950, 100, 700, 700)]
    [InlineData(0, 0, -250, 0)]
    public void The_list_moves_by_a_row_to_a_neighbour_and_brings_a_far_row_to_the_top(float row, float scrolled, float most, float expected) =>
        Assert.Equal(expected, ScrollingPhraseList.ScrollFor(row, rowHeight: 50, viewHeight: 300, scrolled, most));

    private static void GoBackHome(GameRun run, string stage)
    {
        run.GoBack();
        // From these three stages a single step back already leaves the practice. From the others
        // it leads only to the list, and a second one is needed.
        if (stage is "help" or "listening" or "recording") return;
        run.App.Frames(2);
        // The first press leads to the list, and nothing more is said there.
        for (var end = Clock.Now + 4; Clock.Now < end; run.App.NextFrame()) Assert.Equal((stage, false, false), (stage, HearsModel, HearsRecording));
        Assert.True(GameRun.CanUse(GameRun.RecordButton) && !run.App.Host.KeepsAwake);
        run.GoBack();
    }

    private static void Reach(GameRun run, GameType game, string stage)
    {
        if (stage == "help")
        {
            run.Start(game);
            run.App.Until(() => run.App.Shows("StartGameButton"));
            return;
        }
        run.Open(game);
        switch (stage)
        {
            case "listening":
                return;
            case "autoplay":
                run.App.Click("autoPlayButton");
                Assert.True(run.App.Host.KeepsAwake);
                return;
            case "recording":
                run.App.Click(GameRun.RecordButton);
                run.App.Pass(1);
                Assert.True(run.Headset.IsOpen);
                return;
        }
        // The last three stages share one path and differ in where they stop: while the recording
        // is replayed, in the pause after it, or once the tick can be used.
        run.Record();
        run.Until(() => HearsRecording, "The recording");
        if (stage == "comparing") return;
        run.Until(() => !HearsRecording, "Its end");
        // The pause lasts at least .7 seconds, as the first test asserts, so .4 falls inside it,
        // before the model speaks.
        if (stage == "pausing") run.App.Pass(.4);
        else run.UntilUsable(Tick);
    }
}
