namespace Norvi.app.activities.game;

/// <summary>Draws phrases, each at most once. The more often a phrase was answered wrongly, the likelier it comes.</summary>
internal sealed class WeightedDraw
{
    private readonly List<CardData> cards = [];

    /// <param name="phrases">Each with its text and its weight, which may be negative: the lightest still has a chance.</param>
    public WeightedDraw(IEnumerable<(string Key, string Text, int Weight)> phrases)
    {
        cards.AddRange(phrases.Select(phrase => new CardData(phrase.Key, phrase.Weight, 0, phrase.Text)));
        var lift = 1 - Math.Min(0, cards.Select(card => card.Weight).DefaultIfEmpty().Min());
        foreach (var card in cards) card.Weight += lift;
    }

    /// <summary>The weights of the phrases that were not taken yet; 0 of the others.</summary>
    public IEnumerable<int> Weights => cards.Select(card => card.Weight);

    /// <summary>Takes one of the admissible phrases, or none when there is none left.</summary>
    public CardData? Take(Predicate<CardData> admissible)
    {
        var candidates = cards.FindAll(card => card.Weight > 0 && admissible(card));
        if (candidates.Count == 0) return null;
        var total = 0;
        foreach (var card in Enumerable.Reverse(candidates)) card.TotalWeight = total += card.Weight;

        // Each candidate owns the stretch between its own sum and the next one's.
        var point = Dice.Next(total);
        var taken = candidates.FindLast(card => card.TotalWeight > point)!;
        taken.Weight = 0;
        return taken;
    }
}
