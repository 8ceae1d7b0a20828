/*
 * Leads one new learner through the account pages, the phrase book and the games in a single
 * window, and measures memory on the way. Run signs up first, then visits the pages, then hands
 * each activity to Play, which opens a topic, plays and comes back to the home screen. Play also
 * keeps the two highest memory figures, which Run compares with the limits only at the end, so
 * that one costly game does not cut the tour short.
 */
namespace Norvi.Walks;

/// <summary>A new learner's way through everything: all twelve activities to their ends, and the pages around them.</summary>
internal sealed class Tour(RealWindow window, MemoryWatch memory)
{
    public const double MostMegabytesAlone = 200;
    private const double MostMegabytesWithVideo = 250;

    private static readonly string[] PictureGames = ["PhrasePractice", "EasyGame", "SpeakingGame", "HardGame", "MemoryGame", "RecallGame"];
    /// <summary>
    /// The names that are also keys of Practices are played by a count of phrases, the others until
    /// they end by themselves.
    /// </summary>
    private static readonly string[] VideoGames = ["PhrasePracticeVideo", "DialoguePracticeVideo", "EasyVideoGame", "HardVideoGame", "RecallVideoGame"];

    /// <summary>They have no end of their own: these are their numbers of phrases.</summary>
    private static readonly Dictionary<string, int> Practices = new()
    {
        ["PhrasePractice"] = 16,
        ["PhrasePracticeVideo"] = 12,
        ["DialoguePracticeVideo"] = 4,
    };

    private readonly Learner learner = new(window);
    private double mostWithVideo;
    private double mostAlone;

    public static void Run(string folder)
    {
        using var window = new RealWindow(folder);
        using var memory = window.WatchMemory();
        new Tour(window, memory).Run();
    }

    private void Run()
    {
        Walk.Step("Sign up", learner.SignUp);
        Walk.Step("Keep a phrase", KeepPhrase);
        Walk.Step("Medals", LookAtMedals);
        Walk.Step("Settings", LookAtSettings);
        Walk.Step("Sign out and in", SignOutAndIn);
        Walk.Step("Stand still while a clip is looked for", StandStill);
        foreach (var game in VideoGames) Play(game, learner.OpenVideoTopic);
        foreach (var game in PictureGames) Play(game, () => learner.OpenTopic("starterwords"));
        Walk.Step("The path has moved on", () =>
        {
            learner.OpenPath("Getting started");
            // While either control is missing the difference is null, which fits no range, so the
            // wait goes on. With the topic at 402 and the button at 400 the difference is 2, and
            // the path is in its place.
            window.Until(view => view.Find("topic-fooddrink-va")?.X - view.Find("activeTopicButton")?.X is > -5 and < 5, "the second topic in the middle");
        });
        Play("QuizGame", learner.ChooseQuiz);
        Walk.Step("Close", window.Close);
        Console.WriteLine($"At most {mostAlone:0} MB at home, and {mostWithVideo:0} MB in a game with its video processes.");
        Walk.Expect(mostAlone < MostMegabytesAlone && mostWithVideo < MostMegabytesWithVideo, "That is too much memory.");
    }

    private void KeepPhrase()
    {
        const string cat = "phrase-animals-cat";
        learner.OpenLanguage(Learner.French);
        window.Click("m_GoToPhraseBookButton", view => view.Find("inputField") is not null, "the phrase book");
        learner.Fill("inputField", "cat");
        // The list changes after typing, so the card must first come to rest; only then is the
        // view below worth taking.
        window.UntilUsable(cat);
        // Several controls may bear the phrase's key, and a click by name would take the first.
        // Asking for both names picks the button within the cat's own card.
        window.Click(window.Look().Controls.First(control => control.Is(cat) && control.Is("m_ButtonA")));
        window.Click("My Phrases");
        window.Until(view => view.Controls.Exists(control => control.Is(cat) && control.Is("m_DragPad")), "the cat among the kept phrases");
        window.Click("CloseButton", view => view.Find("inputField") is null, "the page below");
    }

