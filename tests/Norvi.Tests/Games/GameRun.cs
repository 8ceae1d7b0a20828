using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.audio;
using Norvi.app.events.game;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Media;
using Norvi.util.eventsystem;
using Norvi.util.tasks;

namespace Norvi.Tests.Games;

/// <summary>The whole application with a game on its way, and a learner who knows the words.</summary>
internal sealed class GameRun : IDisposable
{
    public const string RecordButton = "audioButton";

    /// <summary>Seconds from one look at the screen to the next.</summary>
    public const double Glance = .1;

    /// <summary>Seconds.</summary>
    private const int LongestGame = 1200;

    /// <summary>What a learner presses who is content with themselves.</summary>
    private static readonly string[] BestButtons = ["yesButton", "mark5", "continueButton"];

    private readonly IDisposableEventRegister events;
    private readonly Ear ear;
    private FedMicrophone? headset;

    public GameRun(string? dataFolder = null, int width = 1280, int height = 800)
        : this(new TestApp(dataFolder, width: width, height: height))
    {
    }

    /// <param name="app">An application that has been started; it ends with this run.</param>
    public GameRun(TestApp app)
    {
        App = app;
        App.UntilShown<BrowseActivity>();
        Dice.Seed(7);
        ear = Scene.Root.Add<Ear>();
        events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<AnswerGivenEvent>(Answers.Add);
        events.RegisterEventHandler<GameFinishedEvent>(Results.Add);
        events.RegisterEventHandler<AudioButtonEvent>(NoteRecording);
    }

    public TestApp App { get; }

    /// <summary>The learner plays with Tab and Space in place of the pointer.</summary>
    public bool UsesKeys { get; init; }

    public List<AnswerGivenEvent> Answers { get; } = [];
    public List<GameFinishedEvent> Results { get; } = [];

    /// <summary>Recordings that were heard, by the names of their files.</summary>
    public List<string> Heard => ear.Phrases;

    /// <summary>All else that was heard: sounds of the interface, and the learner's recordings.</summary>
    public List<string> Sounds => ear.Sounds;

    /// <summary>The learner's recordings by their names, each with the phrase of the card that it was made for, if that tells.</summary>
    public OrderedDictionary<string, string> Recordings { get; } = [];

    /// <summary>Plugged in when it is first needed.</summary>
    public FedMicrophone Headset => headset ??= FedMicrophone.Plug("Headset", Tone.Clip(1));

    public static EasyGameActivity EasyGame => (EasyGameActivity)ActivityManager.CurrentActivity!;

    public static bool IsPlaying => ActivityManager.CurrentActivity is IGame;

    public IEnumerable<ImageBox> Cards => Scene.Root.Find<ImageBoxPanel>()?.Object.FindAll<ImageBox>() ?? [];

    /// <summary>What the cards on the table stand for.</summary>
    public List<string> Table => [.. Cards.Select(card => card.AssociatedPhrase)];

    /// <summary>What speaks at the moment.</summary>
    public static AudioSource? Speaking =>
        Scene.Root.FindAll<AudioSource>().FirstOrDefault(source => source.IsPlaying && source.Clip?.Name.EndsWith(".mp3") == true);

    /// <summary>The one whose word stands on the screen, or else was heard last.</summary>
    public ImageBox RightCard => Cards.Single(card => ActivityManager.CurrentActivity switch
    {
        EasyGameActivity game => App.Texts.Contains(game.GetTargetText(card.AssociatedPhrase)),
        SpeakingGameActivity => card.AssociatedPhrase == Recordings.Single(made => ClipOf(made.Key) == ear.LastClip).Value,
        _ => card.AssociatedPhrase == Heard[^1],
    });

    /// <summary>Chooses the game, as the home screen does.</summary>
    public static void Begin(Language language = Language.French, GameType game = GameType.EasyGame) =>
        GameUtility.SwitchToGame(game, TopicOf(game, language)).RunWithoutAwait();

    public static TopicContext TopicOf(GameType game, Language language = Language.French) => new(
        GameTypeUtility.GetActivityType(game),
        GameTypeUtility.IsVideoGame(game) ? "shoppingvideo" : GameTypeUtility.IsQuiz(game) ? "quizone" : "animals",
        language);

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
    public void Settle() => App.Settle(seconds: 1);

    /// <summary>Goes to the help of a game.</summary>
    public void Start(GameType game = GameType.EasyGame, Language language = Language.French)
    {
        if (GameTypeUtility.RequiresMicrophone(game)) _ = Headset;
        Begin(language, game);
        App.Until(() => (ActivityManager.CurrentActivity as IGame)?.GameActivityType == game && !LayoutManager.IsLoading, what: $"{game}");
    }

    /// <summary>Goes into a game.</summary>
    public void Enter(GameType game)
    {
        Start(game);
        PressStart();
    }

    /// <summary>Goes into a video game from which the program that decodes videos is taken away when it is ready to begin.</summary>
    public void EnterWithoutDecoder(GameType game)
    {
        Start(game);
        Until(() => App.Shows("StartGameButton"), "The start button");
        Decoders.OfThisRun.Folders = [];
        PressStart();
    }

