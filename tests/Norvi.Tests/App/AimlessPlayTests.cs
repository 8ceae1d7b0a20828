using Norvi.Tests.Games;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Application;

/// <summary>Somebody presses whatever there is, at any moment, in every game and on the score screen.</summary>
[Collection(ApplicationTests.Name)]
public sealed class AimlessPlayTests
{
    private const int Steps = 40;

    [Theory]
    [InlineData(false, Trouble.None)]
    [InlineData(true, Trouble.All)]
    public void Whatever_is_pressed_nothing_is_left_of_a_game(bool isSignedIn, Trouble trouble)
    {
        using var run = new AimlessRun(isSignedIn, trouble);
        foreach (var game in Enum.GetValues<GameType>()) run.Wander($"{game}", Steps, () => GameRun.Begin(game: game));
        run.Wander("Score", Steps, () =>
        {
            run.Games.Enter(GameType.RecallGame);
            run.Games.PlayToTheEnd();
        });
    }
}
