using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.events.game;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.tasks;

namespace Norvi.Tests.Games;

/// <summary>The whole application with an easy game on its way, and a learner who knows the words.</summary>
internal sealed class EasyGameRun : IDisposable
{
    private readonly IDisposableEventRegister events;
    private string? playing;

    public EasyGameRun(string? dataFolder = null, int width = 1280, int height = 800)
        : this(new TestApp(dataFolder, width: width, height: height))
    {
    }

    /// <param name="app">An application that has been started; it ends with this run.</param>
    public EasyGameRun(TestApp app)
    {
        App = app;
        App.UntilShown<BrowseActivity>();
        Dice.Seed(7);
        events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<AnswerGivenEvent>(Answers.Add);
        events.RegisterEventHandler<GameFinishedEvent>(Results.Add);
    }

    public TestApp App { get; }
    public List<AnswerGivenEvent> Answers { get; } = [];
    public List<GameFinishedEvent> Results { get; } = [];

    /// <summary>Recordings that were heard, by the names of their files.</summary>
    public List<string> Heard { get; } = [];

    public EasyGameActivity Game => (EasyGameActivity)ActivityManager.CurrentActivity!;

    public IEnumerable<ImageBox> Cards => Scene.Root.FindAll<ImageBox>();

    /// <summary>What the cards on the table stand for.</summary>
    public List<string> Table => [.. Cards.Select(card => card.AssociatedPhrase)];

    /// <summary>What speaks at the moment.</summary>
    public static AudioSource? Speaking =>
        Scene.Root.FindAll<AudioSource>().FirstOrDefault(source => source.IsPlaying && source.Clip?.Name.EndsWith(".mp3") == true);

    /// <summary>The one whose word stands on the screen.</summary>
    public ImageBox RightCard => Cards.Single(card => App.Texts.Contains(Game.GetTargetText(card.AssociatedPhrase)));

    /// <summary>Chooses the game, as the home screen does.</summary>
    public static void Begin(Language language = Language.French) =>
        GameUtility.SwitchToGame(GameType.EasyGame, new TopicContext(eActivityType.va, "animals", language)).RunWithoutAwait();

    /// <summary>Goes from the list of languages to the games of a topic.</summary>
    public void OpenGames(Language language)
    {
        Settle();
        App.Click($"language-{(int)language}");
        Settle();
        App.Click("topic-animals-va");
        Settle();
    }

    /// <summary>Waits until the present page has come to rest.</summary>
    public void Settle()
    {
        App.NextFrame();
        App.Until(() => !LayoutManager.IsLoading);
        App.Pass(1);
    }

    public void Start()
    {
        Begin();
        App.UntilShown<EasyGameActivity>();
    }

    public void GoBack() => App.Press(Key.Escape);

    public void PressStart() => App.Click("StartGameButton");

    /// <summary>Waits until a card can be picked.</summary>
    public void UntilAsked() => Until(() => ActivityManager.CurrentActivity is EasyGameActivity && Cards.Any(IsPickable), "A question");

    public void Pick(ImageBox card)
    {
        App.Click(ButtonOf(card).Object);
    }

    public void PickRight()
    {
        UntilAsked();
        Pick(RightCard);
    }

    public void PickWrong()
    {
        UntilAsked();
        Pick(Cards.First(card => card != RightCard && IsPickable(card)));
    }

    public void Until(Func<bool> condition, string what) => App.Until(
        () =>
        {
            Listen();
            return condition();
        },
        what: what);

    public void Dispose()
    {
        events.Dispose();
        App.Dispose();
    }

    public static bool IsPickable(ImageBox card) => ButtonOf(card) is { Interactable: true } button && button.Object.ActiveInHierarchy;

    private static Button ButtonOf(ImageBox card) => card.Object.Find<Button>(inactiveToo: true)!;

    private void Listen()
    {
        // Each playback gives its source another name.
        if (Speaking is not { } source || source.Name == playing) return;
        Heard.Add(Path.GetFileNameWithoutExtension(source.Clip!.Name));
        playing = source.Name;
    }
}
