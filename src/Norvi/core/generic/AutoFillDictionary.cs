using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;

namespace Norvi.util.generic;

/// <summary>
/// A map that makes the entry it is asked for. Stored files hold it as an object with the one member "dictionary".
/// A value type is given as a copy: write it back to change what is stored.
/// </summary>
[JsonConverter(typeof(AutoFillDictionaryConverter))]
public sealed class AutoFillDictionary<T, U> : IReadOnlyDictionary<T, U>
    where T : notnull
    where U : new()
{
    private readonly Dictionary<T, U> dictionary = [];

    public U this[T key]
    {
        get
        {
            if (dictionary.TryGetValue(key, out var value)) return value;
            value = new U();
            dictionary.Add(key, value);
            return value;
        }
        set => dictionary[key] = value;
    }

    public IEnumerable<T> Keys => dictionary.Keys;
    public IEnumerable<U> Values => dictionary.Values;
    public int Count => dictionary.Count;

    public void Add(T key, U value) => dictionary.Add(key, value);

    public bool Remove(T key) => dictionary.Remove(key);

    public bool ContainsKey(T key) => dictionary.ContainsKey(key);

    public bool TryGetValue(T key, [MaybeNullWhen(false)] out U value) => dictionary.TryGetValue(key, out value);

    public IEnumerator<KeyValuePair<T, U>> GetEnumerator() => dictionary.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
