namespace Norvi.app.database;

/// <summary>A category of a phrase file; a topic's file has one, the topic itself.</summary>
public sealed record CategoryItem(int ID, string? Code, int SortOrder);

/// <summary>The place of a phrase within a category.</summary>
public sealed record CategoryPhraseItem(int ID, string? CategoryCode, int SortOrder, string? PhraseCode);

/// <summary>The key of a phrase, as the rows of a file refer to it.</summary>
public sealed record PhraseKey(string? Key);

/// <summary>The keys of a phrase file by the ids that stand for them in its other tables.</summary>
public sealed class PhraseKeyDictionary
{
    private readonly Dictionary<int, PhraseKey> phraseKeys = [];

    public int Count => phraseKeys.Count;

    /// <summary>The first key with an id keeps it.</summary>
    public void AddPhraseKey(int ID, string? key) => phraseKeys.TryAdd(ID, new PhraseKey(key));

    public PhraseKey? GetPhraseKey(int ID)
    {
        if (phraseKeys.TryGetValue(ID, out var key)) return key;
        Log.Message($"Failed to get a phrase key at index :: {ID}");
        return null;
    }
}
