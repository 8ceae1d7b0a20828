namespace Norvi.util;

/// <summary>Random choices from lists.</summary>
public static class ExtensionMethods
{
    /// <summary>A new list of at most so many items, in random order.</summary>
    public static List<T> RandomSubset<T>(this IReadOnlyCollection<T> list, int size)
    {
        if (size < 1) return [];
        var subset = new List<T>(list);
        subset.Shuffle();
        if (size < subset.Count) subset.RemoveRange(size, subset.Count - size);
        return subset;
    }

    public static void Shuffle<T>(this IList<T> list) => Dice.Shuffle(list);
}
