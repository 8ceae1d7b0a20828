namespace Norvi.app.activities.game;

/// <summary>The state that the three practices share: a list of phrases, the one on show, and those that are practised.</summary>
public abstract class PracticeLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : GameLayout(gameContext, forcedLayout)
{
    private readonly List<string> finishedPhraseKeys = [];
    private List<string> phraseKeys = [];

    public IReadOnlyList<string> PhraseKeys => phraseKeys;

    /// <summary>The phrase on show; null before the first.</summary>
    public string? PhraseKey { get; protected set; }

    /// <summary>The learner compares a recording with its model.</summary>
    public abstract bool IsMarking { get; set; }

    /// <summary>Another phrase can be chosen.</summary>
    public bool PhraseButtonsEnabled { get; set; } = true;

    /// <summary>Every phrase is practised. That ends nothing.</summary>
    public bool GameFinished { get; set; }

    public int PhraseCount => phraseKeys.Count;

    public int FinishedPhraseCount => finishedPhraseKeys.Count;

    public void SetPhraseKeys(IEnumerable<string>? keys) => phraseKeys = [.. keys ?? []];

    /// <summary>Only phrases of the list count: the learner's answers also know those that can't be shown now.</summary>
    public void SetFinishedPhraseKeys(IEnumerable<string>? keys)
    {
        finishedPhraseKeys.Clear();
        foreach (var key in keys ?? []) AddFinishedPhraseKey(key);
    }

    public void AddFinishedPhraseKey(string key)
    {
        if (phraseKeys.Contains(key) && !IsPhraseFinished(key)) finishedPhraseKeys.Add(key);
    }

    public void RemoveFinishedPhraseKey(string key) => finishedPhraseKeys.Remove(key);

    public bool IsPhraseFinished(string key) => finishedPhraseKeys.Contains(key);

    public string GetPhraseKey(int index) => phraseKeys[index];

    /// <summary>-1 for what is not in the list.</summary>
    public int GetPhraseIndex(string? key) => key is null ? -1 : phraseKeys.IndexOf(key);

    /// <summary>The phrase so many places from the one on show. After the last comes the first.</summary>
    /// <param name="avoidPracticed">Goes on from there to one that is not practised yet, if there is any.</param>
    public string GetNextPhraseKey(int increment, bool avoidPracticed)
    {
        var index = GetPhraseIndex(PhraseKey) + increment;
        index = index >= PhraseCount ? 0 : index < 0 ? PhraseCount - 1 : index;
        var fromThere = phraseKeys.Skip(index).Concat(phraseKeys.Take(index));
        return fromThere.FirstOrDefault(key => avoidPracticed && !IsPhraseFinished(key)) ?? phraseKeys[index];
    }
}
