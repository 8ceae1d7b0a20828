namespace Norvi.Walks;

/// <summary>A new learner's way through everything: all twelve activities to their ends, and the pages around them.</summary>
internal sealed class Tour(RealWindow window, string folder)
{
    private const double MostMegabytesAlone = 200;
    private const double MostMegabytesWithVideo = 250;

    private static readonly string[] PictureGames = ["PhrasePractice", "EasyGame", "SpeakingGame", "HardGame", "MemoryGame", "RecallGame"];
    private static readonly string[] VideoGames = ["PhrasePracticeVideo", "DialoguePracticeVideo", "EasyVideoGame", "HardVideoGame", "RecallVideoGame"];

    private readonly Learner learner = new(window);
    private double mostWithVideo;
    private double mostAlone;

    public static void Run(string folder)
    {
        using var window = new RealWindow(folder);
        new Tour(window, folder).Run();
    }

    private void Run()
    {
        learner.Playing += () => mostWithVideo = Math.Max(mostWithVideo, window.ResidentMegabytes + window.Children("ffmpeg").Sum(RealWindow.Megabytes));
        Walk.Step("Sign up", learner.SignUp);
        foreach (var game in PictureGames) Play(game, () => learner.OpenTopic("starterwords"));
        Play("QuizGame", learner.ChooseQuiz);
        foreach (var game in VideoGames) Play(game, learner.OpenVideoTopic);
        Walk.Step("Close", window.Close);
        Console.WriteLine($"At most {mostAlone:0} MB at home, and {mostWithVideo:0} MB in a game with its video processes. {folder}");
        Walk.Expect(mostAlone < MostMegabytesAlone && mostWithVideo < MostMegabytesWithVideo, "That is too much memory.");
    }

    private void Play(string game, Action openTopic) => Walk.Step(game, () =>
    {
        openTopic();
        learner.Start(game);
        if (learner.PlayToTheEnd().Screen != Learner.Home) learner.LeaveScore();
        window.UntilShown(Learner.Home);
        mostAlone = Math.Max(mostAlone, window.ResidentMegabytes);
        Console.Write($"{window.ResidentMegabytes:0} MB, {mostWithVideo:0} ");
    });
}
