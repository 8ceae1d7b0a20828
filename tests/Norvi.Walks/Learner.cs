using System.Diagnostics;

namespace Norvi.Walks;

/// <summary>What somebody does at the real window, in steps of a sentence each. They pick the card that they have just heard, or else guess.</summary>
internal sealed class Learner(RealWindow window)
{
    public const string Home = "BrowseActivity";
    public const string Score = "ScoreActivity";
    public const string Email = "ada@example.com";
    public const string Password = "secret pass";
    public const int French = 3;

    private const string RecordButton = "audioButton";
    private const string Card = "ImageBox";
    private const string Content = "yesButton";

    private static readonly TimeSpan LongestGame = TimeSpan.FromMinutes(20);
    private static readonly TimeSpan Utterance = TimeSpan.FromSeconds(1.2);
    private static readonly TimeSpan Thought = TimeSpan.FromSeconds(.4);

    /// <summary>What somebody presses who is content with themselves, and whoever is asked a question.</summary>
    private static readonly string[] Onwards = ["StartGameButton", "m_ButtonA", Content, "mark5", "continueButton"];

    private readonly Random hand = new(1);
    private string heard = "";

    /// <summary>From the list of languages, by keyboard.</summary>
    public void SignUp()
    {
        window.Click("signUpButton", view => view.Screen == "RegisterActivity", "the sign-up screen");
        window.Click("signUpEmailButton", view => view.Find("firstNameField") is not null, "its form");
        Fill("firstNameField", "Ada");
        Fill("emEmailInputField", Email);
        Fill("passwordField", Password);
        window.Press("Return");
        window.UntilShown(Home);
    }

    public void Fill(string field, string text)
    {
        window.Click(field);
        window.Press("ctrl+a");
        window.Type(text);
    }

    /// <summary>From any page of the home screen, or any screen with a home button.</summary>
    public void GoToLanguages() => window.Until(
        view =>
        {
            if (view is { Screen: Home, IsLoading: false } && view.Find("BrowserIconLanguage") is not null) return true;
            if (!view.IsLoading && (view.Find("m_ButtonB") ?? view.Find("m_ButtonA") ?? view.Find("m_HomeButton") ?? view.Find("m_BackButton")) is { } way)
                window.Click(way);
            return false;
        },
        "the list of languages");

    public void OpenLanguage(int language)
    {
        GoToLanguages();
        var recent = $"recent-language-{language}";
        window.Click(window.Look().Find(recent) is null ? $"language-{language}" : recent, view => view.Sees(" Points"), "the language's page");
    }

    /// <summary>Opens the games of a topic of the first category, by a link.</summary>
    public void OpenTopic(string topic, int language = French)
    {
        window.OpenLink($"norvione://?lang={language}&topic={topic}");
        window.Until(ShowsGames, "the topic's games");
    }

    public void OpenPath(string category)
    {
        OpenLanguage(French);
        window.ScrollTo(category);
        window.Click(category, view => view.Find("activeTopicButton") is not null, "the path");
    }

    /// <summary>Opens the games of the first video topic, on its path.</summary>
    public void OpenVideoTopic()
    {
        const string topic = "topic-travellingvideo-vpa";
        OpenPath("Travel and places");
        window.Click("m_Level2Button", view => view.Find(topic) is not null, "the second level");
        window.Click(topic, ShowsGames, "the topic's games");
    }

    /// <summary>A quiz has no choice of games: its icon leads to its help.</summary>
    public void ChooseQuiz()
    {
        OpenLanguage(French);
        window.Click("topic-quizone-va", view => view.Find("StartGameButton") is not null, "the quiz's help");
    }

    /// <summary>From the choice of games to the help of one.</summary>
    public void Choose(string game) => window.Click($"game-{game}", view => view.Find("StartGameButton") is not null, "the game's help");

    public void Start(string game)
    {
        Choose(game);
        window.Click("StartGameButton", view => view.Find("StartGameButton") is null, "the start of the game");
    }

    /// <summary>Holds the record button while saying something.</summary>
    public void Record()
    {
        window.Hold(window.UntilUsable(RecordButton));
        Thread.Sleep(Utterance);
        window.Release();
    }

    /// <summary>Records the phrase on show, hears both, and is content.</summary>
    public void Practise()
    {
        Record();
        window.UntilUsable(Content);
        window.Click(Content, view => view.Find(Content) is null, "the next phrase");
    }

    /// <summary>Goes on until the game's screen has given way to another.</summary>
    public View PlayToTheEnd()
    {
        var game = window.Look().Screen;
        for (var played = Stopwatch.StartNew(); played.Elapsed < LongestGame;)
        {
            var sinceCards = Stopwatch.StartNew();
            Control? move = null;
            var view = window.Until(
                view =>
                {
                    heard = view.Speaks ?? heard;
                    // A question may come after its cards can be pressed.
                    if (view.Find(Card) is null || view.Speaks is not null) sinceCards.Restart();
                    move = view.IsLoading ? null : NextMove(view, mayChoose: sinceCards.Elapsed > Thought);
                    return view.Screen != game || move is not null;
                },
                $"a move in {game}");
            if (view.Screen != game) return view;
            if (!move!.Is(RecordButton)) window.Click(move);
            // A look can come before the program has heard that the button was let go.
            else if (window.Look().Find(RecordButton) is not null) Record();
        }
        throw new TimeoutException($"{game} does not end.");
    }

    /// <summary>Lets the score screen tell all it has to tell, and leaves it.</summary>
    public void LeaveScore()
    {
        window.UntilShown(Score);
        window.Until(
            view =>
            {
                if (view.Screen == Score && (view.Find("m_ButtonB") ?? view.Find("gameMenuButton")) is { } way) window.Click(way);
                return view is { Screen: Home, IsLoading: false };
            },
            "the home screen after the score");
    }

    private static bool ShowsGames(View view) => !view.IsLoading && view.Find("GameLaunchModalPanel") is not null;

    private Control? NextMove(View view, bool mayChoose)
    {
        if (Onwards.Append(RecordButton).Select(view.Find).FirstOrDefault(control => control is not null) is { } button) return button;
        if (!mayChoose || view.Controls.FindAll(control => control.Is(Card)) is not [_, ..] cards) return null;
        return cards.Find(card => card.Is(heard)) ?? cards[hand.Next(cards.Count)];
    }
}
