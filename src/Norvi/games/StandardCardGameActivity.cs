namespace Norvi.app.activities.game;

/// <summary>The base of games whose rounds are cards on a table.</summary>
public abstract class StandardCardGameActivity<T, U> : StandardGameActivity<T, U>, ICardGame
    where T : GameLayout
    where U : class, IActivityUI<T>
{
    public AnswerCounter AnswerCounter { get; } = new();

    public int Round { get; protected set; }

    public abstract int GetCardCountOnRound(int round);

    /// <summary>No two cards of a round show the same text: so many cards there can be.</summary>
    protected int LimitCards(int wanted) => Math.Min(wanted, CountDifferentTexts());
}

/// <summary>The base of card games that ask several times in a round.</summary>
public abstract class StandardCardGameSubRoundActivity<T, U> : StandardCardGameActivity<T, U>, ICardGameSubRound
    where T : GameLayout
    where U : class, IActivityUI<T>
{
    public int SubRound { get; protected set; }

    /// <summary>The cards that are still in play.</summary>
    protected List<int> activeCards { get; set; } = [];

    protected List<string> currentPhrases { get; set; } = [];

    /// <summary>The cards in the order in which they are asked for.</summary>
    protected List<int> correctAnswerOrder { get; set; } = [];
}
