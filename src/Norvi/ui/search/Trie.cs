namespace Norvi.app.ui.search;

/// <summary>Makes texts comparable.</summary>
public interface ITrieSanitizer
{
    string Sanatize(string text);
}

public interface IReadOnlyTrie
{
    /// <summary>Whether the query stands anywhere in one of the inserted texts.</summary>
    bool PartialSearch(string query);
}

/// <summary>
/// Texts that can be searched for any part of them. There are few for each item, and short ones: looking through them is as quick as
/// following a tree of all their endings, and takes a hundredth of the memory.
/// </summary>
/// <param name="sanatizer">Applied to what is inserted and to what is searched for.</param>
public sealed class Trie(ITrieSanitizer sanatizer) : IReadOnlyTrie
{
    private readonly ITrieSanitizer sanatizer = sanatizer ?? throw new ArgumentNullException(nameof(sanatizer));
    private readonly Lock trieLock = new();
    private string[] keys = [];

    /// <exception cref="ArgumentException">There is no text.</exception>
    public void Insert(string key)
    {
        if (string.IsNullOrEmpty(key)) throw new ArgumentException("keys in trie cannot be null or empty");
        InsertSuffixes(key);
    }

    /// <summary>The same, but an empty text inserts nothing.</summary>
    public void InsertSuffixes(string key)
    {
        var text = sanatizer.Sanatize(key);
        lock (trieLock)
        {
            if (text.Length > 0) keys = [.. keys, text];
        }
    }

    public bool PartialSearch(string query)
    {
        var text = sanatizer.Sanatize(query);
        if (text.Length == 0) return true;
        lock (trieLock)
        {
            foreach (var key in keys)
            {
                if (key.Contains(text, StringComparison.Ordinal)) return true;
            }
            return false;
        }
    }
}
