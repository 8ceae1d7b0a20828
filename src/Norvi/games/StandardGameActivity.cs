namespace Norvi.app.activities.game;

/// <summary>
/// The base of games with pictures and recordings. It draws phrases so that wrong answers come back soon and what was just shown
/// stays away, and loads what belongs to a phrase once.
/// </summary>
public abstract partial class StandardGameActivity<T, U> : GameActivity<T, U>
    where T : GameLayout
    where U : class, IActivityUI<T>
{
    public const int RECENT_PHRASE_COUNT = 5;

    /// <summary>Phrases that were drawn in this game, and how often.</summary>
    protected Dictionary<string, int> usedPhrases { get; } = [];

    /// <summary>Phrases that were just shown, the oldest first.</summary>
    protected List<string> recentPhrases { get; } = [];

    /// <summary>Texts of the phrases of the last draw.</summary>
    protected List<string> usedTargetStrings { get; } = [];

    protected List<IPhraseSelectSpecialCase> phraseSelectSpecialCases { get; } = [];

    public override async Task Initialise(T? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(context);
        phraseSelectSpecialCases.Add(new XhosaSpecialCase(context));
        await base.Initialise(layout, context);
    }

    /// <summary>
    /// Draws phrases with different texts, in random order. Where there are not enough, recent ones come again, then those that
    /// do not go together, and at last there are fewer.
    /// </summary>
    public List<string> WeightedSubset(float members)
    {
        var draw = new WeightedDraw(phrases.Zip(GetWeights(), (key, weight) => (key, GetTargetText(key), weight)));
        List<string> keys = [];
        Queue<string> refused = [];
        usedTargetStrings.Clear();
        while (keys.Count < members && TakePhrase(draw) is { } key)
        {
            keys.Add(key);
            if (!phraseSelectSpecialCases.Exists(specialCase => specialCase.Check(keys))) continue;
            keys.Remove(key);
            refused.Enqueue(key);
        }
        while (keys.Count < members && refused.TryDequeue(out var key)) keys.Add(key);
        Dice.Shuffle(keys);
        foreach (var key in keys) usedPhrases[key] = usedPhrases.GetValueOrDefault(key) + 1;
        return keys;
    }

    /// <summary>Keeps the phrase from being drawn for a while.</summary>
    protected void AddRecentPhrase(string zRecentPhrase)
    {
        if (recentPhrases.Count == RECENT_PHRASE_COUNT) recentPhrases.RemoveAt(0);
        recentPhrases.Add(zRecentPhrase);
    }

    /// <returns>Whether the phrases must not be shown together.</returns>
    protected bool CheckPhraseSelectSpecialCases(string correctPhraseKey, IReadOnlyCollection<string> otherPhraseKeys) =>
        phraseSelectSpecialCases.Exists(specialCase => specialCase.Check(correctPhraseKey, otherPhraseKeys));

    /// <summary>What the learner got wrong weighs more; what was right, or has been drawn in this game, weighs less.</summary>
    private IEnumerable<int> GetWeights()
    {
        var topic = Context!;
        var right = UserAnswersManager.GetRightAnswerPhraseCounts(topic.Language, topic.ActivityType, topic.TopicLongCode);
        var wrong = UserAnswersManager.GetWrongAnswerPhraseCounts(topic.Language, topic.ActivityType, topic.TopicLongCode);
        return phrases.Select(key => wrong.GetValueOrDefault(key) - right.GetValueOrDefault(key) - (2 * usedPhrases.GetValueOrDefault(key)));
    }

    private string? TakePhrase(WeightedDraw draw)
    {
        var taken = draw.Take(card => IsNewText(card.TargetPhrase) && !recentPhrases.Contains(card.PhraseKey))
            ?? draw.Take(card => IsNewText(card.TargetPhrase));
        if (taken is null) return null;
        usedTargetStrings.Add(taken.TargetPhrase);
        if (recentPhrases.Count > 0) recentPhrases.RemoveAt(0);
        return taken.PhraseKey;
    }

    private bool IsNewText(string text) => !usedTargetStrings.Contains(text);
}