    private void LookAtMedals()
    {
        learner.OpenLanguage(Learner.French);
        window.Click("ProgressBar", view => view.Screen == "AchievementsActivity", "the medals");
        window.UntilSeen("Liftoff");
    }

    private void LookAtSettings()
    {
        // Each way is a row of buttons pressed one after another from a freshly opened settings
        // page, so the last two pass through the account details again.
        string[][] ways =
        [
            ["chooseSourceLanguageButton"], ["aboutButton"], ["editAccountDetailsButton"],
            ["editAccountDetailsButton", "changeEmailButton"], ["editAccountDetailsButton", "changePasswordButton"],
        ];
        foreach (var way in ways)
        {
            OpenSettings();
            foreach (var button in way) Follow(button);
        }
    }

    private void SignOutAndIn()
    {
        OpenSettings();
        Follow("signOutButton");
        // The login button is looked for on the languages page, whatever page signing out has led
        // to.
        learner.GoToLanguages();
        Follow("loginButton");
        Follow("goToEmailLoginButton");
        learner.Fill("emailInputField", Learner.Email);
        learner.Fill("passwordInputField", Learner.Password);
        window.Press("Return");
        Walk.Expect(window.UntilShown(Learner.Home).Find("loginButton") is null, "Nobody is signed in.");
    }

    private void StandStill()
    {
        const string play = "phrasePlayButton";
        learner.OpenVideoTopic();
        learner.Start("PhrasePracticeVideo");
        window.UntilUsable(play);
        // Noted before the click, so that a decoder which was already running is not taken for the
        // new one.
        var known = Decoders();
        window.Click(play);
        window.Until(_ => Decoders().Except(known).Any(), "a new decoder");
        // The stop signal goes to the program alone, so the new decoder runs on while nobody reads
        // its pictures.
        window.HoldStill(TimeSpan.FromSeconds(6));
        // The clip has to be playable again after the standstill: the picture and a whole
        // practised phrase must still come.
        window.Click(play);
        window.Until(view => view.ShowsVideo, "a picture of the video");
        learner.Practise();

        List<int> Decoders() => window.Children("ffmpeg").ConvertAll(decoder => decoder.Id);
    }

    private void OpenSettings()
    {
        learner.GoToLanguages();
        // The click is repeated, at least three seconds apart, until the settings are there and
        // loaded.
        window.Click("m_SettingsButton", view => view.Screen == "SettingsActivity" && !view.IsLoading, "the settings");
    }

    /// <summary>Presses a button that leads to another page.</summary>
    private void Follow(string button)
    {
        window.ScrollTo(button);
        // The button's own disappearance is the sign of the next page, so this does not suit a
        // button that the next page shows as well.
        window.Click(button, view => !view.IsLoading && view.Find(button) is null, "the next page");
    }

    private void Play(string game, Action openTopic) => Walk.Step(game, () =>
    {
        openTopic();
        learner.Start(game);
        // A practice is left by way of the languages page after its number of phrases, for example
        // 4 in "DialoguePracticeVideo".
        if (Practices.TryGetValue(game, out var phrases))
        {
            for (var phrase = 0; phrase < phrases; phrase++) learner.Practise();
            learner.GoToLanguages();
        }
        else if (learner.PlayToTheEnd().Screen != Learner.Home)
        {
            // Some games may lead straight home; only one that ends on another screen has a score
            // to leave.
            learner.LeaveScore();
        }
        window.UntilShown(Learner.Home);
        // TakeMost starts the peak anew, so each figure covers the time since the game before; the
        // first also covers the steps ahead of the games. The second figure is the program alone,
        // without its decoders, and is taken only once the home screen is back.
        var (inGame, atHome) = (memory.TakeMost(), window.ResidentMegabytes);
        (mostWithVideo, mostAlone) = (Math.Max(mostWithVideo, inGame), Math.Max(mostAlone, atHome));
        Console.Write($"at most {inGame:0} MB, {atHome:0} MB at home, ");
    });
}
