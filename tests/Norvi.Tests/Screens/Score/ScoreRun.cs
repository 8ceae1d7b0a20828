/*
 * Starts the application and puts a made-up result on the score screen, so that tests needn't play
 * a game first. Result builds the layout, Begin starts the switch of screens, and Show also waits
 * for its end. Meanwhile two event handlers note when the dial is full and when each slide comes,
 * which lets tests measure the sequence by the application's clock.
 */
using Norvi.app.achievements;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.events.ui;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.tasks;

namespace Norvi.Tests.Screens;

/// <summary>The whole application, showing the result of a game that nobody has played.</summary>
internal sealed class ScoreRun : IDisposable
{
    private readonly IDisposableEventRegister events;

    public ScoreRun(string? dataFolder = null)
    {
        App = new TestApp(dataFolder);
        App.UntilShown<BrowseActivity>();
        events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<ScoreScreenAnimEvent>(_ => DialFilled = Clock.Now);
        events.RegisterEventHandler<SliderUpdateSlideEvent>(shown => Slides.Add((shown.m_SlideIndex, Clock.Now)));
    }

    public TestApp App { get; }

    /// <summary>When the dial came to rest.</summary>
    public double DialFilled { get; private set; }

    /// <summary>The slides that were shown, counted from 1, and when each came.</summary>
    public List<(int Number, double Time)> Slides { get; } = [];

    /// <summary>
    /// Every result is for the French va topic "animals" and has no achievements. Callers change
    /// the fields they care about before showing it.
    /// </summary>
    public static ScoreLayout Result(GameType game, float score, IForcedLayout? launcher = null) => new(launcher)
    {
        CurrentGameActivity = game,
        ActivityType = eActivityType.va,
        TopicLongCode = "animals",
        Language = Language.French,
        Score = score,
        PointScore = game.GameScoreToPointScore(score),
        WellDoneAudioKey = "wdone.mp3",
        Achievements = Task.FromResult<List<Achievement>>([]),
    };

    /// <summary>
    /// Returns while the switch is still under way, for tests in which the score screen is
    /// overtaken or never comes.
    /// </summary>
    public void Begin(ScoreLayout result) => ActivityManager
        .SwitchToActivity<ScoreActivity, ScoreLayout>(result, new TopicContext(result.ActivityType, result.TopicLongCode, result.Language))
        .RunWithoutAwait();

    public ScoreActivity Show(ScoreLayout result)
    {
        Begin(result);
        return App.UntilShown<ScoreActivity>();
    }

    /// <summary>
    /// Looks at all the slides noted so far, so it returns at once if that number has already come.
    /// </summary>
    public void UntilSlide(int number) => App.Until(() => Slides.Exists(slide => slide.Number == number), what: $"Slide {number}");

    /// <summary>The kinds of particles that are in the air.</summary>
    public static IEnumerable<string> Effects => Scene.Root.FindAll<Particles>().Where(particles => particles.Count > 0).Select(particles => particles.Object.Name);

    public void Dispose()
    {
        // The handlers go before the application, so nothing is noted while it shuts down.
        events.Dispose();
        App.Dispose();
    }
}
