/*
 * Shows its start button and does nothing more, and throws when its score is asked for, so that a
 * test can see whether such a game can still be left.
 */
using Norvi.app.activities.game;
using Norvi.app.assetmanagement;

namespace Norvi.Tests.Games;

/// <summary>A game that begins, and can't say how it went.</summary>
internal sealed class FaultyGame : GameActivity<EasyGameLayout, EasyGameUI>
{
    public override GameType GameActivityType => GameType.EasyGame;

    public override Task Initialise(EasyGameLayout? layout, IActivityContext? context)
    {
        (ActivityLayout, ActivityUI) = (layout!, new EasyGameUI());
        // Comes after layout and screen are set.
        return base.Initialise(layout, context);
    }

    protected override void StartGame() => ShowButton();

    protected override IScoreSheet GetScore() => throw new FormatException("No score.");
}
