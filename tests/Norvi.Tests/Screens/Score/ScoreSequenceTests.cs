/*
 * Follows the score screen through dial, praise, celebration, achievements and recap, and checks
 * its timing, its failures and what remains after leaving it. ScoreRun shows the results and
 * records the slides with their times, and most checks read that record. The application starts
 * only when Run or App is first used, so a test can prepare the data folder before that.
 * AssertNothingIsLeft is the common end of the tests in which the sequence is cut short.
 */
using Norvi.app.achievements;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.activities.splash;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Screens;

/// <summary>What the learner sees after a game, from the dial to the recap.</summary>
[Collection(ApplicationTests.Name)]
public sealed class ScoreSequenceTests : IDisposable
{
    private readonly TemporaryFolder folder = new();
    private ScoreRun? started;

    /// <summary>
    /// The first use starts the application on the folder. Files that it should find at its start
    /// must be written before.
    /// </summary>
    private ScoreRun Run => started ??= new ScoreRun(folder.Path);

    private TestApp App => Run.App;

    /// <summary>
    /// The application is closed before its folder is removed. A test that never used Run has no
    /// application to close.
    /// </summary>
    public void Dispose()
    {
        started?.Dispose();
        folder.Dispose();
    }

    /// <summary>How a result is celebrated, how long that lasts, and which game comes next. Achievements that can't be told change nothing.</summary>
    [Theory]
    [InlineData(GameType.EasyGame, 0.69f, "none", null, 1000, GameType.SpeakingGame)]
    [InlineData(GameType.EasyGame, 0.7f, "failed", "m_Confetti", 2800, GameType.SpeakingGame)]
    [InlineData(GameType.HardGame, 1, "unknown", "m_Confetti", 2800, GameType.MemoryGame)]
    [InlineData(GameType.MemoryGame, 0.7f, "none", "m_FireworksShort", 3400, GameType.RecallGame)]
    [InlineData(GameType.RecallGame, 1, "endless", "m_FireworksShort", 3400, null)]
    [InlineData(GameType.QuizGame, 0.5f, "none", null, 1000, null)]
    [InlineData(GameType.PhrasePractice, 1, "none", null, 1000, GameType.EasyGame)]
    public void A_good_result_is_celebrated(GameType game, float score, string achievements, string? effect, int pause, GameType? next)
    {
        UserDataManager.UserProfileData.MuteUISounds = true;
        var result = ScoreRun.Result(game, score);
        // Without a praise clip, its length can't enter the pause that is measured below.
        result.WellDoneAudioKey = null;
        // Covers a task that has failed, no task at all and a task that never ends. The sequence
        // must neither stop nor wait for any of them, and each row expects the same pause as it
        // would without achievements.
        result.Achievements = achievements switch
        {
            "failed" => Task.FromException<List<Achievement>>(new InvalidDataException("no statistics")),
            "unknown" => null,
            "endless" => new TaskCompletionSource<List<Achievement>>().Task,
            _ => result.Achievements,
        };
        Run.Show(result);
        Assert.Equal(next is not null, App.Shows("gameNextButton"));
        if (next is not null) Assert.Equal(next, ScoreActivity.GetNextGameActivity(game));

        App.Until(() => Run.DialFilled > 0);
        App.Frames(3);
        Assert.Equal(effect is null ? [] : [effect], ScoreRun.Effects);
        Run.UntilSlide(2);
        // UntilSlide returns as soon as slide 2 is there, so the last entry is that slide. A pause
        // of 2800 means 2.8 seconds after the dial came to rest, give or take 0.05.
        Assert.Equal(pause / 1000.0, Run.Slides[^1].Time - Run.DialFilled, 0.05);
        Assert.True(App.Shows("gameEndRecapSlide"));
        Assert.Empty(App.Faults);
    }

    [Fact]
    public void Each_achievement_has_its_slide_and_its_sound()
    {
        var result = ScoreRun.Result(GameType.EasyGame, 0.5f);
        // Two achievements take slides 2 and 3, which moves the recap to slide 4.
        result.Achievements = Task.FromResult<List<Achievement>>([new(AchievementType.Game_Score_Under_50), new(AchievementType.Games_Completed_In_An_Hour_10)]);
        Run.Show(result);
        Run.UntilSlide(2);
        App.Frames(3);
        Assert.True(App.Sees("New Achievement!\nEngine Stall"));
        Assert.True(HasSound());
        Run.UntilSlide(3);
        App.Frames(3);
        Assert.True(App.Sees("New Achievement!\nSupersonic"));
        Assert.True(HasSound());
        Run.UntilSlide(4);
        Assert.True(App.Shows("gameEndRecapSlide"));
        // Pairs slides 2, 3 and 4 with slides 3 and 4. Zip stops at the shorter list, which leaves
        // two differences, 3 minus 2 and 4 minus 3, and each must round to 5.0 seconds.
        Assert.Equal([5, 5], Run.Slides.Skip(Run.Slides.Count - 3).Zip(Run.Slides.Skip(Run.Slides.Count - 2), (one, other) => Math.Round(other.Time - one.Time, 1)));
        Assert.Empty(App.Faults);

        static bool HasSound() => Scene.Root.FindAll<AudioSource>().Any(source => source.IsPlaying && source.Clip?.Name.Contains("Achievement") == true);
    }

