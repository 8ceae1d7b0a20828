using System.Runtime.InteropServices;

namespace Norvi.util.generic;

/// <summary>Small operations on sequences and their cursors.</summary>
public static class Generics
{
    public static void ForEach<T>(this IEnumerable<T> sequence, Action<T>? action)
    {
        foreach (var item in sequence) action?.Invoke(item);
    }

    /// <summary>Moves on and reads the current item, whether or not there was one.</summary>
    public static bool GetNext<T>(this IEnumerator<T> cursor, out T current)
    {
        var moved = cursor.MoveNext();
        current = cursor.Current;
        return moved;
    }

    public static T MoveNext<T>(this IEnumerator<T> cursor, out bool moved)
    {
        moved = cursor.MoveNext();
        return cursor.Current;
    }

    /// <summary>A sequence of the item alone; an empty one for nothing.</summary>
    public static IEnumerable<T> ToEnumerable<T>(this T? item)
    {
        if (item is not null) yield return item;
    }

    /// <summary>The entry of the key, made when there is none.</summary>
    public static TValue GetOrAdd<TKey, TValue>(this Dictionary<TKey, TValue> map, TKey key)
        where TKey : notnull
        where TValue : new()
    {
        ref var entry = ref CollectionsMarshal.GetValueRefOrAddDefault(map, key, out _);
        return entry ??= new TValue();
    }

    /// <summary>Fresh results for ever.</summary>
    public static IEnumerable<T> Infinate<T>(Func<T> produce)
    {
        while (true) yield return produce();
    }
}

public static class StringUtility
{
    /// <summary>Formats each pair and joins the pieces, a line each.</summary>
    public static string FromFormat(params IEnumerable<(string Format, object? Argument)> pairs) =>
        string.Join(Environment.NewLine, pairs.Select(pair => string.Format(pair.Format, pair.Argument)));
}
