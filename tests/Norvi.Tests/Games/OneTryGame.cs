using Norvi.app.activities.game;

namespace Norvi.Tests.Games;

/// <summary>A game that begins by itself. Each round has two cards and one question, and the next one follows whatever the answer was.</summary>
internal sealed class OneTryGame : StandardCardGameSubRoundActivity<HardGameLayout, HardGameUI>
{
    public override GameType GameActivityType => GameType.HardGame;

    protected override CardGameVoices Voices { get; } = new(default, default, default, default);

    public override int GetCardCountOnRound(int round) => 2;

    protected override void StartGame()
    {
        base.StartGame();
        ShowGame(RunGame);
    }

    protected override void AfterWrongAnswer() => AfterCorrectAnswer();
}
