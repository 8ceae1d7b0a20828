namespace Norvi.app.activities.game;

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
