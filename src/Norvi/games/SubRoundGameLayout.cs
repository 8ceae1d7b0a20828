namespace Norvi.app.activities.game;

/// <summary>The base of the states of card games whose boards grow. <see cref="ScoredGame.RoundCount"/> counts all their rounds.</summary>
public abstract class SubRoundGameLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : ScoredGame(gameContext, forcedLayout)
{
    /// <summary>Cards of the present round.</summary>
    public int CardCount { get; private set; }

    /// <summary>Counted from 1.</summary>
    public int CurrentRound { get; private set; }

    public void SetCardCount(int count) => CardCount = count;

    public void SetCurrentRound(int round) => CurrentRound = round;
}
