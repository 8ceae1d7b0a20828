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
