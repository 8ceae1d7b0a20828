namespace Norvi.app.activities.game;

/// <summary>Every game.</summary>
public interface IGame : IGameScreen
{
    GameType GameActivityType { get; }
}

/// <summary>A game that counts its answers, round by round.</summary>
public interface ICardGame : IGame
{
    /// <summary>The present round, counted from 0.</summary>
    int Round { get; }

    AnswerCounter AnswerCounter { get; }

    int GetCardCountOnRound(int round);
}

/// <summary>A card game that asks several times in a round.</summary>
public interface ICardGameSubRound : ICardGame
{
    /// <summary>The answer within the round, counted from 0.</summary>
    int SubRound { get; }
}
