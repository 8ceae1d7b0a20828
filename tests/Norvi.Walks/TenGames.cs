/*
 * Plays ten games in one window, prints the resident memory after each, and checks the limit
 * shared with Tour once, after the last.
 */
namespace Norvi.Walks;

/// <summary>Whole games over changing languages and topics: the program's memory must not grow with them.</summary>
internal static class TenGames
{
    private static readonly int[] Languages = [3, 19, 4, 92, 7, 6, 5];
    private static readonly string[] Topics = ["animals", "fooddrink", "starterwords"];

    public static void Run(string folder)
    {
        using var window = new RealWindow(folder);
        var learner = new Learner(window);
        window.UntilShown(Learner.Home);
        for (var game = 0; game < 10; game++)
        {
            // Seven languages and three topics have no common factor, so no pair comes twice in
            // ten games: game 7 is back at language 3, but with "fooddrink" instead of "animals".
            learner.OpenTopic(Topics[game % Topics.Length], Languages[game % Languages.Length]);
            learner.Start("EasyGame");
            learner.PlayToTheEnd();
            learner.LeaveScore();
            Console.WriteLine($"{window.ResidentMegabytes:0} MB after game {game + 1}");
        }
        Walk.Expect(window.ResidentMegabytes < Tour.MostMegabytesAlone, "That is too much memory.");
        window.Close();
    }
}
