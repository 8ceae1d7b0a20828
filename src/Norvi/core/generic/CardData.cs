namespace Norvi.util;

/// <summary>A phrase in a weighted draw: the heavier, the likelier.</summary>
public sealed class CardData(string phraseKey, int weight, int totalWeight, string targetPhrase)
{
    public string PhraseKey { get; set; } = phraseKey;

    /// <summary>0 once it is drawn.</summary>
    public int Weight { get; set; } = weight;

    /// <summary>Its own weight and that of all entries after it.</summary>
    public int TotalWeight { get; set; } = totalWeight;

    public string TargetPhrase { get; set; } = targetPhrase;
}