    /// <summary>Gives the right answers up to the score screen.</summary>
    /// <param name="meanwhile">What else happens before each look at the screen.</param>
    public ScoreLayout PlayToTheEnd(Action? meanwhile = null)
    {
        var results = Results.Count;
        for (var end = Clock.Now + LongestGame; Results.Count == results; App.Pass(Glance))
        {
            Assert.True(Clock.Now < end, $"The game has come to a stop. {string.Join(" | ", App.Faults)}");
            meanwhile?.Invoke();
            TryToAnswer();
        }
        return App.UntilShown<ScoreActivity>().ActivityLayout;
    }

    /// <summary>Does the right thing, if there is anything to do at the moment.</summary>
    public void TryToAnswer()
    {
        if (BestButtons.FirstOrDefault(CanUse) is { } button) Press(button);
        else if (CanUse(RecordButton)) Record();
        else if (Cards.Any(IsPickable)) Pick(RightCard);
    }

    /// <summary>Whether a button of the screen is there, and takes a press.</summary>
    public static bool CanUse(string name) => HasUsable(Scene.Root, name);

    public void UntilUsable(string name) => Until(() => CanUse(name), $"A usable \"{name}\"");

    /// <summary>Presses a button as soon as it can be used.</summary>
    public void Use(string name)
    {
        UntilUsable(name);
        Press(name);
    }

    /// <summary>Holds the record button for a second, as soon as it can be used.</summary>
    /// <param name="meanwhile">Happens halfway.</param>
    public void Record(Action? meanwhile = null)
    {
        UntilUsable(RecordButton);
        var point = App.PointAt(App[RecordButton]);
        Hold(true);
        App.Pass(.5);
        meanwhile?.Invoke();
        App.Pass(.5);
        Hold(false);
        App.Frames(2);

        void Hold(bool isDown)
        {
            if (UsesKeys) Press(RecordButton);
            else App.Hold(point, isDown);
        }
    }

    /// <summary>Nothing is left of the game, and nothing went wrong on the way.</summary>
    public void ExpectHome()
    {
        App.UntilShown<BrowseActivity>();
        App.Pass(3);
        Assert.IsType<BrowseActivity>(ActivityManager.CurrentActivity);
        Assert.DoesNotContain(Scene.Root.FindAll<AudioSource>(), source => source.IsPlaying);
        Assert.False(LayoutManager.CoreLayout!.IsHelp);
        Assert.False(headset is { IsOpen: true }, "The microphone is still open.");
        Assert.All(Recordings.Keys, name => Assert.Null(ClipOf(name)));
        Assert.Empty(App.Faults);
    }

    public void GoBack() => App.Press(Key.Escape);

    /// <summary>Goes back also where no key would be heard yet.</summary>
    public static void Leave() => ActivityManager.CurrentActivity!.GoBack();

    public void PressStart() => Press("StartGameButton");

    /// <summary>Waits until a card can be picked.</summary>
    public void UntilAsked() => Until(() => IsPlaying && Cards.Any(IsPickable), "A question");

    public void Pick(ImageBox card)
    {
        if (UsesKeys) PressByKeys(ButtonOf(card));
        else App.Click(ButtonOf(card).Object);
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

    public void Until(Func<bool> condition, string what) => App.Until(condition, what: what);

    public void Dispose()
    {
        events.Dispose();
        App.Dispose();
    }

    public static bool IsPickable(ImageBox card) => ButtonOf(card) is { Interactable: true } button && button.Object.ActiveInHierarchy;

    /// <summary>A recording of the learner, while it is kept.</summary>
    public static AudioClip? ClipOf(string name) => AudioManager.Instance.RecordingController.GetRecordedClip(name)?.RecordedClip;

    /// <summary>Asked in every frame, so it stays out of the pools of hidden widgets.</summary>
    private static bool HasUsable(SceneObject item, string name) => item.ActiveInHierarchy
        && (item.Name == name ? item.Get<Button>() is { Interactable: true } : item.Children.Any(child => HasUsable(child, name)));

    private static Button ButtonOf(ImageBox card) => card.Object.Find<Button>(inactiveToo: true)!;

    private void Press(string name)
    {
        Until(() => App.Shows(name), $"An object \"{name}\"");
        if (UsesKeys) PressByKeys(App[name].Find<Button>()!);
        else App.Click(name);
    }

    private void PressByKeys(Button button)
    {
        App.TabTo(button.Object);
        App.Press(Key.Space);
    }

    private void NoteRecording(AudioButtonEvent step)
    {
        if (step.ButtonID != AudioButtonEvent.eButtonID.RecordingFinished) return;
        Recordings[step.AudioClipGuid!] = Scene.Root.Descendants("selectedImageBox").FirstOrDefault()?.Get<ImageBox>()!.AssociatedPhrase ?? "";
    }

    private sealed class Ear : Component
    {
        private readonly HashSet<string> playbacks = [];

        public List<string> Phrases { get; } = [];
        public List<string> Sounds { get; } = [];
        public AudioClip? LastClip { get; private set; }

        protected override void OnLateUpdate()
        {
            foreach (var source in AudioManager.Instance.PlaybackController.Object.FindAll<AudioSource>())
            {
                // Each playback gives its source another name.
                if (!source.IsPlaying || source.Clip is not { Name: var name } || !playbacks.Add(source.Name)) continue;
                (name.EndsWith(".mp3") ? Phrases : Sounds).Add(Path.GetFileNameWithoutExtension(name));
                if (source.Output?.Name != AudioPlaybackController.GeneralOutputMixerGroupName) LastClip = source.Clip;
            }
        }
    }
}