    /// <summary>Praise that can't be had costs a line in the log, and no time.</summary>
    [Theory]
    [InlineData("damaged")]
    [InlineData("missing")]
    public void The_sequence_goes_on_without_praise(string praise)
    {
        // The recording is spoilt before Run is first used, so the application already starts with
        // the damaged or missing file.
        var recordings = new TopicOnDisk(folder.Path).Recordings.Where(file => Path.GetFileName(file) == "wdone.mp3");
        foreach (var file in recordings)
        {
            if (praise == "damaged") File.WriteAllText(file, "nothing");
            else File.Delete(file);
        }
        Run.Show(ScoreRun.Result(GameType.EasyGame, 1));
        Run.UntilSlide(2);
        Assert.Single(App.Faults);
    }

    [Theory]
    [InlineData("dial")]
    [InlineData("praise")]
    [InlineData("celebration")]
    [InlineData("achievement")]
    [InlineData("recap")]
    public void Back_leads_home_from_every_phase(string phase)
    {
        var result = ScoreRun.Result(GameType.MemoryGame, 1);
        result.Achievements = Task.FromResult<List<Achievement>>([new(AchievementType.Game_Score_100_Total_1)]);
        Run.Show(result);
        // For "dial" none of these conditions holds, and Escape comes as soon as the screen is
        // shown. The single achievement is slide 2 and the recap slide 3.
        if (phase == "praise") App.Until(() => GameRun.Speaking is not null, what: "Praise");
        if (phase == "celebration") App.Until(() => ScoreRun.Effects.Any(), what: "Fireworks");
        if (phase == "achievement") Run.UntilSlide(2);
        if (phase == "recap") Run.UntilSlide(3);

        if (phase == "recap") App.DeclineInvitation();
        App.Press(Key.Escape);
        App.UntilShown<BrowseActivity>();
        AssertNothingIsLeft();
    }

    [Fact]
    public void A_result_that_is_overtaken_by_another_screen_is_not_shown()
    {
        var result = ScoreRun.Result(GameType.MemoryGame, 1);
        var achievements = new TaskCompletionSource<List<Achievement>>();
        result.Achievements = achievements.Task;
        // Begin is used because Show would wait for a score screen that must not come. The
        // achievements are still pending when the browse screen takes over, and are delivered only
        // after it is there.
        Run.Begin(result);
        App.Frames(3);
        App.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>());
        achievements.SetResult([new(AchievementType.Game_Score_100_Total_1)]);
        AssertNothingIsLeft();
    }

    [Fact]
    public void Results_that_were_seen_leave_nothing_behind()
    {
        var counts = new List<(int Objects, int Registries)>();
        for (var round = 0; round < 6; round++)
        {
            Run.Show(ScoreRun.Result(GameType.EasyGame, 1));
            App.DeclineInvitation();
            App.Click("gameMenuButton");
            App.UntilShown<BrowseActivity>();
            App.Pass(1);
            counts.Add((CountBelow(Scene.Root), EventQueue.RegistryCount));
        }
        // The second round is the measure, because the first may create things that are made once
        // and then kept. From then on neither the objects in the scene nor the event registries
        // may grow.
        Assert.Equal(counts[1], counts[^1]);

        // Counts all descendants but not the item itself: a child with two children of its own
        // adds 3.
        static int CountBelow(SceneObject item) => item.Children.Sum(child => 1 + CountBelow(child));
    }

    /// <summary>The topic gets lost among the learner's scores before the recap asks for it.</summary>
    [Fact]
    public void Without_a_recap_the_buttons_come_all_the_same()
    {
        // This must precede the first use of Run. The stored scores know the language and the
        // activity but hold no topics.
        Directory.CreateDirectory(folder["localData"]);
        File.WriteAllText(
            Path.Combine(folder["localData"], "scores.txt"),
            """{ "LanguageScoreData": { "dictionary": { "3": { "ActivityScoreData": { "dictionary": { "va": {} } } } } } }""");
        var result = ScoreRun.Result(GameType.EasyGame, 0.5f);
        Run.Show(result);
        // The code is taken away after the screen has opened, so only the recap meets the null.
        // That costs one fault and slide 2, but the buttons must still work.
        result.TopicLongCode = null!;
        App.DeclineInvitation();
        App.Click("gameMenuButton");
        App.UntilShown<BrowseActivity>();
        Assert.DoesNotContain(Run.Slides, slide => slide.Number == 2);
        Assert.Single(App.Faults);
    }

    [Fact]
    public void A_result_that_cannot_be_shown_leads_to_the_error_panel()
    {
        // Show would wait in vain here, since this result never reaches the score screen.
        Run.Begin(ScoreRun.Result((GameType)99, 1));
        App.UntilShown<SplashActivity>();
    }

    /// <summary>
    /// The slides are counted before the wait and again after it, so a sequence that went on in the
    /// background would be noticed. Speech is checked both times, to catch praise that goes on as
    /// well as praise that starts late.
    /// </summary>
    private void AssertNothingIsLeft()
    {
        var slides = Run.Slides.Count;
        Assert.Null(GameRun.Speaking);
        App.Pass(20);
        Assert.IsType<BrowseActivity>(ActivityManager.CurrentActivity);
        Assert.Equal(slides, Run.Slides.Count);
        Assert.Null(GameRun.Speaking);
        Assert.Null(Scene.FindSingle<ScorePanel>());
        Assert.False(LayoutManager.CoreLayout!.GetParentForPanel(CorePanelLayout.ePanel.ActivityFooterBarLarge)!.ActiveSelf);
        Assert.Empty(App.Faults);
    }
}
