/*
 * Presses at random in each game and on the score screen, and leaves it to AimlessRun to check
 * after each stretch that nothing is left over. Enter goes past a game's help, so that the
 * pressing begins in the game itself.
 */
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Application;

/// <summary>Somebody presses whatever there is, at any moment, in every game and on the score screen.</summary>
[Collection(ApplicationTests.Name)]
public sealed class AimlessPlayTests
{
    private const int Steps = 30;

    [Theory]
    [InlineData(false, Trouble.None)]
    [InlineData(true, Trouble.All)]
    public void Whatever_is_pressed_nothing_is_left_of_a_game(bool isSignedIn, Trouble trouble)
    {
        using var run = new AimlessRun(isSignedIn, trouble);
        // Begins without PassHelp, so that the help is pressed at too.
        run.Wander($"{GameType.EasyGame}", Steps, () => GameRun.Begin());
        foreach (var game in Enum.GetValues<GameType>()) run.Wander($"{game}", Steps, () => Enter(run, game));
        // Goes home without random presses while auto-play keeps the display awake, which must
        // have stopped on arrival.
        run.Leave($"{GameType.PhrasePractice}", () =>
        {
            Enter(run, GameType.PhrasePractice);
            run.Games.Use("autoPlayButton");
            run.Games.Until(() => run.App.Host.KeepsAwake, "A display that is kept awake");
        });
        run.Wander("Score", Steps, () =>
        {
            Enter(run, GameType.RecallGame);
            run.Games.PlayToTheEnd();
        });
    }

    private static void Enter(AimlessRun run, GameType game)
    {
        GameRun.Begin(game: game);
        run.PassHelp();
    }
}
